using System.Net;
using System.Text;

namespace Rondeva.Rooms;

/// <summary>The way into rooms: who waits outside, which rooms there are, and who may come in.</summary>
sealed class Entrance(Outbox outbox, int roomsOfAddress, double stay)
{
    readonly Dictionary<string, Claim> claims = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>Seconds for which a name stays its owner's: friends meet again under it after a break, and a stranger would wait for them.</summary>
    const double Reserved = 600;

    /// <summary>The same before the first race. Whoever has opened the room may be out for a moment.</summary>
    const double Moment = 15;

    /// <summary>Whoever opens and leaves rooms all the time would fill the memory with them. Those stay whose last room was open longest.</summary>
    const int MostReserved = 1000;
    readonly HashSet<Member> members = [];

    /// <summary>Seconds for which the network library keeps what somebody has sent, after the connection has ended.</summary>
    const double Kept = 9;
    readonly Queue<(Origin Origin, double At)> gone = [];
    readonly Dictionary<string, Origin> origins = [];

    /// <summary>Of those whose device has taken up its places: with hundreds of addresses it could come and go thousands of times a second.</summary>
    readonly Allowances returns = new(10, 0.5), moreReturns = new(10, 0.5);

    /// <summary>Who wants to come in, and where: into one room at a time.</summary>
    Dictionary<Member, string> queue = [];

    /// <summary>What all outside are told. The higher its number, the newer.</summary>
    List<Listed> told = [];
    int version = 1;

    /// <summary>In bytes of lists. A crowd outside a service at home would take up the line of those who race.</summary>
    readonly Allowance lists = new(250_000, 250_000);
    readonly Allowance spare = new(150_000, 400_000);

    /// <summary>There are rooms into which others may come.</summary>
    public bool IsOpen => told.Count > 0;

    /// <summary>How many players are in rooms.</summary>
    public int Inside { get; private set; }

    /// <summary>Seconds for which friends go on with their race after the player on this device has left.</summary>
    const double LongestRace = 3600;
    double hereAt = Uptime.Now;

    /// <summary>Somebody is on this device, or was, and others still race. Whoever else waits there, or stays for ever, keeps no service open.</summary>
    public bool IsNeeded()
    {
        if (members.Any(member => member.Origin.IsHere))
            hereAt = Uptime.Now;
        return Uptime.Now - hereAt < (members.Any(member => member.Room is { Claim.IsOfHere: true }) ? LongestRace : 1);
    }

    /// <summary>
    /// So many may be connected from one address as its rooms hold, and some who look for theirs. Whoever comes and goes all the time takes
    /// up places too. Then somebody in the lobby makes way, who came first: a stranger who only waits there would keep everybody else out.
    /// </summary>
    public bool Admits(string from, IPAddress address)
    {
        while (gone.TryPeek(out var first) && Uptime.Now - first.At > Kept)
            if (--gone.Dequeue().Origin.Players == 0)
                origins.Remove(first.Origin.Name);
        if (!origins.TryGetValue(from, out var origin) || origin.Players / 8 < roomsOfAddress)
            return true;
        // Anybody at home can pass for a friend's device, and take up all its places, but not for the friend's address. Two friends elsewhere may live together.
        var others = origin.Members.FindAll(member => member.Peer.Address.Equals(address));
        if (from != $"{address}" && others.Count < (from == Neighbours.Far ? 2 : 1))
            // A friend may share the one with a stranger, but hardly both.
            return returns.Covers(address) || moreReturns.Covers(HashCode.Combine(address));
        if (others.Find(member => member.Room is null && Uptime.Now - member.CameAt > stay) is not { } idle)
            return false;
        outbox.Dismiss(idle);
        return true;
    }

    public Origin OriginOf(string from, bool isHere) => origins.TryGetValue(from, out var known) ? known : origins[from] = new(from, isHere, spare);

    public void Arrive(Member member)
    {
        members.Add(member);
        member.Origin.Members.Add(member);
        member.Origin.Players++;
        SendRooms(member);
    }

    public void Depart(Member member)
    {
        Empty(member);
        members.Remove(member);
        member.Origin.Members.Remove(member);
        gone.Enqueue((member.Origin, Uptime.Now));
        queue.Remove(member);
    }

    /// <summary>
    /// Those of this device first, and then the newest. Whoever opens ever new rooms pushes out only the own ones. Full ones come last: a friend sees
    /// why nobody else comes in, and whoever was there finds the way back.
    /// </summary>
    List<Listed> Newest() =>
        [.. claims.Values.Where(claim => claim.Room.IsOpen).OrderByDescending(Rank).InTurn(claim => claim.Origin.Name).Take(Protocol.MostListed)
            .OrderByDescending(Rank).Select(claim => new Listed(claim.Name, claim.Room.Players, claim.Origin.IsHere))];

    static (bool, bool, double) Rank(Claim claim) => (!claim.Room.IsFull, claim.Origin.IsHere, claim.Room.OpenedAt);

    void SendRooms(params ReadOnlySpan<Member> to)
    {
        for (var first = 0; first == 0 || first < told.Count; first += Listed.Most)
            outbox.Send(new(What.RoomsListed) { Object = first, Rooms = [.. told.Skip(first).Take(Listed.Most)] }, to);
        foreach (var member in to)
            member.Told = version;
    }

    /// <summary>Called once a second: whoever is still outside sees what has changed, once the last list has come. In a large crowd it takes some seconds.</summary>
    public void Tell()
    {
        outbox.Relieve(members);
        var left = claims.Values.Where(claim => claim.Players == 0).OrderByDescending(claim => claim.LeftAt - claim.Room.OpenedAt).InTurn(claim => claim.Origin.Name);
        foreach (var (place, claim) in left.Index().ToList())
            if (place >= MostReserved || Uptime.Now - claim.LeftAt > (claim.HasRaced ? Reserved : Moment))
                claims.Remove(claim.Name);
        var now = Newest();
        if (!now.SequenceEqual(told))
            (told, version) = (now, version + 1);
        var bytes = 60 + told.Sum(room => Encoding.UTF8.GetByteCount(room.Name));
        var outside = members.Where(member => member.Room is null && member.Told != version && member.Waiting == 0);
        SendRooms([.. outside.OrderBy(member => member.Told).InTurn(member => member.Origin).TakeWhile(_ => lists.Covers(bytes))]);
    }

    /// <summary>
    /// Rooms where only others are left don't count: whoever stays behind in each would soon keep the host from opening any. Where a stranger has opened all
    /// that those from elsewhere may have at home, each other address still opens one.
    /// </summary>
    bool MayOpen(Member by)
    {
        var inside = by.Origin.Members.FindAll(member => member.Room?.Claim.Origin == by.Origin);
        var open = inside.DistinctBy(member => member.Room).Count();
        return open < roomsOfAddress || open < 2 * roomsOfAddress && !inside.Exists(member => member.Home == by.Home);
    }

    public void Create(Member by, string name)
    {
        if (by.Room is not null)
            return;
        if (name == "")
            Refuse(by, "A room needs a name.");
        else if (claims.TryGetValue(name, out var claim) && !claim.IsFreeFor(by))
            Refuse(by, claim.Room.IsOpen ? $"{Protocol.NameTaken}\nFind your friends there, or take another."
                : claim.HasRaced ? "This name is kept for its last host.\nWait for that room, or take another name."
                : "Somebody has just left this room. Try again in a few seconds.");
        else if (claim is null && !MayOpen(by))
            Refuse(by, "Too many rooms are open from your address.");
        else
        {
            if (claim is null)
                claims[name] = claim = new(name, by, outbox);
            else
                claim.Open(by);
            Enter(by, claim.Room);
        }
    }

    public void Join(Member by, string name) => queue[by] = name;

    /// <summary>
    /// Called some times a second. A crowd that comes and goes gives way to those who have raced there, and to those from where few have come. Of
    /// those from one address, whoever was in no room yet comes first, and then whoever has waited longest: a machine always asks sooner than a friend.
    /// </summary>
    public void LetIn()
    {
        var asked = queue;
        queue = [];
        foreach (var member in asked.Keys.OrderBy(member => member.Visits).ThenBy(member => member.CameAt).InTurn(member => member.Home).OrderBy(member => claims.GetValueOrDefault(asked[member])?.StrangenessOf(member)))
            LetIn(member, asked[member]);
    }

    void LetIn(Member by, string name)
    {
        if (by.Room is not null)
            return;
        if (!claims.TryGetValue(name, out var claim) || claim.Room is not { Players: > 0 } room)
            Refuse(by, "There is no room with this name.");
        else if (room.HasBegun)
            Refuse(by, "This race has begun already.");
        else if (room.IsFull && room.WhoMakesWayFor(by) is null)
            Refuse(by, Protocol.Full);
        else if (room.HasSentOut(by))
            Refuse(by, "The host has sent a player with your name out of this room. Try again in a minute.");
        else if (room.MustWait(by) || !room.TakesOneMore())
            Join(by, name);
        else
            Enter(by, room);
    }

    void Enter(Member member, Room room)
    {
        if (room.WhoMakesWayFor(member) is { } other)
            Leave(other, other.Game == member.Game ? "You have come in once more." : "The host is back, and the room was full.");
        room.Enter(member);
        Inside++;
    }

    void Refuse(Member member, string reason) => outbox.Send(new(What.Refused) { Text = reason }, member);

    /// <summary>Back to the others outside, with the reason where it wasn't the player's wish.</summary>
    public void Leave(Member member, string reason = "")
    {
        Empty(member);
        outbox.Send(new(What.Left) { Text = reason }, member);
        member.Told = 0;
    }

    /// <summary>Until the race begins. Later a host could take the point from whoever is ahead.</summary>
    public void SendOut(Room room, int player)
    {
        if (room.HasBegun || room.Find(player) is not { IsMaster: false } sent)
            return;
        room.Bar(sent);
        Leave(sent, "The host has sent you out of the room.");
    }

    void Empty(Member member)
    {
        if (member.Room is not { } room)
            return;
        room.Leave(member);
        Inside--;
    }
}
