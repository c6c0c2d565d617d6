using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>What happens. A player's game asks for it, and the service tells all whom it concerns.</summary>
public enum What : byte
{
    /// <summary>The way to the service is open: rooms can be made and joined. Only the player's own game says so.</summary>
    Lobby,

    /// <summary>The connection is lost, or never came about. Only the player's own game says so.</summary>
    Lost,

    /// <summary>The player has another name. Only asked for.</summary>
    Named,

    /// <summary>A new room, with the properties that the player has told before. Only asked for; the player then has <see cref="Entered"/> it.</summary>
    Opened,
    RoomsListed,
    Refused,

    /// <summary>The own player is in a room. Who else is there, and all else about it, was told before.</summary>
    Entered,

    /// <summary>The own player is out of the room, with the reason where it wasn't the player's wish.</summary>
    Left,

    /// <summary>Told by <see cref="RoomClient.Time"/> alone.</summary>
    Time,

    /// <summary>Where a player is right now. It may get lost, and is told by <see cref="RoomClient.Seen"/> alone.</summary>
    Spot,

    /// <summary>Everything from here on changes a room, and reaches all its players in the same order, with the moment at which it did.</summary>
    PlayerCame,

    /// <summary>Asked for by the host, who sends somebody out.</summary>
    PlayerLeft,

    /// <summary>Who the master is from now on. Once the room has begun, anybody can ask that it be the next one.</summary>
    Leads,
    RoomProperties,
    PlayerProperties,
    Made,
    Removed,
    Called,

    /// <summary>All go into the race.</summary>
    Load,
}

/// <summary>Something that happens, as a player's game and the service tell each other. What isn't told is 0, empty or none.</summary>
public sealed record Message(What What)
{
    /// <summary>Whom it concerns, or whose object it is. 0 is the room.</summary>
    public int Player { get; init; }

    /// <summary>The new master has opened the room, and not only taken it over. Only a host sends others out.</summary>
    public bool IsHost { get; init; }

    /// <summary>When it happened, on the shared clock. The same for all who are told.</summary>
    public double Time { get; init; }

    /// <summary>Number of the object that was made, removed or called. 0 is the room itself, with all that belongs to it.</summary>
    public int Object { get; init; }

    /// <summary>A reason, or the name of a room, a player, a template or a call.</summary>
    public string Text { get; init; } = "";

    public Table Given { get; init; } = [];

    /// <summary>Where the caller was last, as the service knows it: the same for all who hear of the call.</summary>
    public byte[] Spot { get; init; } = [];

    /// <summary>When the player's game asked for the time, on its own clock.</summary>
    internal double Asked { get; init; }

    /// <summary>Those that follow the first <see cref="Object"/> rooms of the list, as many as fit into a message.</summary>
    internal Listed[] Rooms { get; init; } = [];

    /// <summary>Reads it whole, or throws.</summary>
    /// <param name="added">Bytes that it may be longer by than what a player says.</param>
    internal static Message Read(NetDataReader said, int added = 0)
    {
        var isShort = said.AvailableBytes <= Protocol.LongestMessage + added;
        var message = new Message(default(What)).Over(new(said));
        return isShort && said.EndOfData ? message : throw new FormatException($"{message.What} is too long.");
    }

    internal Message Over(Line line) => (this with { What = line.Kind(What) }).Parts(line);

    Message Parts(Line line) => What switch
    {
        What.Named or What.Opened => this with { Text = line.Name(Text) },
        What.RoomsListed => this with
        {
            Object = line.Byte((byte)Object),
            Rooms = line.Many(Rooms, Listed.Most, room => new Listed(line.Name(room.Name), line.Byte((byte)room.Players), line.Yes(room.IsOfHere))),
        },
        What.Refused or What.Left => this with { Text = line.Text(Text) },
        What.Entered => this with { Text = line.Name(Text), Player = line.Whole(Player) },
        What.Time => this with { Time = line.Number(Time), Asked = line.Number(Asked) },
        What.Spot => this with { Player = line.Whole(Player), Spot = line.Spot(Spot) },
        What.PlayerCame => this with { Time = line.Number(Time), Player = line.Whole(Player), Text = line.Name(Text) },
        What.PlayerLeft => this with { Time = line.Number(Time), Player = line.Whole(Player) },
        What.Leads => this with { Time = line.Number(Time), Player = line.Whole(Player), IsHost = line.Yes(IsHost) },
        What.RoomProperties => this with { Time = line.Number(Time), Given = Given.Over(line) },
        What.PlayerProperties => this with { Time = line.Number(Time), Player = line.Whole(Player), Given = Given.Over(line) },
        What.Made => this with
        {
            Time = line.Number(Time),
            Player = line.Whole(Player),
            Object = line.Whole(Object),
            Text = line.Word(Text),
            Given = Given.Over(line),
        },
        What.Removed => this with { Time = line.Number(Time), Object = line.Whole(Object) },
        What.Load => this with { Time = line.Number(Time) },
        What.Called => this with
        {
            Time = line.Number(Time),
            Player = line.Whole(Player),
            Object = line.Whole(Object),
            Text = line.Word(Text),
            Given = Given.Over(line),
            Spot = line.Spot(Spot),
        },
        _ => throw new FormatException($"Nobody says {What}."),
    };
}
