using System.Net;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// A player's side of the service. Everything is told in <see cref="Poll"/>, in the one order that the service gives it.
/// What it knows of the room has changed by then, and not before.
/// </summary>
public sealed partial class RoomClient : ILiteNetEventListener, IDisposable
{
    readonly LiteNetManager network;
    readonly NetDataWriter writer = new();
    readonly Finder finder;
    readonly Neighbours neighbours = new();
    public const string Cut = "The connection was lost.";

    /// <summary>Of all who may be a service, and of those who repeat what they alone were asked: anybody can use up what comes from an address.</summary>
    readonly Shares strangers = new(20, 10), answers = new(20, 10);

    readonly Allowance faults = new(20, 0.1);

    /// <summary>Messages of the room that wait for a scene.</summary>
    readonly Queue<Message> later = new();

    /// <summary>To all services that have been found. In a room only the one to its service is left.</summary>
    readonly List<Way> ways = [];

    /// <summary>Where the player is in a room, or wants to be.</summary>
    Way? chosen;
    SharedClock clock = new();

    /// <summary>Knows by which number each service knows this game.</summary>
    readonly Doorman games;

    /// <summary>What packets to a service end with, as the last one found has told. Each way to one keeps its own.</summary>
    long seal;
    string name = "";

    /// <summary>The last one, also after the player has left it.</summary>
    KnownRoom? room;

    /// <param name="key">By a number of the game's own, services know who comes back: it follows from these 16 bytes.</param>
    public RoomClient(string address, Action<int> startService, byte[]? key = null)
    {
        NetDebug.Logger = new Silence();
        games = key is null ? new() : new(key);
        // Anew each time: whoever had the service's address another day, and the player's since, would else know what the player's packets end with.
        var doorman = new Doorman();
        network = new(this, new Seal((service, _) => service is LiteNetPeer { Tag: Way way } ? way.Service.Seal : seal,
            // At home a service has one port; who answers from thousands has none, and uses up nothing.
            (from, isKnown) => isKnown && from is LiteNetPeer { Tag: Way way } ? way.Takes()
                : (address != "" || from.Port == Protocol.Port && (IPAddress.IsLoopback(from.Address) || neighbours.Has(from.Address))) && (isKnown ? answers : strangers).Covers(from),
            (to, _) => neighbours.Reach(to, address != "" || to is LiteNetPeer),
            doorman.NumberOf))
        {
            UnconnectedMessagesEnabled = true,
            AutoRecycle = true,
            IPv6Enabled = false,
            DisconnectTimeout = 8000,
            MaxFragmentsCount = 1,
            MtuOverride = Protocol.LongestPacket,
            ReconnectDelay = 250,
            MaxConnectAttempts = 12,
        };
        network.Start();
        Address = address;
        finder = new(network, neighbours, doorman, address, startService);
        Stage = Stage.Connecting;
    }

    /// <summary>Told of everything, one after the other. One that throws doesn't keep the rest from being told.</summary>
    public event Action<Message>? Heard;

    /// <summary>Where another player is now, at most a moment old. These may come late, or never.</summary>
    public event Action<int, byte[]>? Seen;

    /// <summary>Told of what couldn't be understood, and of whatever a handler has thrown: not of all of it, as who writes it down would fill the disk.</summary>
    public Action<Exception>? Failed { get; init; }

    public Stage Stage { get; private set; }

    /// <summary>Where it looks for the service; empty for the home network.</summary>
    public string Address { get; }

    /// <summary>Seconds on the clock that all players share. Never goes backwards.</summary>
    public double Time => clock.Time;

    /// <summary>Of all services. One that answers on several ways tells its rooms more than once.</summary>
    public IReadOnlyList<Listed> Rooms { get; private set; } = [];

    /// <summary>Nothing has been heard from the room for a while. A line that is gone for a moment comes back.</summary>
    public bool IsCutOff => Stage == Stage.Room && chosen!.Peer.TimeSinceLastPacket > 2500;

    /// <summary>How many players are in rooms that take nobody in any more.</summary>
    public int Racing => Open.Select(way => finder.PlayersAt(way.Service) - way.Rooms.Sum(room => room.Players)).Append(0).Max();

    IEnumerable<Way> Open => ways.Where(way => way.IsOpen);

    public string RoomName => room?.Name ?? "";

    public Table Properties => room?.Properties ?? [];

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<Friend> Players => room?.Players ?? [];

    /// <summary>The own player's number.</summary>
    public int Own => room?.Own ?? 0;

    public bool IsMaster => Stage == Stage.Room && room?.Master == Own;

    /// <summary>Whoever only leads while the host is out sends nobody away.</summary>
    public bool IsHost => IsMaster && room!.IsMastersOwn;

    public Friend? Master => Find(room?.Master ?? 0);

    /// <summary>While a scene is loaded the room's messages wait.</summary>
    public bool IsLoading { get; private set; }

    public Friend? Find(int player) => room?.Find(player);

    /// <summary>Hears what has come since the last call. Called once a frame.</summary>
    public void Poll()
    {
        // What the library itself stumbles over ends no game.
        Try(network.PollEvents);
        while (!IsLoading && later.TryDequeue(out var news))
            Try(() => Hear(news, chosen!));
        if (network.IsRunning && Stage == Stage.Room && Uptime.Now - leavesSince > LeavePatience)
        {
            Hear(new(What.Left), chosen!);
            chosen!.IsBehind = true;
        }
        // Whoever heard of it may have closed the connection.
        if (!network.IsRunning)
            return;
        if (Stage == Stage.Room && racesSince is not null)
            racedAt = Uptime.Now;
        if (Stage == Stage.Room && leavesSince is null && Uptime.Now - racesSince is { } race && race > LongRace)
        {
            Remember(chosen!, before => Math.Min(before, -race));
            // Whoever lets the player in may call the room like that of the friends.
            homes.AddOrUpdate(sought, _ => [chosen!.Service.At], (_, there) => there.Add(chosen!.Service.At));
            TellOfRace();
        }
        if (Stage is Stage.Connecting or Stage.Lobby)
        {
            finder.Look(Stage == Stage.Lobby).ForEach(Knock);
            CreatePlanned();
            AskFirst();
            if (ways.Exists(way => way.Waits > ShortPatience || way.IsFull && Uptime.Now - soughtAt > FullPatience))
                AskOthers(others.Count);
            foreach (var full in ways.Where(way => way.IsFull && way.Waits > 1))
                Ask(full, new(What.Entered) { Text = sought });
            ListRooms();
        }
        foreach (var way in ways)
            if (way.IsDead || Address == "" && (way.Waits > LongPatience || Stage != Stage.Room && way.Clock.AsksInVain))
                network.DisconnectPeerForce(way.Peer);
            else if (way.IsOpen && way.Clock.MustAsk)
                Say(way.Clock.Ask(), way, DeliveryMethod.Unreliable);
        if (Stage == Stage.Connecting && finder.Trouble is { } trouble)
            Lose(trouble);
    }

    public void Dispose() => network.Stop(true);

    public void Rename(string nickname)
    {
        name = nickname;
        foreach (var way in Open)
            Say(new(What.Named) { Text = name }, way);
    }

    /// <summary>The master's part, as are scenes and sending others out.</summary>
    public void SetRoom(Table changes) => changes.Parts().ForEach(part => Say(new(What.RoomProperties) { Given = part }));

    public void SetOwn(Table changes) => changes.Parts().ForEach(part => Say(new(What.PlayerProperties) { Given = part }));

    public void Load() => Say(new(What.Load));

    public void SendOut(int player) => Say(new(What.PlayerLeft) { Player = player });

    /// <summary>Asks for another master: this one keeps all waiting.</summary>
    public void PassOn() => Say(new(What.Leads));

    /// <summary>Makes an object that all see: the player's own, or one of the room.</summary>
    public void Make(string template, bool isOwn, Table given) => Say(new(What.Made) { Text = template, Player = isOwn ? Own : 0, Given = given });

    /// <summary>0 stands for all that belongs to the room.</summary>
    public void Remove(int number) => Say(new(What.Removed) { Object = number });

    /// <summary>Calls something by its name on every player's copy of an object, the own one too.</summary>
    public void Call(int number, string what, Table? arguments = null) => Say(new(What.Called) { Object = number, Text = what, Given = arguments ?? [] });

    /// <summary>Tells the others where the player is now. It may get lost, unless the next call depends on it.</summary>
    public void Tell(byte[] spot, bool isNeeded = false) =>
        Say(new(What.Spot) { Spot = spot }, chosen, isNeeded ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);

    void Say(Message message) => Say(message, chosen);

    void Say(Message message, Way? to, DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        writer.Reset();
        message.Over(new(writer));
        to?.Peer.Send(writer, method);
        // Otherwise it waits for up to 15 ms.
        network.TriggerUpdate();
    }

    /// <summary>The scene that was asked for has started: what has come meanwhile is told next.</summary>
    public void GoOn() => IsLoading = false;

    void ForgetLater()
    {
        later.Clear();
        IsLoading = false;
    }

    void Report(Message news)
    {
        foreach (var handler in Heard?.GetInvocationList() ?? [])
            Try(() => ((Action<Message>)handler)(news));
    }

    /// <summary>What can't be understood is left out; the next message may be fine.</summary>
    void Try(Action hear)
    {
        try
        {
            hear();
        }
        catch (Exception fault)
        {
            if (faults.Covers(1))
                Failed?.Invoke(fault);
        }
    }

    void Lose(string reason)
    {
        (Stage, chosen) = (Stage.Offline, null);
        ways.Clear();
        ForgetLater();
        Report(new(What.Lost) { Text = reason });
    }

    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer connected) => (connected.ResendFixedDelay, connected.ResendRttMultiplier) = (10, 0.5f);

    /// <summary>
    /// The service speaks first. Were both sides to begin at once, two threads of the network library would open the same
    /// channel, and one in a hundred players would never hear a word.
    /// </summary>
    void Arrive(Way way)
    {
        way.IsOpen = true;
        Say(new(What.Named) { Text = name }, way);
        if (Stage != Stage.Connecting)
            return;
        (Stage, cameAt) = (Stage.Lobby, Uptime.Now);
        Report(new(What.Lobby));
    }

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer gone, DisconnectInfo info)
    {
        if (gone.Tag is not Way way || !ways.Remove(way) || !way.IsOpen)
            return;
        others.Remove(way);
        // Whoever only passes on what friends say can fall silent in the middle of any race.
        if (Stage == Stage.Room)
            Remember(way, _ => Uptime.Now);
        var isAlone = !Open.Any();
        if (Stage == Stage.Room || isAlone && Address != "")
            Lose(Address != "" || IsHere(way) ? Cut : "The line to the room is gone. It was on a friend's device.");
        else if (isAlone)
            // At home others may be found, or a service be started here.
            Stage = Stage.Connecting;
        else
            Hear(new(What.Refused) { Text = Cut }, way);
    }

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer from, NetPacketReader reader, DeliveryMethod method)
    {
        if (from.Tag is not Way way || !ways.Contains(way))
            return;
        if (!way.Hears(reader.AvailableBytes))
        {
            network.DisconnectPeerForce(from);
            return;
        }
        Message? news = null;
        Try(() =>
        {
            // The service has added to a call where its caller was.
            news = Message.Read(reader, Protocol.LongestSpot);
            // The own one comes last, as it is only started then.
            if (!way.IsOpen && (IsHere(way) || Open.Count() < Finder.MostServices))
                Arrive(way);
            // A slow player would otherwise lose marbles and the countdown.
            if (way == chosen && (IsLoading || later.Count > 0) && news.What >= What.PlayerCame)
                later.Enqueue(news);
            else
                Hear(news, way);
        });
        // No service talks nonsense, and each word of it takes its time.
        if (news is null && Stage != Stage.Room)
            network.DisconnectPeerForce(from);
        else if (!way.IsOpen)
            network.DisconnectPeer(from);
    }

    void Hear(Message news, Way from)
    {
        switch (news.What)
        {
            case What.Time:
                from.Clock.Hear(news);
                return;
            case What.RoomsListed when Stage == Stage.Lobby:
                from.List(news, Uptime.Now - cameAt < 2);
                break;
            case var what when from.IsBehind:
                from.IsBehind = what != What.Left;
                return;
            case >= What.PlayerCame when Stage != Stage.Room:
                from.Coming?.Hear(news);
                return;
            // What else concerns a room is heard inside it, and everything else outside.
            case var what when what < What.RoomsListed || what >= What.Left != (Stage == Stage.Room):
                return;
            case What.Spot:
                if (!IsLoading)
                    Try(() => Seen?.Invoke(news.Player, news.Spot));
                return;
            // Anybody at home can be a service: nobody is refused, or in a room, who hasn't asked.
            case What.Refused or What.Entered when from.Coming is null:
                return;
            case What.Refused when news.Text == Protocol.Full && MayComeFree(from):
                return;
            case What.Refused:
                from.Coming = null;
                AskOthers(others.Count);
                if (ways.Exists(way => way.Coming is not null))
                    return;
                break;
            case What.Entered:
                from.Coming.Hear(news);
                (room, chosen, clock, Stage, leavesSince, racesSince, from.Coming, mustAsk) = (from.Coming, from, from.Clock, Stage.Room, null, null, null, false);
                // A short visit after each race doesn't make a stranger of a friend.
                Remember(from, before => before <= -LongRace ? before / 2 : Uptime.Now);
                from.Widen();
                // Without a farewell: whoever isn't one and goes on talking would be answered through the whole race.
                foreach (var other in ways.Where(way => way != chosen))
                    network.DisconnectPeerForce(other.Peer);
                ways.RemoveAll(way => way != chosen);
                break;
            case What.Left:
                // No friend's service sends anybody out of a race.
                if (leavesSince is null && racesSince is not null)
                    Remember(from, _ => Uptime.Now);
                (Stage, leavesSince, cameAt) = (Stage.Lobby, null, Uptime.Now);
                ForgetLater();
                finder.Return();
                break;
            default:
                room!.Hear(news);
                IsLoading = news.What == What.Load;
                if (IsLoading)
                    racesSince ??= Uptime.Now;
                break;
        }
        Report(news);
    }

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type)
    {
        if (Stage != Stage.Room)
            finder.Hear(from, reader);
    }

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request) => request.RejectForce();
}
