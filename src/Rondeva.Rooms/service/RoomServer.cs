using System.Net;
using System.Security.Cryptography;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>The service in which players meet. It tells everybody which rooms there are; whoever is connected is in one of them.</summary>
public sealed class RoomServer : ILiteNetEventListener, IDisposable
{
    readonly LiteNetManager network;
    readonly List<Room> rooms = [];
    readonly int mostOfAddress;
    readonly long number = Random.Shared.NextInt64();
    readonly byte[] secret = RandomNumberGenerator.GetBytes(32);

    /// <summary>Packets of those who aren't connected: whoever looks for a room sends one a second. A whole school may be behind an address.</summary>
    readonly Allowances strangers = new(100, 40);

    /// <summary>
    /// Questions from whoever hasn't heard an answer yet, from all addresses together. Anybody at home can write some on them that nobody has, and what goes
    /// there keeps everything else waiting for seconds.
    /// </summary>
    readonly Allowance firstQuestions = new(100, 100);

    /// <summary>Whoever comes and goes all the time would drown a room in news.</summary>
    readonly Allowances newcomers = new(20, 2);

    /// <summary>Strangers may know how to bring one about, and would fill the log.</summary>
    readonly Allowance faults = new(10, 0.1);

    double usedAt;

    /// <param name="mostOfAddress">So many may play from one address, behind which a whole school may be.</param>
    public RoomServer(int mostOfAddress = 60)
    {
        this.mostOfAddress = mostOfAddress;
        NetDebug.Logger = new Silence();
        network = new(this, new Seal(TicketOf, Hears, sends: (to, bytes) => to is not LiteNetPeer { Tag: Member member } || member.Told.Covers(bytes)))
        {
            UnconnectedMessagesEnabled = true,
            UnsyncedEvents = true,
            AutoRecycle = true,
            IPv6Enabled = false,
            UpdateTime = 10,
            DisconnectTimeout = 8000,
            MtuOverride = Protocol.LongestPacket,
            MaxFragmentsCount = Protocol.MostParts,
        };
    }

    /// <summary>Told of faults of the service's own.</summary>
    public Action<Exception>? Failed { get; init; }

    /// <summary>False where the port is taken: another service runs there already.</summary>
    public bool Start(int port) => network.Start(port);

    public int Port => network.LocalPort;

    public void Dispose() => network.Stop(true);

    /// <summary>Returns once nobody was in a room, or looked for one, for so many seconds.</summary>
    public void Serve(double patience = double.PositiveInfinity)
    {
        for (usedAt = Uptime.Now; Uptime.Now - usedAt < patience; Thread.Sleep(1000))
        {
            Tend();
            if (rooms.Count > 0)
                usedAt = Uptime.Now;
        }
    }

    /// <summary>Called once a second, for what needs no message to happen.</summary>
    public void Tend() => Do(() =>
    {
        foreach (var member in rooms.SelectMany(room => room.Members).Where(member => member.IsAbsent()).ToList())
            network.DisconnectPeerForce(member.Peer);
    });

    /// <summary>One thing at a time: the network library calls from several threads. A fault of the service's own ends no races.</summary>
    void Do(Action what)
    {
        lock (rooms)
            try
            {
                what();
            }
            catch (Exception fault)
            {
                if (faults.Covers(1))
                    Failed?.Invoke(fault);
            }
    }

    /// <summary>Anybody can write somebody else's address on a packet, but is never told this number for it.</summary>
    long TicketOf(IPEndPoint at) => at is LiteNetPeer { Tag: Member member } ? member.Ticket : BitConverter.ToInt64(HMACSHA256.HashData(secret, (byte[])[.. at.Address.GetAddressBytes(), .. BitConverter.GetBytes(at.Port)]));

    /// <summary>Whoever is in a room is heard with the own ticket alone. All others may ask for rooms without one.</summary>
    bool Hears(IPEndPoint from, long? ticket, int bytes) => from is LiteNetPeer { Tag: Member member }
        ? ticket == member.Ticket && member.Said.Covers(bytes)
        : strangers.Covers(from.Address) && (ticket is null || ticket == TicketOf(from));

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader said, UnconnectedMessageType type) => Do(() =>
    {
        var ticket = TicketOf(from);
        if (Question.Read(said) is not { } question || question.Ticket != ticket && !firstQuestions.Covers(1))
            return;
        usedAt = Uptime.Now;
        var racing = rooms.Where(room => room.HasBegun).Sum(room => room.Members.Count);
        network.SendUnconnectedMessage(new Answer(question.Number, ticket, number, racing, [.. Listing(question.Sought)]).Write(), from);
    });

    /// <summary>An answer takes as many as fit in: first those that are sought, then the newest one of each address, then the next ones.</summary>
    IEnumerable<Listed> Listing(string sought) => rooms.Where(room => room.IsOpen).Reverse().GroupBy(room => room.Home).SelectMany(home => home.Index())
        .OrderByDescending(room => room.Item.Name.Contains(sought, StringComparison.OrdinalIgnoreCase)).ThenBy(room => room.Index)
        .Select(room => new Listed(room.Item.Name, room.Item.Members.Count));

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request) => Do(() =>
    {
        var from = request.RemoteEndPoint;
        if (!newcomers.Covers(from.Address) || Message.Read(request.Data) is not { What: What.Opened or What.Entered } wish)
        {
            // Without a word, so that the player's game goes on knocking.
            request.RejectForce();
            return;
        }
        // Where that race has begun, friends can meet again under the same name.
        var (isNew, room) = (wish.What == What.Opened, rooms.FindLast(room => room.Name.Equals(wish.Text, StringComparison.OrdinalIgnoreCase)));
        var whyNot = wish.Text == "" ? "A room needs a name."
            : rooms.Sum(room => room.Members.Count(member => member.Peer.Address.Equals(from.Address))) >= mostOfAddress ? "Too many players from your network are here already."
            : isNew ? room is { HasBegun: false } ? Protocol.NameTaken : null
            : room is null ? "There is no room with this name."
            : room.WhyNot(new(from.Address, wish.Name));
        if (whyNot is not null)
        {
            request.RejectForce(new Message(What.Left) { Text = whyNot }.Write());
            return;
        }
        if (isNew)
            rooms.Add(room = new(wish.Text));
        room!.Enter(request.Accept(), wish, TicketOf(from));
    });

    /// <summary>What gets lost is sent again soon, so that no call comes a second late.</summary>
    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer peer) => (peer.ResendFixedDelay, peer.ResendRttMultiplier) = (10, 0.5f);

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer peer, NetPacketReader said, DeliveryMethod method) => Do(() =>
    {
        // Whoever was cut off may have said much more before.
        if (peer is not { ConnectionState: ConnectionState.Connected, Tag: Member member })
            return;
        if (member.MaySay(said.AvailableBytes) && Message.Read(said) is { } asked)
            member.Hear(asked);
        else
            network.DisconnectPeerForce(peer);
    });

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info) => Do(() =>
    {
        if (peer.Tag is not Member { Room: var room } member)
            return;
        peer.Tag = null;
        room.Leave(member);
        if (room.Members.Count == 0)
            rooms.Remove(room);
    });
}
