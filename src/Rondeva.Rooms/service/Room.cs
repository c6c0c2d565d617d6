using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>One room. It puts all that its players change into one order, which reaches all of them, and checks who may change what.</summary>
sealed class Room(string name)
{
    /// <summary>Seconds for which whoever was sent out stays out.</summary>
    const double Banishment = 60;

    /// <summary>Milliseconds without a packet after which a game has crashed, or its line is gone. Games send one every second.</summary>
    const int Vanished = 2500;

    readonly List<Member> members = [];
    readonly KnownRoom known = new();

    readonly Dictionary<IPAddress, (string Name, double At)> sentOut = [];

    /// <summary>Who has opened it, and leads it whenever there.</summary>
    Who? host;

    int lastNumber;

    public string Name => name;

    /// <summary>Where it was opened.</summary>
    public IPAddress? Home => host?.From;

    public IReadOnlyList<Member> Members => members;

    public bool HasBegun => known.Begun is not null;

    /// <summary>Others see it once the host has told the rules.</summary>
    public bool IsOpen => !HasBegun && known.Properties.Count > 0;

    /// <summary>None for whoever may come in.</summary>
    public string? WhyNot(Who who) =>
        HasBegun ? "This race has begun already."
        : who != host && sentOut.TryGetValue(who.From, out var sent) && Uptime.Now - sent.At < Banishment
            ? $"The host has sent {(sent.Name == who.Name ? "you out" : "somebody out who plays where you do")}.\nTry again in a minute."
        : members.Count >= Protocol.MostPlayers && Ghost(who) is null ? "This room is full."
        : null;

    /// <summary>The same player, whose game has crashed.</summary>
    Member? Ghost(Who who) => members.Find(member => member.Who == who && member.Peer.TimeSinceLastPacket > Vanished);

    public void Enter(LiteNetPeer peer, Message wish, long ticket)
    {
        var member = new Member(peer, wish.Name, ticket, this) { Number = ++lastNumber };
        peer.Tag = member;
        if (Ghost(member.Who) is { } ghost)
        {
            Leave(ghost);
            ghost.Peer.Tag = null;
            peer.NetManager.DisconnectPeerForce(ghost.Peer);
        }
        host ??= member.Who;
        foreach (var news in known.Retold())
            member.Send(news.Write());
        members.Add(member);
        Tell(new(What.PlayerCame) { Player = member.Number, Name = wish.Name, Given = wish.Given });
        // Somebody else may have the host's name, and play from there too.
        if (members.Count == 1 || member.Who == host && !known.IsHostThere)
            Lead(member);
        member.Send(new Message(What.Entered) { Text = name, Player = member.Number }.Write());
    }

    public void Leave(Member member)
    {
        members.Remove(member);
        if (known.Master == member.Number && members.Count > 0)
            Lead(members.Find(other => other.Who == host) ?? members[0]);
        Tell(new(What.PlayerLeft) { Player = member.Number });
    }

    void Lead(Member member) => Tell(new(What.Leads) { Player = member.Number, IsHost = member.Who == host });

    void Tell(Message news)
    {
        news = news with { Time = Uptime.Now };
        known.Hear(news);
        var written = news.Write();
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
                var written = told.Write();
                foreach (var other in members.Where(other => other != from))
                    other.SendSoon(written);
                break;
            case What.PlayerProperties or What.Called:
            case What.RoomProperties when isMaster:
            case What.Load when isMaster && !HasBegun:
                Tell(told);
                break;
            // Later a host could take the point from whoever is ahead.
            case What.PlayerLeft when isMaster && !HasBegun && members.Find(member => member.Number == asked.Player) is { } sent && sent != from:
                sentOut[sent.Who.From] = (sent.Who.Name, Uptime.Now);
                sent.Peer.Disconnect(new Message(What.Left) { Text = "The host has sent you out of the room." }.Write());
                break;
        }
    }
}
