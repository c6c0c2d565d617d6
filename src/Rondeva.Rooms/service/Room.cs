using System.Net;
using System.Runtime.InteropServices;

namespace Rondeva.Rooms;

/// <summary>
/// One room. It puts all that its players change into one order, which reaches all of them, and checks who may change what.
/// </summary>
sealed class Room(string name, int number, IPAddress openedFrom, Table properties, Outbox outbox)
{
    /// <summary>Of the room itself, and of each player: nobody can take the place of what the others need.</summary>
    const int MostObjects = 24, MostOwnObjects = 8;

    /// <summary>In the order in which they came, so the first one is the master.</summary>
    readonly List<Member> members = [];

    /// <summary>The numbers of their owners; 0 belongs to the room.</summary>
    readonly Dictionary<int, int> objects = [];

    /// <summary>Each newcomer may say much at once: a crowd that comes and goes would drown the others.</summary>
    readonly Allowance comings = new(8, 0.5);

    /// <summary>Whom the host doesn't want to see again. A new connection makes nobody welcome.</summary>
    readonly HashSet<(IPAddress Address, string Name)> barred = [];
    int lastNumber;
    int lastObject;

    public string Name => name;

    /// <summary>The higher, the newer.</summary>
    public int Number => number;

    public IPAddress OpenedFrom => openedFrom;

    public int Players => members.Count;

    public Member? Master => members.FirstOrDefault();

    /// <summary>Nobody comes in any more, and others may have its name.</summary>
    public bool HasBegun { get; private set; }

    public bool IsFull => Players >= Protocol.MostPlayers;

    public bool IsListed => !HasBegun && !IsFull;

    public bool TakesOneMore() => comings.Covers(1);

    public void Bar(Member member) => barred.Add((member.Address, member.Name));

    /// <summary>A single stranger can take all places, and come back under ever new names.</summary>
    public bool HasSentOut(Member member) =>
        barred.Contains((member.Address, member.Name)) || barred.Count(one => one.Address.Equals(member.Address)) >= Protocol.MostPlayers - 1;

    void SendAll() => outbox.Send(CollectionsMarshal.AsSpan(members));

    public void Enter(Member member)
    {
        (member.Room, member.Number) = (this, ++lastNumber);
        member.Properties.Clear();
        member.Spot = [];
        var message = outbox.Begin(What.PlayerCame);
        message.Put(member.Number);
        message.Put(member.Name);
        SendAll();
        members.Add(member);
        outbox.Begin(What.Entered);
        message.Put(name);
        message.Put(member.Number);
        properties.Write(message);
        message.Put((byte)Players);
        foreach (var other in members)
        {
            message.Put(other.Number);
            message.Put(other.Name);
        }
        outbox.Send(member);
        // Each in a message of its own, as none may be long.
        foreach (var other in members.Where(other => other.Properties.Count > 0))
            TellLooks(other, other.Properties, member);
    }

    void TellLooks(Member of, Table changes, params ReadOnlySpan<Member> to)
    {
        var message = outbox.Begin(What.PlayerProperties);
        message.Put(of.Number);
        changes.Write(message);
        outbox.Send(to);
    }

    /// <summary>The marbles of whoever leaves go along. What belongs to the room stays, with the new master.</summary>
    public void Leave(Member member)
    {
        member.Room = null;
        members.Remove(member);
        foreach (var (number, _) in objects.Where(one => one.Value == member.Number).ToList())
            Remove(number);
        outbox.Begin(What.PlayerLeft).Put(member.Number);
        SendAll();
    }

    public Member? Find(int number) => members.Find(member => member.Number == number);

    /// <summary>Whoever asks for what isn't theirs isn't heard.</summary>
    public void Hear(Member from, Request asked)
    {
        switch (asked.Ask)
        {
            case Ask.Spot:
                Tell(from, asked.Spot);
                break;
            case Ask.PlayerProperties:
                from.Properties.Merge(asked.Given);
                TellLooks(from, asked.Given, CollectionsMarshal.AsSpan(members));
                break;
            case Ask.Make when asked.IsOwn || from.IsMaster:
                Make(asked.IsOwn ? from.Number : 0, asked);
                break;
            case Ask.Remove when Owns(from, asked.Number):
                Remove(asked.Number);
                break;
            case Ask.Call when Owns(from, asked.Number) && asked.Given.Count <= Protocol.MostArguments:
                Call(from, asked);
                break;
            case Ask.RoomProperties when from.IsMaster:
                properties.Merge(asked.Given);
                asked.Given.Write(outbox.Begin(What.RoomProperties));
                SendAll();
                break;
            case Ask.Load when from.IsMaster:
                HasBegun = true;
                outbox.Begin(What.Load).Put(asked.Text);
                SendAll();
                break;
        }
    }

    void Make(int owner, Request asked)
    {
        if (objects.Values.Count(other => other == owner) >= (owner == 0 ? MostObjects : MostOwnObjects))
            return;
        objects[++lastObject] = owner;
        var message = outbox.Begin(What.Made);
        message.Put(lastObject);
        message.Put(asked.Text);
        message.Put(owner);
        asked.Given.Write(message);
        SendAll();
    }

    /// <summary>With 0, all that belongs to the room.</summary>
    void Remove(int number)
    {
        foreach (var (gone, _) in objects.Where(one => number == 0 ? one.Value == 0 : one.Key == number).ToList())
            objects.Remove(gone);
        outbox.Begin(What.Removed).Put(number);
        SendAll();
    }

    /// <summary>What belongs to the room is in its master's hands, and so is the room itself, object 0.</summary>
    bool Owns(Member member, int number) =>
        number == 0 ? member.IsMaster : objects.TryGetValue(number, out var owner) && (owner == member.Number || owner == 0 && member.IsMaster);

    void Call(Member from, Request asked)
    {
        var message = outbox.Begin(What.Called);
        message.Put(asked.Number);
        message.Put(from.Number);
        message.Put(asked.Text);
        asked.Given.Write(message);
        message.Put(from.Spot);
        SendAll();
    }

    /// <summary>The others hear where a player is now, and only they.</summary>
    void Tell(Member from, byte[] spot)
    {
        from.Spot = spot;
        var message = outbox.Begin(What.Spot);
        message.Put(from.Number);
        message.Put(from.Spot);
        foreach (var other in members)
            if (other != from)
                outbox.SendSoon(other);
    }
}
