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

    readonly Dictionary<string, int> strangeness = [];

    /// <summary>Somebody on the service's own device is in one of its rooms, or was.</summary>
    public bool IsOfHere { get; set; }

    /// <summary>At home the service runs on the host's device, where nobody who was quicker keeps a name from the host.</summary>
    public bool IsFreeFor(Member other) => other.Game == Owner || other.Origin.IsHere && Room is not { IsOpen: true, HasHost: true };

    /// <summary>Less than 0 for those who have raced with the owner, and the more, the more often somebody from there has only come and gone.</summary>
    public int StrangenessOf(Origin origin) => strangeness.GetValueOrDefault(origin.Name);

    public void CountVisit(Member of) => strangeness[of.Origin.Name] = StrangenessOf(of.Origin) + 1;

    /// <param name="withOwner">Others race there too, while the owner is out.</param>
    public void CountRace(List<Member> racing, bool withOwner)
    {
        HasRaced = true;
        if (withOwner)
            racing.ForEach(member => strangeness[member.Origin.Name] = StrangenessOf(member.Origin) - 2);
    }

    /// <summary>Whoever waits there after the owner was out for a moment may be a friend. A stranger can be sent out.</summary>
    [MemberNotNull(nameof(Origin), nameof(Room))]
    public void Open(Member by)
    {
        (Owner, Origin) = (by.Game, by.Origin);
        if (Room is not { IsOpen: true })
            Room = new(this, outbox);
        Room.Open(by.Plans);
        by.Plans = [];
    }
}
