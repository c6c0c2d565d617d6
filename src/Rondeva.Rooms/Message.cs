using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>What happens. A player's game asks for it, and the service tells all whom it concerns.</summary>
public enum What : byte
{
    /// <summary>The player doesn't come into the room, for a reason. Only the player's own game says so.</summary>
    Refused,

    /// <summary>The player is out, with the reason where it wasn't the player's wish.</summary>
    Left,

    /// <summary>The wish to come into a new room.</summary>
    Opened,

    /// <summary>The wish to come into a room, and then that the player is there. All else about it was told before.</summary>
    Entered,

    /// <summary>Told by <see cref="RoomClient.Time"/> alone.</summary>
    Time,

    /// <summary>Where a player is right now. It may get lost, and is told by <see cref="RoomClient.Seen"/> alone.</summary>
    Spot,

    /// <summary>Everything from here on changes a room, and reaches all its players in the same order, with the moment at which it did.</summary>
    PlayerCame,

    /// <summary>Asked for by the master, who sends somebody out.</summary>
    PlayerLeft,

    /// <summary>Who the master is from now on.</summary>
    Leads,
    RoomProperties,
    PlayerProperties,

    /// <summary>Something that has happened in a player's race, by whatever name races give it.</summary>
    Called,

    /// <summary>All go into the race.</summary>
    Load,
}

/// <summary>Something that happens, as a player's game and the service tell each other. What isn't told is 0, empty or none.</summary>
public sealed record Message(What What)
{
    /// <summary>Whom it concerns.</summary>
    public int Player { get; init; }

    /// <summary>The new master is the host, who has opened the room, and hasn't only taken it over.</summary>
    public bool IsHost { get; init; }

    /// <summary>When it happened, on the shared clock. The same for all who are told.</summary>
    public double Time { get; init; }

    /// <summary>A reason, or the name of a room or a call.</summary>
    public string Text { get; init; } = "";

    /// <summary>Of a player.</summary>
    public string Name { get; init; } = "";

    /// <summary>Properties of the player, or the room.</summary>
    public Table Given { get; init; } = [];

    public byte[] Spot { get; init; } = [];

    /// <summary>When the player's game asked for the time, on its own clock.</summary>
    internal double Asked { get; init; }

    internal static Message? Read(NetDataReader said) => Wire.Read(said, new Message(default(What)).Over);

    internal NetDataWriter Write()
    {
        var written = new NetDataWriter();
        Over(new(written));
        return written;
    }

    /// <summary>The one description of each message, for writing and for reading.</summary>
    internal Message Over(Wire wire)
    {
        var message = this with { What = (What)wire.Byte((byte)What) };
        // Places are told so often that each byte counts, and say themselves when it was.
        if (message.What != What.Spot)
            message = message with { Time = wire.Number(Time) };
        return message.What switch
        {
            What.Left => message with { Text = wire.Text(Text) },
            What.Opened => message with { Text = wire.Name(Text), Name = wire.Name(Name), Given = Given.Over(wire) },
            What.Entered => message with { Text = wire.Name(Text), Name = wire.Name(Name), Given = Given.Over(wire), Player = wire.Whole(Player) },
            What.Time => message with { Asked = wire.Number(Asked) },
            What.Spot => message with { Player = wire.Whole(Player), Spot = wire.Spot(Spot) },
            What.PlayerCame => message with { Player = wire.Whole(Player), Name = wire.Name(Name), Given = Given.Over(wire) },
            What.PlayerLeft => message with { Player = wire.Whole(Player) },
            What.Leads => message with { Player = wire.Whole(Player), IsHost = wire.Yes(IsHost) },
            What.RoomProperties => message with { Given = Given.Over(wire) },
            What.PlayerProperties => message with { Player = wire.Whole(Player), Given = Given.Over(wire) },
            What.Called => message with { Player = wire.Whole(Player), Text = wire.Word(Text) },
            What.Load => message,
            _ => throw new FormatException($"Nobody says {message.What}."),
        };
    }
}
