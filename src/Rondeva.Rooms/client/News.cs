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

    /// <summary>A reason, or the name of a template, call or scene.</summary>
    public string Text { get; init; } = "";

    public Table Given { get; init; } = [];

    /// <summary>Where the caller was last, as the service knows it: the same for all who hear of the call.</summary>
    public byte[] Spot { get; init; } = [];
}
