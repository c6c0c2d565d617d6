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

    /// <summary>Something that has happened in a player's race.</summary>
    Called,

    /// <summary>All go into the race.</summary>
    Load,
}

/// <summary>Something that happens, as a player's game and the service tell each other. What isn't told is 0, empty or none.</summary>
public sealed record Message(What What)
{
    /// <summary>Whom it concerns.</summary>
    public int Player { get; init; }

    /// <summary>The new master has opened the room, and not only taken it over.</summary>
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

    internal static Message? Read(NetDataReader said) => Line.Read(said, new Message(default(What)).Over);

    internal NetDataWriter Write()
    {
        var written = new NetDataWriter();
        Over(new(written));
        return written;
    }

    /// <summary>The one description of each message, for writing and for reading.</summary>
    internal Message Over(Line line)
    {
        var message = this with { What = (What)line.Byte((byte)What) };
        // Places are told so often that each byte counts, and say themselves when it was.
        if (message.What != What.Spot)
            message = message with { Time = line.Number(Time) };
        return message.What switch
        {
            What.Left => message with { Text = line.Text(Text) },
            What.Opened => message with { Text = line.Name(Text), Name = line.Name(Name), Given = Given.Over(line) },
            What.Entered => message with { Text = line.Name(Text), Name = line.Name(Name), Given = Given.Over(line), Player = line.Whole(Player) },
            What.Time => message with { Asked = line.Number(Asked) },
            What.Spot => message with { Player = line.Whole(Player), Spot = line.Spot(Spot) },
            What.PlayerCame => message with { Player = line.Whole(Player), Name = line.Name(Name), Given = Given.Over(line) },
            What.PlayerLeft => message with { Player = line.Whole(Player) },
            What.Leads => message with { Player = line.Whole(Player), IsHost = line.Yes(IsHost) },
            What.RoomProperties => message with { Given = Given.Over(line) },
            What.PlayerProperties => message with { Player = line.Whole(Player), Given = Given.Over(line) },
            What.Called => message with { Player = line.Whole(Player), Text = line.Word(Text) },
            What.Load => message,
            _ => throw new FormatException($"Nobody says {message.What}."),
        };
    }
}
