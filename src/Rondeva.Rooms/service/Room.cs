using System.Net;
using System.Runtime.InteropServices;
using LiteNetLib.Utils;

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

    /// <summary>Whoever is cut off for flooding the room could be back at once, to go on.</summary>
    readonly Allowance comings = new(8, 0.5);
    int lastNumber;
    int lastObject;
    bool isOpen = true;
    bool isVisible = true;

    public string Name => name;

    /// <summary>The higher, the newer.</summary>
    public int Number => number;

    public IPAddress OpenedFrom => openedFrom;

    public int Players => members.Count;

    public Member? Master => members.FirstOrDefault();

    /// <summary>Nobody comes in any more, and others may have its name.</summary>
    public bool HasBegun { get; private set; }

    public bool IsListed => isOpen && isVisible && Players is > 0 and < Protocol.MostPlayers;

    public string? WhyClosed => Players >= Protocol.MostPlayers ? "This room is full." : isOpen ? null : "This room is closed.";

    public bool TakesOneMore() => comings.Covers(1, RoomServer.Now);

    void SendAll() => outbox.Send(CollectionsMarshal.AsSpan(members));

    public void Enter(Member member)
    {
        (member.Room, member.Number) = (this, ++lastNumber);
        member.Properties.Clear();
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
            other.Properties.Write(message);
        }
        outbox.Send(member);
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
    public void Hear(Member from, Ask ask, NetDataReader said)
    {
        switch (ask)
        {
            case Ask.Place:
                Place(from, said);
                break;
            case Ask.PlayerProperties:
                var own = Table.Read(said);
                from.Properties.Merge(own);
                var message = outbox.Begin(What.PlayerProperties);
                message.Put(from.Number);
                own.Write(message);
                SendAll();
                break;
            case Ask.Make:
                Make(from, said);
                break;
            case Ask.Remove:
                var gone = said.GetInt();
                if (gone != 0 && Owns(from, gone))
                    Remove(gone);
                break;
            case Ask.Call:
                Call(from, said);
                break;
            case Ask.RoomProperties when from.IsMaster:
                var changes = Table.Read(said);
                properties.Merge(changes);
                changes.Write(outbox.Begin(What.RoomProperties));
                SendAll();
                break;
            case Ask.Flags when from.IsMaster:
                SetFlags(said.GetBool(), said.GetBool());
                break;
            case Ask.Load when from.IsMaster:
                var scene = said.GetString(Protocol.LongestWord);
                HasBegun = true;
                SetFlags(false, false);
                outbox.Begin(What.Load).Put(scene);
                SendAll();
                break;
        }
    }

    void SetFlags(bool open, bool visible)
    {
        (isOpen, isVisible) = (open, visible);
        outbox.Begin(What.Flags);
        SendAll();
    }

    void Make(Member by, NetDataReader said)
    {
        var (template, isOwn, given) = (said.GetString(Protocol.LongestWord), said.GetBool(), Table.Read(said));
        var owner = isOwn ? by.Number : 0;
        if (!isOwn && !by.IsMaster || objects.Values.Count(other => other == owner) >= (isOwn ? MostOwnObjects : MostObjects))
            return;
        objects[++lastObject] = owner;
        var message = outbox.Begin(What.Made);
        message.Put(lastObject);
        message.Put(template);
        message.Put(owner);
        given.Write(message);
        SendAll();
    }

    void Remove(int number)
    {
        objects.Remove(number);
        outbox.Begin(What.Removed).Put(number);
        SendAll();
    }

    /// <summary>What belongs to the room is in its master's hands, and so is the room itself, object 0.</summary>
    bool Owns(Member member, int number) =>
        number == 0 ? member.IsMaster : objects.TryGetValue(number, out var owner) && (owner == member.Number || owner == 0 && member.IsMaster);

    void Call(Member from, NetDataReader said)
    {
        var (number, what, arguments) = (said.GetInt(), said.GetString(Protocol.LongestWord), Table.Read(said));
        if (!Owns(from, number) || arguments.Count > Protocol.MostArguments)
            return;
        var message = outbox.Begin(What.Called);
        message.Put(number);
        message.Put(what);
        arguments.Write(message);
        SendAll();
    }

    /// <summary>The others hear where something is now, and only they.</summary>
    void Place(Member from, NetDataReader said)
    {
        var number = said.GetInt();
        if (said.AvailableBytes > Protocol.LongestPlace || !Owns(from, number))
            return;
        var message = outbox.Begin(What.Place);
        message.Put(number);
        message.Put(said.GetRemainingBytesSpan());
        foreach (var other in members)
            if (other != from)
                outbox.SendSoon(other);
    }
}
