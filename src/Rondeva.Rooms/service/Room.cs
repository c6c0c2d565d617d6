using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>One room. It puts all that its players change into one order, which reaches all of them, and checks who may change what.</summary>
sealed class Room(string name)
{
    /// <summary>Of the room itself, and of each player: nobody can take the place of what the others need.</summary>
    const int MostObjects = 24, MostOwnObjects = 8;

    /// <summary>Seconds for which whoever was sent out stays out.</summary>
    const double Banishment = 60;

    /// <summary>Milliseconds without a packet after which a game has crashed, or its line is gone. Games send one every second.</summary>
    const int Vanished = 2500;

    readonly List<Member> members = [];
    readonly KnownRoom known = new();

    /// <summary>The numbers of their owners; 0 belongs to the room.</summary>
    readonly Dictionary<int, int> objects = [];

    readonly Dictionary<IPAddress, double> sentOut = [];

    /// <summary>Who has opened it, and leads it whenever there.</summary>
    Who? owner;

    double ledSince;
    int lastNumber;
    int lastObject;

    public string Name => name;

    /// <summary>Where it was opened.</summary>
    public IPAddress? Home => owner?.From;

    public IReadOnlyList<Member> Members => members;

    public bool HasBegun { get; private set; }

    /// <summary>Others see it once the owner has told the rules.</summary>
    public bool IsOpen => !HasBegun && known.Properties.Count > 0;

    /// <summary>None for whoever may come in.</summary>
    public string? WhyNot(Who who) =>
        HasBegun ? "This race has begun already."
        : Uptime.Now - sentOut.GetValueOrDefault(who.From, double.NegativeInfinity) < Banishment ? "The host has sent somebody out who plays where you do.\nTry again in a minute."
        : members.Count >= Protocol.MostPlayers && Ghost(who) is null ? "This room is full."
        : null;

    /// <summary>The same player, whose game has crashed.</summary>
    Member? Ghost(Who who) => members.Find(member => member.Who == who && member.Peer.TimeSinceLastPacket > Vanished);

    public void Enter(LiteNetPeer peer, string player, long ticket)
    {
        var member = new Member(peer, player, ticket, this) { Number = ++lastNumber };
        peer.Tag = member;
        if (Ghost(member.Who) is { } ghost)
        {
            Leave(ghost);
            ghost.Peer.Tag = null;
            peer.NetManager.DisconnectPeerForce(ghost.Peer);
        }
        owner ??= member.Who;
        foreach (var news in known.Retold())
            member.Send(news.Write());
        members.Add(member);
        Tell(new(What.PlayerCame) { Player = member.Number, Name = player });
        // Somebody else may have the owner's name, and play from there too.
        if (members.Count == 1 || member.Who == owner && !known.IsMastersOwn)
            Lead(member);
        member.Send(new Message(What.Entered) { Text = name, Player = member.Number }.Write());
    }

    /// <summary>The marbles of whoever leaves go along. What belongs to the room stays, with the new master.</summary>
    public void Leave(Member member)
    {
        members.Remove(member);
        if (known.Master == member.Number && members.Count > 0)
            Lead(Next());
        foreach (var (number, _) in objects.Where(one => one.Value == member.Number).ToList())
            Remove(number);
        Tell(new(What.PlayerLeft) { Player = member.Number });
    }

    /// <summary>Nobody leads twice before all others had their turn.</summary>
    Member Next() => members.Find(member => member.Number > known.Master) ?? members[0];

    void Lead(Member member)
    {
        ledSince = Uptime.Now;
        Tell(new(What.Leads) { Player = member.Number, IsHost = member.Who == owner });
    }

    void Tell(Message news)
    {
        known.Hear(news);
        var written = (news with { Time = Uptime.Now }).Write();
        foreach (var member in members)
            member.Send(written);
    }

    /// <summary>Whoever asks for what isn't theirs isn't heard.</summary>
    public void Hear(Member from, Message asked)
    {
        // Nobody speaks for another.
        var told = asked with { Player = from.Number };
        var isMaster = known.Master == from.Number;
        switch (asked.What)
        {
            case What.Spot:
                from.Spot = asked.Spot;
                var written = told.Write();
                foreach (var other in members.Where(other => other != from))
                    other.SendSoon(written);
                break;
            case What.PlayerProperties:
                Tell(told);
                break;
            case What.Made when asked.Player != 0:
                Make(told);
                break;
            case What.Made when isMaster:
                Make(asked);
                break;
            case What.Removed when IsOwn(asked.Object):
                Remove(asked.Object);
                break;
            case What.Called when IsOwn(asked.Object):
                Tell(told with { Spot = from.Spot });
                break;
            case What.RoomProperties when isMaster:
                Tell(told);
                break;
            case What.Load when isMaster && !HasBegun:
                (HasBegun, ledSince) = (true, Uptime.Now);
                Tell(told);
                break;
            // Later a host could take the point from whoever is ahead.
            case What.PlayerLeft when isMaster && !HasBegun && members.Find(member => member.Number == asked.Player) is { } sent && sent != from:
                sentOut[sent.Peer.Address] = Uptime.Now;
                sent.Peer.Disconnect(new Message(What.Left) { Text = "The host has sent you out of the room." }.Write());
                break;
            // Once the race has begun, a master who does nothing holds nobody up.
            case What.Leads when HasBegun && Uptime.Now - ledSince > Protocol.Turn:
                Lead(Next());
                break;
        }

        // What belongs to the room is in its master's hands, and so is the room itself, object 0.
        bool IsOwn(int number) => number == 0 ? isMaster : objects.TryGetValue(number, out var owner) && (owner == from.Number || owner == 0 && isMaster);
    }

    /// <summary>For its owner, or the room.</summary>
    void Make(Message made)
    {
        if (objects.Values.Count(owner => owner == made.Player) >= (made.Player == 0 ? MostObjects : MostOwnObjects))
            return;
        objects[++lastObject] = made.Player;
        Tell(made with { Object = lastObject });
    }

    /// <summary>With 0, all that belongs to the room.</summary>
    void Remove(int number)
    {
        foreach (var (gone, _) in objects.Where(one => number == 0 ? one.Value == 0 : one.Key == number).ToList())
            objects.Remove(gone);
        Tell(new(What.Removed) { Object = number });
    }
}
