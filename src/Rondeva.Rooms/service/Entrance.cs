using System.Net;

namespace Rondeva.Rooms;

/// <summary>The way into rooms: who waits outside, which rooms there are, and who may come in.</summary>
sealed class Entrance(Outbox outbox, int roomsOfAddress)
{
    /// <summary>Those that can still be found.</summary>
    readonly Dictionary<string, Room> rooms = new(StringComparer.OrdinalIgnoreCase);
    readonly HashSet<Member> members = [];

    /// <summary>Seconds for which the network library keeps what somebody has sent, after the connection has ended.</summary>
    const double Kept = 9;
    readonly Queue<(IPAddress Address, double At)> gone = [];

    /// <summary>Connections of each address, with those that are gone but kept, and rooms that were opened from there.</summary>
    readonly Tally connected = new(), open = new();

    /// <summary>Who wants to come in, and where.</summary>
    List<(Member Member, string Room)> queue = [];
    List<Listed> told = [];
    int opened;

    /// <summary>How many players are in rooms.</summary>
    public int Inside { get; private set; }

    /// <summary>So many may be connected from one address as its rooms hold, and some who look for theirs. Whoever comes and goes all the time takes up places too.</summary>
    public bool Admits(IPAddress address)
    {
        while (gone.TryPeek(out var first) && Uptime.Now - first.At > Kept)
            connected.Add(gone.Dequeue().Address, -1);
        return connected.Of(address) / 8 < roomsOfAddress;
    }

    public void Arrive(Member member)
    {
        members.Add(member);
        connected.Add(member.Address, 1);
        SendRooms(told, member);
    }

    public void Depart(Member member)
    {
        Empty(member);
        members.Remove(member);
        gone.Enqueue((member.Address, Uptime.Now));
        queue.RemoveAll(one => one.Member == member);
    }

    /// <summary>The newest first.</summary>
    List<Listed> Newest() =>
        [.. rooms.Values.Where(room => room.IsListed).OrderByDescending(room => room.Number).Take(Protocol.MostListed)
            .Select(room => new Listed(room.Name, room.Players))];

    void SendRooms(List<Listed> listed, params ReadOnlySpan<Member> to)
    {
        for (var first = 0; first == 0 || first < listed.Count; first += Listed.Most)
            outbox.Send(new(What.RoomsListed) { Object = first, Rooms = [.. listed.Skip(first).Take(Listed.Most)] }, to);
    }

    /// <summary>Called once a second: whoever is still outside sees what has changed.</summary>
    public void Tell()
    {
        outbox.Relieve(members);
        var now = Newest();
        if (now.SequenceEqual(told))
            return;
        told = now;
        SendRooms(now, [.. members.Where(member => member.Room is null)]);
    }

    public void Create(Member by, string name)
    {
        if (by.Room is not null)
            return;
        if (name == "")
            Refuse(by, "A room needs a name.");
        else if (rooms.TryGetValue(name, out var other) && !other.HasBegun)
            Refuse(by, "A room with this name exists already.");
        else if (open.Of(by.Address) >= roomsOfAddress)
            Refuse(by, "Too many rooms are open from your address.");
        else
        {
            open.Add(by.Address, 1);
            Enter(by, rooms[name] = new(name, ++opened, by.Address, by.Plans, outbox));
            by.Plans = [];
        }
    }

    public void Join(Member by, string name) => queue.Add((by, name));

    /// <summary>Called some times a second. No address has a second turn before all others had one: a crowd that comes and goes keeps nobody out.</summary>
    public void LetIn()
    {
        var asked = queue.Distinct().GroupBy(one => one.Member.Address).SelectMany(group => group.Index()).OrderBy(one => one.Index).ToList();
        queue = [];
        foreach (var (_, (member, room)) in asked)
            LetIn(member, room);
    }

    void LetIn(Member by, string name)
    {
        if (by.Room is not null)
            return;
        if (!rooms.TryGetValue(name, out var room))
            Refuse(by, "There is no room with this name.");
        else if (room.HasBegun)
            Refuse(by, "This race has begun already.");
        else if (room.IsFull)
            Refuse(by, "This room is full.");
        else if (room.HasSentOut(by))
            Refuse(by, "The host has sent you out of this room.");
        else if (!room.TakesOneMore())
            Join(by, name);
        else
            Enter(by, room);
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
        // What was told last may still hold the room that has just been left.
        SendRooms(Newest(), member);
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
        if (room.Players > 0)
            return;
        open.Add(room.OpenedFrom, -1);
        if (rooms.GetValueOrDefault(room.Name) == room)
            rooms.Remove(room.Name);
    }
}
