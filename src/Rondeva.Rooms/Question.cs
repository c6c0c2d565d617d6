using System.Net;
using System.Text;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>A room that can be joined.</summary>
public readonly record struct Listed(string Name, int Players)
{
    /// <summary>The service that holds it.</summary>
    internal IPEndPoint? At { get; init; }
}

/// <summary>Asks a service for its rooms. That needs no connection.</summary>
/// <param name="Number">The answer repeats it: nobody else knows it, and could answer in place of the service.</param>
/// <param name="Ticket">Of the last answer, if any: so whoever asks is really there.</param>
/// <param name="Sought">A part of a room's name. Those that have it come first.</param>
sealed record Question(long Number, long Ticket = 0, string Sought = "")
{
    public static Question? Read(NetDataReader said) => said.AvailableBytes < Protocol.LongestPacket ? null : Wire.Read(said, new Question(0).Over);

    public byte[] Write()
    {
        var written = new NetDataWriter();
        Over(new(written));
        return written.CopyData();
    }

    Question Over(Wire wire)
    {
        wire.Language(0x526f4d30 + Protocol.Version);
        var question = new Question(wire.Long(Number), wire.Long(Ticket), wire.Name(Sought));
        // No answer is longer: anybody can write somebody else's address on a question, who would drown in answers.
        wire.Fill(Protocol.LongestPacket);
        return question;
    }
}

/// <param name="Ticket">With this number whoever has asked may connect, and ends all packets.</param>
/// <param name="Service">The same one may answer on several ways.</param>
/// <param name="Racing">How many players are in rooms that take nobody in any more.</param>
sealed record Answer(long Number, long Ticket, long Service, int Racing, Listed[] Rooms)
{
    /// <summary>In bytes, of all that isn't a room: three long numbers, two whole ones, and how many rooms there are.</summary>
    const int Header = 33;

    public static Answer? Read(NetDataReader said) => Wire.Read(said, new Answer(0, 0, 0, 0, []).Over);

    /// <summary>With as many rooms as fit in.</summary>
    public byte[] Write()
    {
        var (written, left) = (new NetDataWriter(), Protocol.LongestPacket - Header);
        (this with { Rooms = [.. Rooms.TakeWhile(room => (left -= 3 + Encoding.UTF8.GetByteCount(room.Name)) >= 0)] }).Over(new(written));
        return written.CopyData();
    }

    Answer Over(Wire wire)
    {
        // Not to be taken for a question: two services would answer each other for ever.
        wire.Language(~(0x526f4d30 + Protocol.Version));
        return new(wire.Long(Number), wire.Long(Ticket), wire.Long(Service), wire.Whole(Racing),
            wire.Many(Rooms, room => new Listed(wire.Name(room.Name), wire.Byte((byte)room.Players))));
    }
}
