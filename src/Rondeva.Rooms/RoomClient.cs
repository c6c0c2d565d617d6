using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>How far the way into a room is.</summary>
public enum Stage
{
    Offline,
    Connecting,
    Lobby,
    Room,
}

/// <summary>A player of the room, as all see one.</summary>
public sealed record Player(int Number, string Name)
{
    public Table Properties { get; } = [];
}

/// <summary>A room that can be joined.</summary>
public readonly record struct Listed(string Name, int Players);

/// <summary>Something that has happened. What isn't told is 0, empty or none.</summary>
public sealed record News(What What)
{
    public int Player { get; init; }

    /// <summary>Number of the object that was made, removed or called. 0 is the room itself.</summary>
    public int Object { get; init; }

    /// <summary>A reason, or the name of a template, call or scene.</summary>
    public string Text { get; init; } = "";

    public Table Given { get; init; } = [];
}

public enum What
{
    /// <summary>The connection has come about: rooms can be made and joined.</summary>
    Lobby,
    RoomsListed,
    Refused,
    Entered,

    /// <summary>The own player is out of the room, with the reason where it wasn't the player's wish.</summary>
    Left,

    /// <summary>The connection is lost, or never came about.</summary>
    Lost,
    PlayerCame,
    PlayerLeft,
    RoomProperties,
    PlayerProperties,
    Flags,
    Made,
    Removed,
    Called,
    Load,
}

/// <summary>
/// A player's side of the service. Everything is told in <see cref="Poll"/>, in the one order that the service gives it.
/// What it knows of the room has changed by then, and not before.
/// </summary>
public sealed class RoomClient : ILiteNetEventListener, IDisposable
{
    static readonly Stopwatch running = Stopwatch.StartNew();

    readonly LiteNetManager network;
    readonly NetDataWriter writer = new();
    readonly Queue<byte[]> held = new();
    readonly SortedDictionary<int, Player> players = [];
    readonly Finder finder;
    LiteNetPeer? peer;

    /// <summary>A service on the way to which the player is. Until it lets us in, the one before stays.</summary>
    LiteNetPeer? next;
    string name = "";
    double askedTime = double.NegativeInfinity;
    double bestTrip = double.PositiveInfinity;
    double ahead;
    double shownTime;

    /// <summary>For the way into a room: the answer comes from the service that was asked.</summary>
    bool isWaiting;

    public RoomClient(string address, Action<int> startService)
    {
        NetDebug.Logger = new RoomServer.Silence();
        network = new(this) { UnconnectedMessagesEnabled = true, AutoRecycle = true, DisconnectTimeout = 8000, MaxFragmentsCount = 64, ReconnectDelay = 250, MaxConnectAttempts = 12 };
        network.Start();
        finder = new(network, address, startService);
        Stage = Stage.Connecting;
    }

    /// <summary>Told of everything, one after the other. One that throws doesn't keep the rest from being told.</summary>
    public event Action<News>? Heard;

    /// <summary>Where something is now, at most a moment old. These may come late, or never.</summary>
    public event Action<int, byte[]>? Placed;

    /// <summary>Told of whatever a handler has thrown.</summary>
    public Action<Exception>? Failed { get; init; }

    public Stage Stage { get; private set; }

    public IReadOnlyList<Listed> Rooms { get; private set; } = [];

    public string RoomName { get; private set; } = "";

    public Table Properties { get; private set; } = [];

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<Player> Players => players.Values;

    public int Own { get; private set; }

    public bool IsMaster => Stage == Stage.Room && players.Keys.First() == Own;

    /// <summary>While a scene is loaded the room's messages wait.</summary>
    public bool IsHeld { get; private set; }

    static double Now => running.Elapsed.TotalSeconds;

    /// <summary>Seconds on the clock that all players share. Never goes backwards.</summary>
    public double Time => shownTime = Math.Max(shownTime, Now + ahead);

    public Player? Find(int player) => players.GetValueOrDefault(player);

    /// <summary>Hears what has come since the last call. Called once a frame.</summary>
    public void Poll()
    {
        network.PollEvents();
        if (Stage is Stage.Connecting or Stage.Lobby && !isWaiting && finder.Look() is { } found && network.Connect(found, Protocol.Key) is var way && way != peer)
            next = way;
        if (Stage == Stage.Connecting && finder.HasGivenUp)
            Lose("No game could be reached. Is this device in a network?");
        if (peer is not null && Now - askedTime > (bestTrip < 1 ? 2 : 0.2))
        {
            askedTime = Now;
            Begin(Ask.Time).Put(Now);
            Send(DeliveryMethod.Unreliable);
        }
    }

    void Lose(string reason)
    {
        (Stage, isWaiting) = (Stage.Offline, false);
        peer = null;
        Report(new(What.Lost) { Text = reason });
    }

    void Report(News news)
    {
        foreach (var handler in Heard?.GetInvocationList() ?? [])
        {
            try
            {
                ((Action<News>)handler)(news);
            }
            catch (Exception fault)
            {
                Failed?.Invoke(fault);
            }
        }
    }

    NetDataWriter Begin(Ask what)
    {
        writer.Reset();
        writer.Put((byte)what);
        return writer;
    }

    void Send(DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        peer?.Send(writer, method);
        // Otherwise it waits for up to 15 ms.
        network.TriggerUpdate();
    }

    public void Rename(string nickname)
    {
        name = nickname;
        Begin(Ask.Name).Put(name, Protocol.LongestName);
        Send();
    }

    public void Create(string room, Table properties)
    {
        Begin(Ask.Create).Put(room, Protocol.LongestName);
        properties.Write(writer);
        Send();
        isWaiting = true;
    }

    public void Join(string room)
    {
        Begin(Ask.Join).Put(room, Protocol.LongestName);
        Send();
        isWaiting = true;
    }

    public void Leave()
    {
        Begin(Ask.Leave);
        Send();
    }

    /// <summary>The master's part, as are flags, scenes and sending others out.</summary>
    public void SetRoom(Table changes)
    {
        Begin(Ask.RoomProperties);
        changes.Write(writer);
        Send();
    }

    public void SetOwn(Table changes)
    {
        Begin(Ask.PlayerProperties);
        changes.Write(writer);
        Send();
    }

    public void SetFlags(bool isOpen, bool isVisible)
    {
        Begin(Ask.Flags).Put(isOpen);
        writer.Put(isVisible);
        Send();
    }

    public void Load(string scene)
    {
        Begin(Ask.Load).Put(scene);
        Send();
    }

    public void SendOut(int player)
    {
        Begin(Ask.Send).Put(player);
        Send();
    }

    /// <summary>Makes an object that all see: the player's own, or one of the room.</summary>
    public void Make(string template, bool isOwn, Table given)
    {
        Begin(Ask.Make).Put(template);
        writer.Put(isOwn);
        given.Write(writer);
        Send();
    }

    public void Remove(int number)
    {
        Begin(Ask.Remove).Put(number);
        Send();
    }

    /// <summary>Calls something by its name on every player's copy of an object, the own one too.</summary>
    public void Call(int number, string what, Table? arguments = null)
    {
        Begin(Ask.Call).Put(number);
        writer.Put(what);
        (arguments ?? []).Write(writer);
        Send();
    }

    /// <summary>Tells the others where an own object is now.</summary>
    public void Place(int number, ReadOnlySpan<byte> place)
    {
        Begin(Ask.Place).Put(number);
        writer.Put(place);
        Send(DeliveryMethod.Unreliable);
    }

    /// <summary>The scene that was asked for has started: what has come meanwhile is told now.</summary>
    public void GoOn()
    {
        IsHeld = false;
        while (!IsHeld && held.TryDequeue(out var message))
            Hear(new(message));
    }

    public void Dispose() => network.Stop(true);

    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer connected) => (connected.ResendFixedDelay, connected.ResendRttMultiplier) = (10, 0.5f);

    /// <summary>
    /// The service speaks first. Were both sides to begin at once, two threads of the network library would open the same
    /// channel, and one in a hundred players would never hear a word.
    /// </summary>
    void Arrive()
    {
        if (isWaiting || Stage == Stage.Room)
        {
            // The player has gone into a room meanwhile.
            network.DisconnectPeer(next);
            return;
        }
        if (peer is not null)
            network.DisconnectPeer(peer);
        (peer, next, bestTrip) = (next, null, double.PositiveInfinity);
        Rename(name);
        var isNew = Stage == Stage.Connecting;
        Stage = Stage.Lobby;
        if (isNew)
            Report(new(What.Lobby));
    }

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer gone, DisconnectInfo info)
    {
        if (gone == peer)
        {
            held.Clear();
            IsHeld = false;
            Lose("The connection was lost.");
        }
        else if (gone == next)
        {
            next = null;
            finder.Again();
        }
    }

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer from, NetPacketReader reader, DeliveryMethod method)
    {
        if (from == next)
            Arrive();
        if (from != peer)
            return;
        // A slow player would otherwise lose marbles and the countdown.
        if (IsHeld && reader.PeekByte() >= (byte)Tell.PlayerCame)
            held.Enqueue(reader.GetRemainingBytes());
        else
            Hear(reader);
    }

    /// <summary>What can't be understood is left out; the next message may be fine.</summary>
    void Hear(NetDataReader said)
    {
        try
        {
            Understand(said);
        }
        catch (Exception fault)
        {
            Failed?.Invoke(fault);
        }
    }

    void Understand(NetDataReader said)
    {
        var what = (Tell)said.GetByte();
        switch (what)
        {
            case Tell.Time:
                var (sent, time) = (said.GetDouble(), said.GetDouble());
                var trip = Now - sent;
                // Another service has another clock, which may be far behind.
                if (double.IsInfinity(bestTrip))
                    shownTime = double.NegativeInfinity;
                if (trip <= bestTrip * 1.2)
                    (bestTrip, ahead) = (Math.Min(trip, bestTrip), time + trip / 2 - Now);
                break;
            case Tell.Place:
                var placed = said.GetInt();
                if (!IsHeld)
                    Placed?.Invoke(placed, said.GetRemainingBytes());
                break;
            case Tell.Rooms:
                Rooms = [.. Enumerable.Range(0, said.GetByte()).Select(_ => new Listed(said.GetString(), said.GetByte()))];
                Report(new(What.RoomsListed));
                break;
            case Tell.Refused:
                isWaiting = false;
                Report(new(What.Refused) { Text = said.GetString() });
                break;
            case Tell.Entered:
                Enter(said);
                break;
            case Tell.Left:
                Stage = Stage.Lobby;
                held.Clear();
                IsHeld = false;
                Report(new(What.Left) { Text = said.GetString() });
                break;
            default:
                if (Stage == Stage.Room)
                    HearRoom(what, said);
                break;
        }
    }

    void Enter(NetDataReader said)
    {
        (RoomName, Own) = (said.GetString(), said.GetInt());
        said.SkipBytes(2);
        Properties = Table.Read(said);
        players.Clear();
        for (int count = said.GetByte(); count > 0; count--)
        {
            var player = new Player(said.GetInt(), said.GetString());
            player.Properties.Merge(Table.Read(said));
            players[player.Number] = player;
        }
        (Stage, isWaiting) = (Stage.Room, false);
        Report(new(What.Entered));
    }

    void HearRoom(Tell what, NetDataReader said)
    {
        switch (what)
        {
            case Tell.PlayerCame:
                var came = new Player(said.GetInt(), said.GetString());
                players[came.Number] = came;
                Report(new(What.PlayerCame) { Player = came.Number });
                break;
            case Tell.PlayerLeft:
                var left = said.GetInt();
                players.Remove(left);
                Report(new(What.PlayerLeft) { Player = left });
                break;
            case Tell.RoomProperties:
                var changes = Table.Read(said);
                Properties.Merge(changes);
                Report(new(What.RoomProperties) { Given = changes });
                break;
            case Tell.PlayerProperties:
                var (number, given) = (said.GetInt(), Table.Read(said));
                Find(number)?.Properties.Merge(given);
                Report(new(What.PlayerProperties) { Player = number, Given = given });
                break;
            case Tell.Flags:
                Report(new(What.Flags));
                break;
            case Tell.Made:
                Report(new(What.Made) { Object = said.GetInt(), Text = said.GetString(), Player = said.GetInt(), Given = Table.Read(said) });
                break;
            case Tell.Removed:
                Report(new(What.Removed) { Object = said.GetInt() });
                break;
            case Tell.Called:
                Report(new(What.Called) { Object = said.GetInt(), Text = said.GetString(), Given = Table.Read(said) });
                break;
            case Tell.Load:
                IsHeld = true;
                Report(new(What.Load) { Text = said.GetString() });
                break;
        }
    }

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type) => finder.Hear(from, reader);

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request) => request.RejectForce();

    void ILiteNetEventListener.OnNetworkError(IPEndPoint from, SocketError error) { }

    void ILiteNetEventListener.OnNetworkLatencyUpdate(LiteNetPeer of, int latency) { }

    void ILiteNetEventListener.OnMessageDelivered(LiteNetPeer by, object data) { }

    void ILiteNetEventListener.OnPeerAddressChanged(LiteNetPeer of, IPEndPoint before) { }
}
