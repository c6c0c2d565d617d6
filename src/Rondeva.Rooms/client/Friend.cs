namespace Rondeva.Rooms;

/// <summary>A player of the room, as all see one.</summary>
public sealed record Friend(int Number, string Name)
{
    public Table Properties { get; init; } = [];
}

/// <summary>A room that can be joined.</summary>
/// <param name="IsOfHere">Its host plays on the service's own device.</param>
public readonly record struct Listed(string Name, int Players, bool IsOfHere = false)
{
    /// <summary>As many fit into a message.</summary>
    internal const int Most = 6;
}
