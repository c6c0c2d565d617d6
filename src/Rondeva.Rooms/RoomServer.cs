using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>Holds the rooms in which players meet. It puts every change of a room into one order, and checks who may ask for what.</summary>
public sealed class RoomServer : ILiteNetEventListener, IDisposable
{
    const int MostMessagesASecond = 500;
    const int MostWaiting = 1000;

    static readonly Stopwatch running = Stopwatch.StartNew();

    readonly Lock gate = new();
    readonly LiteNetManager network;
    readonly NetDataWriter writer = new();

    /// <summary>Rooms that can still be found by their names.</summary>
    readonly Dictionary<string, Room> open = [];
    readonly HashSet<Member> lobby = [];

    /// <summary>Those who never answer. They are cut off later, not while a message goes round.</summary>
    readonly Queue<Member> silent = new();
    readonly int id = Random.Shared.Next();
    bool listChanged;
    double listSent;
    double usedUntil;
    int inRooms;

    public RoomServer()
    {
        NetDebug.Logger = new Silence();
        network = new(this)
        {
            UnconnectedMessagesEnabled = true,
            BroadcastReceiveEnabled = true,
            UnsyncedEvents = true,
            AutoRecycle = true,
            MaxFragmentsCount = 64,
            PacketPoolSize = 100_000,
            UseNativeSockets = true,
            IPv6Enabled = false,
            UpdateTime = 10,
            DisconnectTimeout = 8000,
        };
    }

    static double Now => running.Elapsed.TotalSeconds;

    /// <summary>Seconds for which nobody has been connected.</summary>
    public double Idle
    {
        get
        {
            lock (gate)
                return network.ConnectedPeersCount > 0 ? 0 : Now - usedUntil;
        }
    }

    /// <summary>Serves on a port until the process ends, or until nobody has come for so many seconds.</summary>
    public static bool Run(int port, double patience = double.PositiveInfinity)
    {
        using var server = new RoomServer();
        if (!server.Start(port))
            return false;
        for (; server.Idle < patience; Thread.Sleep(100))
            server.Tend();
        return true;
    }

    /// <summary>False where the port is taken: another service runs there already.</summary>
    public bool Start(int port = Protocol.Port)
    {
        usedUntil = Now;
        return network.Start(port);
    }

    public int Port => network.LocalPort;

    public void Dispose() => network.Stop(true);

    /// <summary>Called some times a second: sends the list of rooms, at most once in each, and cuts off who never answers.</summary>
    public void Tend()
    {
        lock (gate)
        {
            while (silent.TryDequeue(out var member))
                network.DisconnectPeerForce(member.Peer);
            if (!listChanged || Now - listSent < 1)
                return;
            (listChanged, listSent) = (false, Now);
            foreach (var member in lobby)
                SendRooms(member);
        }
    }

    void SendRooms(Member to)
    {
        Begin(Tell.Rooms);
        var listed = open.Values.Where(room => room.IsListed).Take(200).ToList();
        writer.Put((byte)listed.Count);
        foreach (var room in listed)
        {
            writer.Put(room.Name);
            writer.Put((byte)room.Members.Count);
        }
        Send(to);
    }

    NetDataWriter Begin(Tell what)
    {
        writer.Reset();
        writer.Put((byte)what);
        return writer;
    }

    void Send(Member to)
    {
        // Whoever never answers must not fill the memory with what is still to be sent.
        if (to.Peer.GetPacketsCountInReliableQueue(true) > MostWaiting)
            silent.Enqueue(to);
        else
            to.Peer.Send(writer, DeliveryMethod.ReliableOrdered);
    }

    void Send(Room to)
    {
        foreach (var member in to.Members)
            Send(member);
        network.TriggerUpdate();
    }

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request)
    {
        if (request.Data.TryGetString(out var key) && key == Protocol.Key)
            request.Accept();
        else
            request.RejectForce();
    }

    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer peer)
    {
        lock (gate)
        {
            // A lost packet is sent again soon, so that no call comes a second late.
            (peer.ResendFixedDelay, peer.ResendRttMultiplier) = (10, 0.5f);
            var member = new Member(peer);
            peer.Tag = member;
            lobby.Add(member);
            SendRooms(member);
            network.TriggerUpdate();
        }
    }

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info)
    {
        lock (gate)
        {
            usedUntil = Now;
            if (peer.Tag is not Member member)
                return;
            Leave(member);
            lobby.Remove(member);
        }
    }

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        lock (gate)
        {
            if (peer.Tag is not Member member)
                return;
            var second = (long)Now;
            if (member.Second != second)
                (member.Second, member.Messages) = (second, 0);
            try
            {
                if (++member.Messages > MostMessagesASecond || reader.AvailableBytes > Protocol.LongestMessage)
                    throw new FormatException("Too much to hear.");
                Hear(member, reader);
            }
            catch (Exception)
            {
                // Whatever it was that it sent, only its own connection ends.
                peer.Tag = null;
                Leave(member);
                lobby.Remove(member);
                network.DisconnectPeer(peer);
            }
        }
    }

    void Hear(Member from, NetDataReader said)
    {
        var ask = (Ask)said.GetByte();
        if (ask == Ask.Place)
        {
            Forward(from, said);
            return;
        }
        switch (ask)
        {
            case Ask.Name:
                from.Name = said.GetString(Protocol.LongestName);
                return;
            case Ask.Time:
                var sent = said.GetDouble();
                Begin(Tell.Time).Put(sent);
                writer.Put(Now);
                from.Peer.Send(writer, DeliveryMethod.Unreliable);
                return;
            case Ask.Create:
                Create(from, said.GetString(Protocol.LongestName), Table.Read(said));
                return;
            case Ask.Join:
                Join(from, said.GetString(Protocol.LongestName));
                return;
        }
        if (from.Room is not { } room)
            return;
        switch (ask)
        {
            case Ask.Leave:
                Leave(from);
                Begin(Tell.Left).Put("");
                Send(from);
                SendRooms(from);
                network.TriggerUpdate();
                break;
            case Ask.PlayerProperties:
                var own = Table.Read(said);
                from.Properties.Merge(own);
                Begin(Tell.PlayerProperties).Put(from.Number);
                own.Write(writer);
                Send(room);
                break;
            case Ask.Make when room.Objects.Count < Protocol.MostObjects:
                var (template, isOwn) = (said.GetString(Protocol.LongestWord), said.GetBool());
                if (isOwn || room.Master == from)
                    Make(room, template, isOwn ? from.Number : 0, Table.Read(said));
                break;
            case Ask.Remove:
                var gone = said.GetInt();
                if (Owns(from, gone))
                    Remove(room, gone);
                break;
            case Ask.Call:
                Call(from, room, said);
                break;
            case Ask.RoomProperties or Ask.Flags or Ask.Load or Ask.Send when room.Master == from:
                Govern(ask, room, said);
                break;
        }
    }

    /// <summary>What only the master may do.</summary>
    void Govern(Ask ask, Room room, NetDataReader said)
    {
        switch (ask)
        {
            case Ask.RoomProperties:
                var changes = Table.Read(said);
                room.Properties.Merge(changes);
                Begin(Tell.RoomProperties);
                changes.Write(writer);
                Send(room);
                break;
            case Ask.Flags:
                (room.IsOpen, room.IsVisible) = (said.GetBool(), said.GetBool());
                SendFlags(room);
                break;
            case Ask.Load:
                var scene = said.GetString(Protocol.LongestWord);
                // Its race has begun: nobody comes in any more, and others may have its name.
                (room.IsOpen, room.IsVisible) = (false, false);
                open.Remove(room.Name);
                listChanged = true;
                SendFlags(room);
                Begin(Tell.Load).Put(scene);
                Send(room);
                break;
            case Ask.Send:
                var number = said.GetInt();
                if (room.Members.Find(member => member.Number == number) is not { } sent || sent == room.Master)
                    break;
                Leave(sent);
                Begin(Tell.Left).Put("The host has sent you out of the room.");
                Send(sent);
                SendRooms(sent);
                break;
        }
    }

    void SendFlags(Room room)
    {
        listChanged = true;
        Begin(Tell.Flags).Put(room.IsOpen);
        writer.Put(room.IsVisible);
        Send(room);
    }

    void Create(Member by, string name, Table properties)
    {
        if (by.Room is not null)
            return;
        name = name.Trim();
        if (name == "" || open.ContainsKey(name))
            Refuse(by, name == "" ? "A room needs a name." : "A room with this name exists already.");
        else
            Enter(by, open[name] = new Room(name, properties));
    }

    void Join(Member by, string name)
    {
        if (by.Room is not null)
            return;
        if (!open.TryGetValue(name, out var room))
            Refuse(by, "This room is gone.");
        else if (room.Members.Count >= Protocol.MostPlayers)
            Refuse(by, "This room is full.");
        else if (!room.IsOpen)
            Refuse(by, "This room is closed.");
        else
            Enter(by, room);
    }

    void Refuse(Member member, string reason)
    {
        Begin(Tell.Refused).Put(reason);
        Send(member);
        network.TriggerUpdate();
    }

    void Enter(Member member, Room room)
    {
        (member.Room, member.Number) = (room, ++room.LastNumber);
        member.Properties.Clear();
        Begin(Tell.PlayerCame).Put(member.Number);
        writer.Put(member.Name);
        Send(room);
        room.Members.Add(member);
        inRooms++;
        Begin(Tell.Entered).Put(room.Name);
        writer.Put(member.Number);
        writer.Put(room.IsOpen);
        writer.Put(room.IsVisible);
        room.Properties.Write(writer);
        writer.Put((byte)room.Members.Count);
        foreach (var other in room.Members)
        {
            writer.Put(other.Number);
            writer.Put(other.Name);
            other.Properties.Write(writer);
        }
        Send(member);
        network.TriggerUpdate();
        listChanged = true;
    }

    void Leave(Member member)
    {
        if (member.Room is not { } room)
            return;
        member.Room = null;
        room.Members.Remove(member);
        inRooms--;
        listChanged = true;
        if (room.Members.Count == 0)
        {
            if (open.GetValueOrDefault(room.Name) == room)
                open.Remove(room.Name);
            return;
        }
        // The marbles of whoever leaves go along. What belongs to the room stays, with the new master.
        foreach (var (number, _) in room.Objects.Where(one => one.Value == member.Number).ToList())
            Remove(room, number);
        Begin(Tell.PlayerLeft).Put(member.Number);
        Send(room);
    }

    void Make(Room room, string template, int owner, Table given)
    {
        var number = ++room.LastObject;
        room.Objects[number] = owner;
        Begin(Tell.Made).Put(number);
        writer.Put(template);
        writer.Put(owner);
        given.Write(writer);
        Send(room);
    }

    void Remove(Room room, int number)
    {
        room.Objects.Remove(number);
        Begin(Tell.Removed).Put(number);
        Send(room);
    }

    /// <summary>What belongs to the room is in its master's hands, and so is the room itself, object 0.</summary>
    static bool Owns(Member member, int number) =>
        number == 0 ? member.Room!.Master == member
        : member.Room!.Objects.TryGetValue(number, out var owner) && (owner == member.Number || owner == 0 && member.Room.Master == member);

    void Call(Member from, Room room, NetDataReader said)
    {
        var (number, name, arguments) = (said.GetInt(), said.GetString(Protocol.LongestWord), Table.Read(said));
        if (!Owns(from, number) || arguments.Count > Protocol.MostArguments)
            return;
        Begin(Tell.Called).Put(number);
        writer.Put(name);
        arguments.Write(writer);
        Send(room);
    }

    void Forward(Member from, NetDataReader said)
    {
        var number = said.GetInt();
        if (from.Room is not { } room || said.AvailableBytes > Protocol.LongestPlace || !Owns(from, number))
            return;
        Begin(Tell.Place).Put(number);
        writer.Put(said.GetRemainingBytesSpan());
        foreach (var other in room.Members)
            if (other != from)
                other.Peer.Send(writer, DeliveryMethod.Unreliable);
    }

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type)
    {
        if (!reader.TryGetInt(out var question) || question != Protocol.Question)
            return;
        lock (gate)
        {
            writer.Reset();
            writer.Put(Protocol.Question);
            writer.Put(id);
            writer.Put(inRooms);
            writer.Put(Now);
            network.SendUnconnectedMessage(writer, from);
        }
    }

    void ILiteNetEventListener.OnNetworkError(IPEndPoint from, SocketError error) { }

    void ILiteNetEventListener.OnNetworkLatencyUpdate(LiteNetPeer peer, int latency) { }

    void ILiteNetEventListener.OnMessageDelivered(LiteNetPeer peer, object data) { }

    void ILiteNetEventListener.OnPeerAddressChanged(LiteNetPeer peer, IPEndPoint before) { }

    /// <summary>Strangers send all kinds of things; each would be a line in the log.</summary>
    internal sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string text, params object[] arguments) { }
    }

    sealed class Member(LiteNetPeer peer)
    {
        public LiteNetPeer Peer => peer;
        public string Name = "";
        public readonly Table Properties = [];
        public Room? Room;

        /// <summary>Counts from 1 in the order in which players came into the room.</summary>
        public int Number;

        public long Second;
        public int Messages;
    }

    sealed class Room(string name, Table properties)
    {
        public string Name => name;
        public Table Properties => properties;

        /// <summary>In the order in which they came, so the first one is the master.</summary>
        public readonly List<Member> Members = [];

        /// <summary>The numbers of their owners; 0 belongs to the room.</summary>
        public readonly Dictionary<int, int> Objects = [];
        public int LastNumber, LastObject;
        public bool IsOpen = true, IsVisible = true;

        public Member Master => Members[0];
        public bool IsListed => IsOpen && IsVisible && Members.Count is > 0 and < Protocol.MostPlayers;
    }
}
