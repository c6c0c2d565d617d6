using System.Runtime.InteropServices;

namespace Rondeva.Rooms;

/// <summary>
/// One room. It puts all that its players change into one order, which reaches all of them, and checks who may change what.
/// </summary>
sealed class Room(Claim claim, Outbox outbox)
{
    /// <summary>Of the room itself, and of each player: nobody can take the place of what the others need.</summary>
    const int MostObjects = 24, MostOwnObjects = 8;

    /// <summary>The first one is the master. The others follow in the order in which they came, or had to give up the lead.</summary>
    readonly List<Member> members = [];

    /// <summary>The numbers of their owners; 0 belongs to the room.</summary>
    readonly Dictionary<int, int> objects = [];

    /// <summary>Each newcomer may say much at once: a crowd that comes and goes would drown the others. All friends of a host come in at once.</summary>
    readonly Allowance comings = new(4, 0.5);

    /// <summary>Whom the host has sent out, the last one at the end. A new connection makes nobody welcome.</summary>
    readonly List<(string Home, string Name, double At)> sentOut = [];

    /// <summary>Seconds after which that is forgotten: a friend may share the address with a stranger, or find the own name taken by one.</summary>
    const double Memory = 60;

    readonly Table properties = [];

    /// <summary>Seconds for which a place that the host has freed isn't taken: a crowd would be quicker than any friend. Games soon ask elsewhere too.</summary>
    const double Kept = 3;
    double keptUntil;
    double ledSince = Uptime.Now;
    int lastNumber;
    int lastObject;

    public Claim Claim => claim;

    public int Players => members.Count;

    public Member? Master => members.FirstOrDefault();

    public double OpenedAt { get; } = Uptime.Now;

    /// <summary>Nobody comes in any more.</summary>
    public bool HasBegun { get; private set; }

    public bool IsOpen => !HasBegun && Players > 0;

    /// <summary>Somebody on the service's own device is there.</summary>
    public bool HasHost => members.Exists(member => member.Origin.IsHere);

    public bool IsFull => Players >= Protocol.MostPlayers;

    public bool TakesOneMore() => comings.Covers(1);

    public void Bar(Member member)
    {
        // The host's own game that has crashed.
        if (member.Game == claim.Owner)
            return;
        claim.Forget(member);
        sentOut.RemoveAll(one => Uptime.Now - one.At > Memory);
        sentOut.Add((member.Home, member.Name, Uptime.Now));
        // Nobody has to wait for longer because others are sent out too.
        if (Uptime.Now > keptUntil + 1)
            keptUntil = Uptime.Now + Kept;
    }

    public bool HasSentOut(Member member) => sentOut.Exists(one => one.Home == member.Home && one.Name == member.Name && Uptime.Now - one.At < Memory);

    /// <summary>
    /// A single stranger can take all places, and come back under ever new names. Those who have raced there need a moment until they see that the room
    /// is open again, and a machine none.
    /// </summary>
    public bool MustWait(Member member)
    {
        if (Uptime.Now < keptUntil)
            return true;
        // Whoever has raced there once could otherwise take all places, with as many games that say they are the same.
        if (claim.StrangenessOf(member) < 0 && !members.Exists(other => other.Game == member.Game))
            return false;
        return claim.HasRaced && Uptime.Now - OpenedAt < Kept || sentOut.Exists(one => one.Home == member.Home && Uptime.Now - one.At < 2 * Kept);
    }

    void SendAll(Message message) => outbox.Send(message, CollectionsMarshal.AsSpan(members));

    public void Enter(Member member)
    {
        claim.CountVisit(member);
        member.Visits++;
        (member.Room, member.Number) = (this, ++lastNumber);
        member.Properties.Clear();
        member.Plans = [];
        member.Spot = [];
        claim.IsOfHere |= member.Origin.IsHere;
        claim.Players++;
        SendAll(new(What.PlayerCame) { Player = member.Number, Text = member.Name });
        members.Add(member);
        foreach (var part in properties.Parts())
            outbox.Send(new(What.RoomProperties) { Given = part }, member);
        foreach (var other in members)
        {
            outbox.Send(new(What.PlayerCame) { Player = other.Number, Text = other.Name }, member);
            foreach (var part in other.Properties.Parts())
                outbox.Send(new(What.PlayerProperties) { Player = other.Number, Given = part }, member);
        }
        outbox.Send(Leads(), member);
        outbox.Send(new(What.Entered) { Text = claim.Name, Player = member.Number }, member);
        if (Rightful is { } owner)
            Lead(owner);
    }

    /// <summary>The owner, where somebody else leads.</summary>
    Member? Rightful => HasBegun || Master?.Game == claim.Owner ? null : members.Find(member => member.Game == claim.Owner);

    void Lead(Member member)
    {
        members.Remove(member);
        members.Insert(0, member);
        TellMaster();
    }

    /// <summary>The marbles of whoever leaves go along. What belongs to the room stays, with the new master.</summary>
    public void Leave(Member member)
    {
        var isMaster = member.IsMaster;
        member.Room = null;
        members.Remove(member);
        claim.Players--;
        claim.LeftAt = Uptime.Now;
        if (Rightful is { } owner)
            Lead(owner);
        else if (isMaster)
            TellMaster();
        foreach (var (number, _) in objects.Where(one => one.Value == member.Number).ToList())
            Remove(number);
        SendAll(new(What.PlayerLeft) { Player = member.Number });
    }

    void TellMaster()
    {
        ledSince = Uptime.Now;
        SendAll(Leads());
    }

    Message Leads() => new(What.Leads) { Player = Master?.Number ?? 0, IsHost = Master is { IsHost: true } };

    public Member? Find(int number) => members.Find(member => member.Number == number);

    /// <summary>
    /// The same game, which has ended without a word: whoever once had the service's address knows its number, and comes from elsewhere. In a full
    /// room, for the owner, also the last stranger who came.
    /// </summary>
    public Member? WhoMakesWayFor(Member other) =>
        members.Find(member => member.Game == other.Game && member.Name == other.Name && (member.IsSilent || IsFull && member.Origin == other.Origin))
            ?? (IsFull && other.Game == claim.Owner ? members.OrderBy(claim.StrangenessOf).Last() : null);

    /// <summary>Whoever asks for what isn't theirs isn't heard.</summary>
    public void Hear(Member from, Message asked)
    {
        // Nobody speaks for another.
        var told = asked with { Player = from.Number };
        switch (asked.What)
        {
            // Before that nobody is anywhere, and places would overtake what a newcomer must hear first.
            case What.Spot when HasBegun:
                from.Spot = asked.Spot;
                if (from.IsShown())
                    outbox.SendSoon(told, members.Where(other => other != from));
                break;
            case What.PlayerProperties:
                from.Properties.Merge(asked.Given);
                SendAll(told);
                break;
            case What.Made when asked.Player != 0:
                Make(told);
                break;
            case What.Made when from.IsMaster:
                Make(asked);
                break;
            case What.Removed when Owns(from, asked.Object):
                Remove(asked.Object);
                break;
            case What.Called when Owns(from, asked.Object) && asked.Given.Count <= Protocol.MostArguments:
                SendAll(told with { Spot = from.Spot });
                break;
            case What.RoomProperties when from.IsMaster:
                Change(asked.Given);
                break;
            case What.Load when from.IsMaster:
                // A whole turn, but only once.
                if (!HasBegun)
                {
                    (HasBegun, ledSince) = (true, Uptime.Now);
                    claim.CountRace(members, from.IsHost);
                }
                SendAll(told);
                break;
            // Nobody leads twice before all others had their turn, so a stranger who does nothing, or asks all the time, holds up no race.
            case What.Leads when HasBegun && Uptime.Now - ledSince > Protocol.Turn:
                members.Add(members[0]);
                members.RemoveAt(0);
                TellMaster();
                break;
        }
    }

    /// <summary>By the owner, who may find others there whom somebody else has sent out before.</summary>
    public void Open(Table plans)
    {
        sentOut.Clear();
        Change(plans);
    }

    void Change(Table given)
    {
        foreach (var part in given.Parts())
        {
            properties.Merge(part);
            SendAll(new(What.RoomProperties) { Given = part });
        }
    }

    /// <summary>For its owner, or the room.</summary>
    void Make(Message made)
    {
        if (objects.Values.Count(owner => owner == made.Player) >= (made.Player == 0 ? MostObjects : MostOwnObjects))
            return;
        objects[++lastObject] = made.Player;
        SendAll(made with { Object = lastObject });
    }

    /// <summary>With 0, all that belongs to the room.</summary>
    void Remove(int number)
    {
        foreach (var (gone, _) in objects.Where(one => number == 0 ? one.Value == 0 : one.Key == number).ToList())
            objects.Remove(gone);
        SendAll(new(What.Removed) { Object = number });
    }

    /// <summary>What belongs to the room is in its master's hands, and so is the room itself, object 0.</summary>
    bool Owns(Member member, int number) =>
        number == 0 ? member.IsMaster : objects.TryGetValue(number, out var owner) && (owner == member.Number || owner == 0 && member.IsMaster);
}
