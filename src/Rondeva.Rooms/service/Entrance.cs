using System.Net;
using System.Text;

namespace Rondeva.Rooms;

/// <summary>The way into rooms: who waits outside, which rooms there are, and who may come in.</summary>
sealed class Entrance(Outbox outbox, int roomsOfAddress, double stay)
{
    readonly Dictionary<string, Room> rooms = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>
    /// Seconds for which a name stays with those who have raced there: they meet again under it, and a stranger would wait for them. Before the first race
    /// whoever has opened the room may be out for a moment.
    /// </summary>
    const double Reserved = 600, Moment = 15;

    /// <summary>Whoever opens and leaves rooms all the time would fill the memory with them.</summary>
    const int MostReserved = 1000;
    readonly HashSet<Member> members = [];

    /// <summary>Seconds for which the network library keeps what somebody has sent, after the connection has ended.</summary>
    const double Kept = 9;
    readonly Queue<(IPAddress Address, double At)> gone = [];
    readonly Dictionary<IPAddress, Origin> origins = [];

    /// <summary>Who wants to come in, and where: into one room at a time.</summary>
    Dictionary<Member, string> queue = [];

    /// <summary>What all outside are told. The higher its number, the newer.</summary>
    List<Listed> told = [];
    int version = 1;

    /// <summary>In bytes of lists. A crowd outside a service at home would take up the line of those who race.</summary>
    readonly Allowance lists = new(250_000, 250_000);
    readonly Allowance spare = new(150_000, 400_000);
    int opened;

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
        return Uptime.Now - hereAt < (members.Any(member => member.Room is { IsOfHere: true }) ? LongestRace : 1);
    }

    /// <summary>
    /// So many may be connected from one address as its rooms hold, and some who look for theirs. Whoever comes and goes all the time takes
    /// up places too. Then somebody in the lobby makes way, who came first: a stranger who only waits there would keep everybody else out.
    /// </summary>
    public bool Admits(IPAddress address)
    {
        while (gone.TryPeek(out var first) && Uptime.Now - first.At > Kept)
            if (--origins[gone.Dequeue().Address].Players == 0)
                origins.Remove(first.Address);
        if (!origins.TryGetValue(address, out var origin) || origin.Players / 8 < roomsOfAddress)
            return true;
        if (origin.Members.Find(member => member.Room is null && Uptime.Now - member.CameAt > stay) is not { } idle)
            return false;
        outbox.Dismiss(idle);
        return true;
    }

    public Origin OriginOf(IPAddress address) => origins.TryGetValue(address, out var known) ? known : origins[address] = new(address.Equals(IPAddress.Loopback), spare);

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
        gone.Enqueue((member.Address, Uptime.Now));
        queue.Remove(member);
    }

    /// <summary>Those of this device first, and then the newest. Whoever opens ever new rooms pushes out only the own ones.</summary>
    List<Listed> Newest() =>
        [.. rooms.Values.Where(room => room.IsListed).OrderByDescending(room => room.Rank).InTurn(room => room.OpenedFrom).Take(Protocol.MostListed)
            .OrderByDescending(room => room.Rank).Select(room => new Listed(room.Name, room.Players))];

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
        foreach (var (place, room) in rooms.Values.Where(room => room.Players == 0).OrderByDescending(room => room.LeftAt).InTurn(room => room.NamedFrom).Index().ToList())
            if (place >= MostReserved || Uptime.Now - room.LeftAt > (room.IsKept ? Reserved : Moment))
                Forget(room);
        var now = Newest();
        if (!now.SequenceEqual(told))
            (told, version) = (now, version + 1);
        var bytes = 60 + told.Sum(room => Encoding.UTF8.GetByteCount(room.Name));
        var outside = members.Where(member => member.Room is null && member.Told != version && member.Waiting == 0);
        SendRooms([.. outside.OrderBy(member => member.Told).InTurn(member => member.Origin).TakeWhile(_ => lists.Covers(bytes))]);
    }

    public void Create(Member by, string name)
    {
        if (by.Room is not null)
            return;
        if (name == "")
            Refuse(by, "A room needs a name.");
        else if (rooms.TryGetValue(name, out var other) && !other.IsFreeFor(by))
            Refuse(by, !other.IsOver ? $"{Protocol.NameTaken}\nFind your friends there, or take another."
                : other is { HasBegun: false, IsKept: false } ? "Somebody has just left this room. Try again in a few seconds."
                : "This name is kept for those who have raced here. One of them can open it, or take another.");
        else if (other is { IsOver: false })
        {
            if (other.IsFull)
                Leave(other.DoubleOf(by) ?? other.Newest, "The host is back, and the room was full.");
            Enter(by, other);
            other.TakeBack(by);
            by.Plans = [];
        }
        // Those where only others are left don't count: whoever stays behind in each would soon keep the host from opening any. Nor does it keep friends from their own.
        else if (other is not { IsKept: true } && by.Origin.Members.Select(member => member.Room).Distinct().Count(room => by.Address.Equals(room?.OpenedFrom)) >= roomsOfAddress)
            Refuse(by, "Too many rooms are open from your address.");
        else
        {
            rooms[name] = new(name, ++opened, by, outbox, other);
            Enter(by, rooms[name]);
            by.Plans = [];
        }
    }

    public void Join(Member by, string name) => queue[by] = name;

    /// <summary>
    /// Called some times a second. A crowd that comes and goes gives way to those from where few have come. Of those from one address chance
    /// decides, as a machine always asks sooner than a friend.
    /// </summary>
    public void LetIn()
    {
        var asked = queue;
        queue = [];
        foreach (var member in asked.Keys.Shuffle().OrderBy(member => rooms.GetValueOrDefault(asked[member])?.EntriesFrom(member.Address)).InTurn(member => member.Origin))
            LetIn(member, asked[member]);
    }

    void LetIn(Member by, string name)
    {
        if (by.Room is not null)
            return;
        if (!rooms.TryGetValue(name, out var room) || room.Players == 0)
            Refuse(by, "There is no room with this name.");
        else if (room.HasBegun)
            Refuse(by, "This race has begun already.");
        else if (room.IsFull && room.DoubleOf(by) is null)
            Refuse(by, "This room is full.");
        else if (room.HasSentOut(by))
            Refuse(by, "The host has sent a player with your name out of this room. Try again in a minute.");
        else if (room.MustWait(by.Address) || !room.TakesOneMore())
            Join(by, name);
        else
        {
            if (room.IsFull)
                Leave(room.DoubleOf(by)!, "You have come in once more.");
            Enter(by, room);
        }
    }

    void Enter(Member member, Room room)
    {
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
        // While they raced, somebody may have opened another one of that name, and left it.
        if (room.Players > 0 || rooms.GetValueOrDefault(room.Name) is not { Players: 0 } last)
            return;
        last.LeftAt = room.LeftAt;
        // Friends who have just left are about to open theirs anew.
        var kept = rooms.Values.Where(other => other.Players == 0 && other.NamedFrom.Equals(room.NamedFrom) && Uptime.Now - other.LeftAt > 60).ToList();
        // Who keeps others out races alone.
        if (kept.Count > roomsOfAddress)
            Forget(kept.MinBy(other => other.Owners)!);
    }

    /// <summary>Others may still race under the same name. Then it stays theirs.</summary>
    void Forget(Room room)
    {
        rooms.Remove(room.Name);
        if (room.Namesakes.MaxBy(other => other.Rank) is { } racing)
            rooms[room.Name] = racing;
    }
}
