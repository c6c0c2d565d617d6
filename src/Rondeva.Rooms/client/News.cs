using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>How far the way into a room is.</summary>
public enum Stage
{
    Offline,
    Connecting,
    Lobby,
    Room,
}

/// <summary>A player of the room, as all see one.</summary>
public sealed record Friend(int Number, string Name)
{
    public Table Properties { get; init; } = [];
}

/// <summary>A room that can be joined.</summary>
public readonly record struct Listed(string Name, int Players);

/// <summary>Something that has happened. What isn't told is 0, empty or none.</summary>
public sealed record News(What What)
{
    public int Player { get; init; }

    /// <summary>When it happened, on the shared clock. The same for all who are told.</summary>
    public double Time { get; init; }

    /// <summary>Number of the object that was made, removed or called. 0 is the room itself, with all that belongs to it.</summary>
    public int Object { get; init; }

    /// <summary>A reason, or the name of a room, a player, a template, a call or a scene.</summary>
    public string Text { get; init; } = "";

    public Table Given { get; init; } = [];

    /// <summary>Where the caller was last, as the service knows it: the same for all who hear of the call.</summary>
    public byte[] Spot { get; init; } = [];

    /// <summary>When the player's game asked for the time, on its own clock.</summary>
    internal double Asked { get; private init; }

    internal Listed[] Rooms { get; private init; } = [];

    /// <summary>Those in the room that was entered.</summary>
    internal Friend[] Players { get; private init; } = [];

    /// <summary>Throws for what can't be read.</summary>
    internal static News Read(NetDataReader said) => (What)said.GetByte() switch
    {
        var what and What.RoomsListed => new(what) { Rooms = said.Many(byte.MaxValue, () => new Listed(said.Name(), said.GetByte())) },
        var what and (What.Refused or What.Left) => new(what) { Text = said.Text() },
        var what and What.Entered => new(what)
        {
            Text = said.Name(), Player = said.GetInt(), Given = Table.Read(said),
            Players = said.Many(Protocol.MostPlayers, () => new Friend(said.GetInt(), said.Name())),
        },
        var what and What.Time => new(what) { Asked = said.Number(), Time = said.Number() },
        var what and What.Spot => new(what) { Player = said.GetInt(), Spot = said.Spot() },
        var what and What.PlayerCame => new(what) { Time = said.Number(), Player = said.GetInt(), Text = said.Name() },
        var what and What.PlayerLeft => new(what) { Time = said.Number(), Player = said.GetInt() },
        var what and What.RoomProperties => new(what) { Time = said.Number(), Given = Table.Read(said) },
        var what and What.PlayerProperties => new(what) { Time = said.Number(), Player = said.GetInt(), Given = Table.Read(said) },
        var what and What.Made => new(what)
        {
            Time = said.Number(), Object = said.GetInt(), Text = said.Word(), Player = said.GetInt(), Given = Table.Read(said),
        },
        var what and What.Removed => new(what) { Time = said.Number(), Object = said.GetInt() },
        var what and What.Called => new(what)
        {
            Time = said.Number(), Object = said.GetInt(), Player = said.GetInt(), Text = said.Word(), Given = Table.Read(said), Spot = said.Spot(),
        },
        var what and What.Load => new(what) { Time = said.Number(), Text = said.Word() },
        var what => throw new FormatException($"No service says {what}."),
    };
}
