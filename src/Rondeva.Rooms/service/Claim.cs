using System.Diagnostics.CodeAnalysis;

namespace Rondeva.Rooms;

/// <summary>The name of a room, and whose it is. Friends meet again under it: while some still race, the room for the next race may be open already.</summary>
sealed class Claim
{
    readonly Outbox outbox;

    public Claim(string name, Member by, Outbox outbox)
    {
        (Name, this.outbox) = (name, outbox);
        Open(by);
    }

    public string Name { get; }

    /// <summary>The game of whoever has opened the room. Nobody else opens it again, leads it while its owner is there, or sends others out.</summary>
    public long Owner { get; private set; }

    /// <summary>Where the owner was then.</summary>
    public Origin Origin { get; private set; }

    /// <summary>The last one. Whoever is in an older one races there.</summary>
    public Room Room { get; private set; }

    /// <summary>In all its rooms together.</summary>
    public int Players { get; set; }

    /// <summary>When somebody last went out of one.</summary>
    public double LeftAt { get; set; }

    public bool HasRaced { get; private set; }

    /// <summary>
    /// How often somebody has come in and not raced with the owner: for those who ever did by their games, which nobody else knows, and for all others by
    /// where they are, as anybody can make up games. Each race takes five away.
    /// </summary>
    readonly Dictionary<long, int> friends = [];
    readonly Dictionary<string, int> strangers = [];

    /// <summary>A stranger's own room could otherwise fill the memory.</summary>
    const int MostFriends = 50;

    /// <summary>Somebody on the service's own device is in one of its rooms, or was.</summary>
    public bool IsOfHere { get; set; }

    /// <summary>At home the service runs on the host's device, where nobody who was quicker keeps a name from the host.</summary>
    public bool IsFreeFor(Member other) => other.Game == Owner || other.Origin.IsHere && Room is not { IsOpen: true, HasHost: true };

    /// <summary>Less than 0 for those who have raced with the owner, unless they come and go all the time.</summary>
    public int StrangenessOf(Member member) => friends.TryGetValue(member.Game, out var visits) ? visits : strangers.GetValueOrDefault(member.Home);

    public void CountVisit(Member by)
    {
        if (friends.ContainsKey(by.Game))
            friends[by.Game]++;
        else
            strangers[by.Home] = StrangenessOf(by) + 1;
    }

    /// <summary>The owner has sent somebody out who once raced there, and would otherwise be back before all friends.</summary>
    public void Forget(Member member) => friends.Remove(member.Game);

    /// <param name="withOwner">Others race there too, while the owner is out.</param>
    public void CountRace(List<Member> racing, bool withOwner)
    {
        HasRaced = true;
        if (!withOwner)
            return;
        foreach (var member in racing.DistinctBy(member => member.Game))
            friends[member.Game] = friends.GetValueOrDefault(member.Game, 1) - 5;
        foreach (var (game, _) in friends.OrderBy(friend => friend.Value).Skip(MostFriends).ToList())
            friends.Remove(game);
    }

    /// <summary>Whoever waits there after the owner was out for a moment may be a friend. A stranger can be sent out.</summary>
    [MemberNotNull(nameof(Origin), nameof(Room))]
    public void Open(Member by)
    {
        // Whoever has raced there with somebody else is no friend of the new owner.
        if (by.Game != Owner)
            friends.Clear();
        (Owner, Origin) = (by.Game, by.Origin);
        if (Room is not { IsOpen: true })
            Room = new(this, outbox);
        Room.Open(by.Plans);
    }
}
