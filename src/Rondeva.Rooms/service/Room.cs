using System.Net;
using System.Runtime.InteropServices;

namespace Rondeva.Rooms;

/// <summary>
/// One room. It puts all that its players change into one order, which reaches all of them, and checks who may change what.
/// </summary>
/// <param name="before">One of the same name, in which others have raced.</param>
sealed class Room(string name, int number, Member openedBy, Outbox outbox, Room? before)
{
    /// <summary>Of the room itself, and of each player: nobody can take the place of what the others need.</summary>
    const int MostObjects = 24, MostOwnObjects = 8;

    /// <summary>Strangers could race under their own name all day, and fill the memory.</summary>
    const int MostOwners = 25;

    /// <summary>The first one is the master. The others follow in the order in which they came, or had to give up the lead.</summary>
    readonly List<Member> members = [];

    /// <summary>The numbers of their owners; 0 belongs to the room.</summary>
    readonly Dictionary<int, int> objects = [];

    /// <summary>Each newcomer may say much at once: a crowd that comes and goes would drown the others.</summary>
    readonly Allowance comings = new(8, 0.5);

    /// <summary>Whom the host has sent out, the last one at the end. A new connection makes nobody welcome.</summary>
    readonly List<(IPAddress Address, string Name, double At)> sentOut = [];

    /// <summary>Seconds after which that is forgotten: a friend may share the address with a stranger, or find the own name taken by one.</summary>
    const double Memory = 60;

    /// <summary>How often somebody from each address has come in.</summary>
    readonly Dictionary<IPAddress, int> entries = [];

    /// <summary>
    /// The games of those who may open the room anew, also for the next one, with how often they have raced there. Whoever has opened the first one is above them
    /// all, and who has never raced there has no other right.
    /// </summary>
    readonly OrderedDictionary<long, int> owners = new(before?.owners ?? new() { [openedBy.Game] = 1_000_000 });

    /// <summary>Seconds until another race counts. Strangers could begin a hundred, and leave them, while friends are in one.</summary>
    const double Shortest = 60;
    double countedAt = before?.countedAt ?? double.NegativeInfinity;

    /// <summary>The games of those whom a host has sent out who had less of a right, in any room of this name: whoever does that could open ever new ones.</summary>
    readonly HashSet<long> robbed = before?.robbed ?? [];

    readonly Table properties = openedBy.Plans;

    /// <summary>Seconds for which a place that the host has freed isn't taken: a crowd would be quicker than any friend.</summary>
    const double Kept = 3;
    double keptUntil;
    double ledSince = Uptime.Now;
    int lastNumber;
    int lastObject;

    public string Name => name;

    /// <summary>All that have this name and somebody in them. Only in the last one others may still come in.</summary>
    public HashSet<Room> Namesakes { get; } = before?.Namesakes ?? [];

    /// <summary>The list begins with the highest.</summary>
    public (bool, int) Rank => (OpenedFrom.Equals(IPAddress.Loopback), number);

    public IPAddress OpenedFrom { get; private set; } = openedBy.Address;

    /// <summary>Where the first room of that name was opened.</summary>
    public IPAddress NamedFrom { get; } = before?.NamedFrom ?? openedBy.Address;

    public int Players => members.Count;

    public Member? Master => members.FirstOrDefault();

    public Member Newest => members[^1];

    /// <summary>Nobody comes in any more.</summary>
    public bool HasBegun { get; private set; }

    /// <summary>Only the name is left, for its owners.</summary>
    public bool IsOver => HasBegun || Players == 0;

    public int Owners => owners.Count;

    /// <summary>Several have raced there.</summary>
    public bool IsKept { get; private set; } = before is { IsKept: true };

    /// <summary>When somebody last went out here, or from another room of this name.</summary>
    public double LeftAt { get; set; }

    /// <summary>Somebody on the service's own device is in the room, or was, also before its name was opened anew.</summary>
    public bool IsOfHere { get; private set; } = before is { IsOfHere: true };

    /// <summary>
    /// At home the service runs on the host's device. Nobody who was quicker, or stayed behind in the host's room, keeps the name from the host, nor does the
    /// host's own game that has just ended. Elsewhere it is free for its owners, unless another of them waits there. A stranger may have slipped into one of
    /// their races, and send them out: who has raced there more often than all who are in it has it back.
    /// </summary>
    public bool IsFreeFor(Member other)
    {
        var others = members.Where(member => !IsOver && member.Game != other.Game);
        return other.Origin.IsHere ? !others.Any(member => member.Origin.IsHere)
            : IsOwner(other) ? others.All(member => RightOf(member) == default || robbed.Contains(other.Game) && !member.Origin.IsHere && Races(other) > Races(member))
            : IsOver && owners.ContainsKey(other.Game);
    }

    public bool IsFull => Players >= Protocol.MostPlayers;

    public bool IsListed => !IsOver && !IsFull;

    public bool TakesOneMore() => comings.Covers(1);

    /// <summary>Whoever has slipped into a race has no right to the name any more.</summary>
    public void Bar(Member member)
    {
        // The host's own game that has crashed.
        if (member.Game == members[0].Game)
            return;
        if (Races(member) <= Races(members[0]))
            owners.Remove(member.Game);
        else
            robbed.Add(member.Game);
        sentOut.RemoveAll(one => Uptime.Now - one.At > Memory);
        sentOut.Add((member.Address, member.Name, Uptime.Now));
        // Nobody has to wait for longer because others are sent out too.
        if (Uptime.Now > keptUntil + 1)
            keptUntil = Uptime.Now + Kept;
    }

    public bool HasSentOut(Member member) => sentOut.Exists(one => one.Address.Equals(member.Address) && one.Name == member.Name && Uptime.Now - one.At < Memory);

    /// <summary>The more were sent out from there, the longer. A single stranger can take all places, and come back under ever new names.</summary>
    public bool MustWait(IPAddress address)
    {
        var there = sentOut.FindAll(one => one.Address.Equals(address));
        return Uptime.Now < keptUntil || there.Count > 0 && Uptime.Now - there[^1].At < Kept * (there.Count + 1);
    }

    void SendAll(Message message) => outbox.Send(message, CollectionsMarshal.AsSpan(members));

    public int EntriesFrom(IPAddress address) => entries.GetValueOrDefault(address);

    public void Enter(Member member)
    {
        entries[member.Address] = EntriesFrom(member.Address) + 1;
        (member.Room, member.Number) = (this, ++lastNumber);
        member.Properties.Clear();
        member.Spot = [];
        IsOfHere |= member.Origin.IsHere;
        if (Owners < MostOwners)
            owners.TryAdd(member.Game, 0);
        SendAll(new(What.PlayerCame) { Player = member.Number, Text = member.Name });
        members.Add(member);
        Namesakes.Add(this);
        foreach (var part in properties.Parts())
            outbox.Send(new(What.RoomProperties) { Given = part }, member);
        foreach (var other in members)
        {
            outbox.Send(new(What.PlayerCame) { Player = other.Number, Text = other.Name }, member);
            foreach (var part in other.Properties.Parts())
                outbox.Send(new(What.PlayerProperties) { Player = other.Number, Given = part }, member);
        }
        outbox.Send(new(What.Leads) { Player = members[0].Number }, member);
        outbox.Send(new(What.Entered) { Text = name, Player = member.Number }, member);
        if (Rightful == member)
            TakeOver(member);
    }

    int Races(Member member) => owners.GetValueOrDefault(member.Game);

    bool IsOwner(Member member) => Races(member) > 0;

    /// <summary>At home the host leads, who may only have gone out for a moment, and otherwise an owner before a stranger who was there sooner.</summary>
    (bool, bool) RightOf(Member member) => (member.Origin.IsHere && OpenedFrom.Equals(IPAddress.Loopback), IsOwner(member));

    /// <summary>Who ought to lead, where somebody else does.</summary>
    Member? Rightful => !HasBegun && members.MaxBy(RightOf) is { } first && first != Master ? first : null;

    /// <summary>Those whom somebody else has sent out may be friends.</summary>
    void TakeOver(Member host)
    {
        sentOut.Clear();
        Lead(host);
    }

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
        if (Players == 0)
            Namesakes.Remove(this);
        LeftAt = Uptime.Now;
        if (Rightful is { } heir)
            Lead(heir);
        else if (isMaster)
            TellMaster();
        foreach (var (number, _) in objects.Where(one => one.Value == member.Number).ToList())
            Remove(number);
        SendAll(new(What.PlayerLeft) { Player = member.Number });
    }

    void TellMaster()
    {
        ledSince = Uptime.Now;
        SendAll(new(What.Leads) { Player = Master?.Number ?? 0 });
    }

    public Member? Find(int number) => members.Find(member => member.Number == number);

    /// <summary>Who makes way for one who was here a moment ago: the same game, which has ended without a word.</summary>
    public Member? DoubleOf(Member other) => members.Find(member => member.Game == other.Game && member.Name == other.Name);

    /// <summary>Whoever asks for what isn't theirs isn't heard.</summary>
    public void Hear(Member from, Message asked)
    {
        // Nobody speaks for another.
        var told = asked with { Player = from.Number };
        switch (asked.What)
        {
            case What.Spot:
                from.Spot = asked.Spot;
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
                    Begin();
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

    void Begin()
    {
        (HasBegun, ledSince) = (true, Uptime.Now);
        // Who only looked in has no right any more.
        foreach (var (game, _) in owners.Where(one => one.Value == 0).ToList())
            owners.Remove(game);
        // Nor gets any who only waits there, alone, until the host is out for a moment.
        var counts = Uptime.Now - countedAt > Shortest && members.DistinctBy(member => member.Address).Count() > 1;
        if (counts)
            countedAt = Uptime.Now;
        // Nobody rises by races with newcomers alone.
        var players = members.DistinctBy(member => member.Game).ToDictionary(member => member.Game, Races);
        foreach (var (game, races) in players)
            owners[game] = races + (counts && players.Any(other => other.Key != game && other.Value >= races) ? 1 : 0);
        foreach (var (game, _) in owners.OrderByDescending(one => one.Value).Skip(MostOwners).ToList())
            owners.Remove(game);
        IsKept |= Owners > 1;
    }

    /// <summary>The host finds the own room in a guest's hands. Whoever waits there is found by the others, and a stranger can be sent out.</summary>
    public void TakeBack(Member by)
    {
        OpenedFrom = by.Address;
        robbed.Remove(by.Game);
        TakeOver(by);
        Change(by.Plans);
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
