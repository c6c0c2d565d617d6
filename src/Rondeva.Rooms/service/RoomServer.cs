using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>The service in which players meet: hears them, one at a time, and ends the connection of whoever talks nonsense.</summary>
public sealed class RoomServer : ILiteNetEventListener, IDisposable
{
    readonly Lock gate = new();
    readonly LiteNetManager network;
    readonly Outbox outbox;
    readonly Entrance entrance;
    readonly Doorman doorman = new();

    /// <summary>Each packet of those who ask, or want to come in, is answered, and takes time from the races.</summary>
    readonly Shares strangers = new(20, 20), newcomers = new(100, 10);

    readonly Neighbours neighbours;
    double toldAt;
    double usedUntil;
    double failedAt = double.NegativeInfinity;

    /// <param name="roomsOfAddress">As many may be open at once from one address, behind which a whole school may be.</param>
    /// <param name="stay">Seconds for which nobody there has to make way for newcomers.</param>
    /// <param name="isAtHome">It is there for those in the same networks. All others count as one.</param>
    public RoomServer(int roomsOfAddress = 12, double stay = 60, bool isAtHome = false)
    {
        NetDebug.Logger = new Silence();
        neighbours = new(() => Port, isAtHome);
        network = new(this, new Seal(NumberOf,
            (from, isKnown) => isKnown && from is LiteNetPeer { Tag: Member member } ? member.IsHeard() : (isKnown ? newcomers : strangers).Covers(from),
            (to, bytes) => neighbours.Reach(to, to is LiteNetPeer) && (to is not LiteNetPeer { Tag: Member member } || member.Takes(bytes))))
        {
            UnconnectedMessagesEnabled = true,
            UnsyncedEvents = true,
            UnsyncedDeliveryEvent = true,
            AutoRecycle = true,
            MaxFragmentsCount = 1,
            MtuOverride = Protocol.LongestPacket,
            PacketPoolSize = 100_000,
            // With native sockets it would never hear again once its process was stopped for a moment.
            UseNativeSockets = false,
            IPv6Enabled = false,
            UpdateTime = 10,
            DisconnectTimeout = 8000,
        };
        outbox = new(network);
        entrance = new(outbox, roomsOfAddress, stay);
    }

    /// <summary>Told of a fault of the service's own that has ended somebody's connection, once a minute at most: strangers may know how to bring it about.</summary>
    public Action<Exception>? Failed { get; init; }

    /// <summary>False where the port is taken: another service runs there already.</summary>
    public bool Start(int port)
    {
        usedUntil = Uptime.Now;
        return network.Start(port);
    }

    /// <summary>Returns once nobody has needed it for so many seconds.</summary>
    public void Serve(double patience = double.PositiveInfinity)
    {
        for (; Uptime.Now - usedUntil < patience; Thread.Sleep(100))
            Tend();
    }

    public int Port => network.LocalPort;

    public void Dispose() => network.Stop(true);

    /// <summary>Called some times a second, for what needs no message to happen.</summary>
    public void Tend()
    {
        lock (gate)
        {
            outbox.CutOffSilent();
            entrance.LetIn();
            if (Uptime.Now - toldAt < 1)
                return;
            toldAt = Uptime.Now;
            neighbours.Networks = Network.All();
            if (entrance.IsNeeded())
            {
                usedUntil = toldAt;
                if (entrance.IsOpen)
                    MeetNeighbours();
            }
            entrance.Tell();
        }
    }

    /// <summary>
    /// Asks who else is at home. Friends' own services answer, and so this device finds theirs, however many strangers write addresses on their questions
    /// that nobody has.
    /// </summary>
    void MeetNeighbours()
    {
        foreach (var home in neighbours.Networks)
            network.SendUnconnectedMessage(Finder.Question(0), new(home.Broadcast, Protocol.Port));
    }

    /// <summary>Of whoever is being let in at this moment.</summary>
    (long Seal, long Game, string From) letIn;

    long NumberOf(IPEndPoint other, long? asked) => other is LiteNetPeer { Tag: Member member } ? member.Seal : asked is { } with ? doorman.NumberOf(other, with) : letIn.Seal;

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request)
    {
        lock (gate)
        {
            var from = neighbours.DeviceOf(request.RemoteEndPoint.Address);
            if (request.Data.TryGetLong(out var game) && request.Data.TryGetLong(out var asked) && entrance.Admits(from, request.RemoteEndPoint.Address))
            {
                letIn = (doorman.NumberOf(request.RemoteEndPoint, asked), game, from);
                request.Accept();
                // Whoever speaks to a port behind which nobody is connected would be told it.
                letIn = default;
            }
            else
                // Without a word, so that the player's game goes on knocking, and comes in as soon as somebody leaves.
                request.RejectForce();
        }
    }

    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer peer)
    {
        lock (gate)
        {
            peer.ResendRttMultiplier = 0.5f;
            var member = new Member(peer, letIn.Seal, letIn.Game, entrance.OriginOf(letIn.From, peer.Address.Equals(IPAddress.Loopback)));
            peer.Tag = member;
            // Who comes back at the very end would see the service go.
            if (member.Origin.IsHere)
                usedUntil = Uptime.Now;
            entrance.Arrive(member);
        }
    }

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info)
    {
        lock (gate)
        {
            if (peer.Tag is not Member member)
                return;
            // What came in the same packet isn't heard any more.
            peer.Tag = null;
            entrance.Depart(member);
        }
    }

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        // Thousands may follow in what has come already.
        if (peer.Tag is null)
            return;
        lock (gate)
        {
            if (peer.Tag is not Member member)
                return;
            Message? asked = null;
            try
            {
                if (member.Floods((What)reader.PeekByte(), reader.AvailableBytes))
                    throw new FormatException("Too much to hear.");
                var told = Message.Read(reader);
                if (member.Floods(told))
                    throw new FormatException("Too much to keep.");
                Hear(member, asked = told);
            }
            catch (Exception fault)
            {
                // Whatever it was that it sent, only its own connection ends. A polite farewell would keep the way open for more.
                network.DisconnectPeerForce(peer);
                if (asked is null || Uptime.Now - failedAt < 60)
                    return;
                failedAt = Uptime.Now;
                Failed?.Invoke(fault);
            }
        }
    }

    void ILiteNetEventListener.OnMessageDelivered(LiteNetPeer peer, object receipt) => (peer.Tag as Member)?.Acknowledge();

    void Hear(Member from, Message asked)
    {
        switch (asked.What)
        {
            // Inside, somebody could take a friend's name along when sent out.
            case What.Named when from.Room is null:
                from.Name = asked.Text != "" ? asked.Text : "Player";
                break;
            case What.Time:
                outbox.SendSoon(asked, from);
                break;
            case What.RoomProperties when from.Room is null:
                from.Plans.Merge(asked.Given);
                break;
            case What.Opened:
                entrance.Create(from, asked.Text);
                break;
            case What.Entered:
                entrance.Join(from, asked.Text);
                break;
            case What.Left when from.Room is not null:
                entrance.Leave(from);
                break;
            case What.PlayerLeft when from.IsHost:
                entrance.SendOut(from.Room!, asked.Player);
                break;
            default:
                from.Room?.Hear(from, asked);
                break;
        }
    }

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type) =>
        network.SendUnconnectedMessage(doorman.Answer(from, reader, entrance.Inside), from);
}
