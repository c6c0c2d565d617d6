using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>
/// To a service, or to whoever passes for one in the home network. Each is heard for itself, and only so much: whoever never
/// stops talking neither freezes the game nor drowns the others.
/// </summary>
sealed class Way(Finder.Answer service, LiteNetPeer peer)
{
    /// <summary>Seconds after which a service that hasn't spoken is none: anybody in the home network can let players in and say nothing.</summary>
    const double Patience = 4;

    readonly double knockedAt = Uptime.Now;
    double askedAt;

    /// <summary>In bytes and in packets, twice what the list of rooms needs.</summary>
    Allowance line = new(40_000, 10_000), packets = new(100, 50);

    public Finder.Answer Service => service;

    public LiteNetPeer Peer => peer;

    /// <summary>The service has spoken.</summary>
    public bool IsOpen { get; set; }

    public bool IsDead => !IsOpen && Uptime.Now - knockedAt > Patience;

    public SharedClock Clock { get; } = new();

    public IReadOnlyList<Listed> Rooms { get; private set; } = [];

    IEnumerable<Listed> Called(string room) => Rooms.Where(one => one.Name.Equals(room, StringComparison.OrdinalIgnoreCase));

    public bool Lists(string room) => Called(room).Any();

    /// <summary>Somebody has opened the room on another's device: anybody can, under the name of the friends' own.</summary>
    public bool HasVisitors(string room) => Called(room).Any(one => !one.IsOfHere);

    readonly Dictionary<string, double> listedAt = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>When a room was first listed there: whoever copies one comes later. 0 where it was there before the player. None where it never was.</summary>
    public double? ListedAt(string room) => listedAt.TryGetValue(room, out var at) ? at : null;

    /// <param name="isOld">The player has just come.</param>
    public void List(Message told, bool isOld)
    {
        Rooms = [.. Rooms.Take(told.Object).Concat(told.Rooms).Take(Protocol.MostListed)];
        // Whoever lists ever new names would fill the memory.
        if (listedAt.Count > 2 * Protocol.MostListed)
            foreach (var gone in listedAt.Keys.Except(Rooms.Select(room => room.Name), StringComparer.OrdinalIgnoreCase).ToList())
                listedAt.Remove(gone);
        foreach (var room in Rooms.Skip(told.Object))
            listedAt.TryAdd(room.Name, isOld ? 0 : Uptime.Now);
    }

    /// <summary>What is told about the room that the player has asked for. None where the player waits for no answer.</summary>
    public KnownRoom? Coming { get; set; }

    /// <summary>The player is out of a room there, and the service doesn't know it yet: what it tells is no news of the next one.</summary>
    public bool IsBehind { get; set; }

    /// <summary>Seconds for which the player has waited for an answer.</summary>
    public double Waits => Coming is null ? 0 : Uptime.Now - askedAt;

    /// <summary>The room is, and the player asks again in a moment.</summary>
    public bool IsFull { get; set; }

    public void Begin() => (Coming, askedAt, IsFull) = (new(), Uptime.Now, false);

    /// <summary>Counts a packet. False for one that is better lost.</summary>
    public bool Takes() => packets.Covers(1);

    /// <summary>Counts a message. Even one of a single byte takes its time.</summary>
    public bool Hears(int bytes) => line.Covers(200 + bytes);

    /// <summary>
    /// Inside a room much more is said. This is ten times what a race needs, and all that a dozen strangers can say who come in one after the other:
    /// the game would leave an honest service.
    /// </summary>
    public void Widen() => (line, packets) = (new(1_000_000, 100_000), new(1000, 1000));
}
