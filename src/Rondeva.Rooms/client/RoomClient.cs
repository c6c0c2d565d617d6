using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>How far the way into a room is.</summary>
public enum Stage
{
    /// <summary>The player sees which rooms there are.</summary>
    Lobby,
    Entering,
    Room,
}

/// <summary>
/// A player among others: sees which rooms there are, comes into one, and hears what happens there. Everything is told in <see cref="Poll"/>, in the one
/// order that the service gives it. What it knows of the room has changed by then, and not before.
/// </summary>
public sealed class RoomClient : IDisposable
{
    /// <summary>Seconds after which nobody lets the player in any more. A service that runs on this device has answered much sooner.</summary>
    const double Patience = 10, PatienceHere = 2;

    readonly Way way;
    readonly Finder finder;
    readonly Func<int, bool> startService;
    readonly Allowance faults = new(20, 0.1);

    /// <summary>What hasn't been told yet: a scene may still be loading.</summary>
    readonly Queue<Message> news = new();

    /// <summary>The room that the player wants to come into, with its rules where it is a new one. That is held where the player's own rooms are.</summary>
    (IPEndPoint? At, Message Wish, Table Rules, double Until) plan;
    double asked;
    SharedClock clock = new();

    /// <summary>The last one, also after the player has left it.</summary>
    KnownRoom room = new();

    /// <summary>What the player has told since the present master leads. It may still be on its way, and isn't told twice.</summary>
    Table toldRoom = [], toldOwn = [];

    /// <param name="address">Where the rooms are. Left empty, they are found in the home network.</param>
    /// <param name="startService">Called with a port where the player opens a room on this device, and no service answers. False where something else runs there.</param>
    public RoomClient(string address, Func<int, bool> startService)
    {
        (Address, this.startService) = (address, startService);
        way = new() { Heard = Receive, Answered = (from, answer) => finder!.Hear(from, answer) };
        finder = new(address, way);
    }

    /// <summary>Told of everything, one after the other. One that throws doesn't keep the rest from being told.</summary>
    public event Action<Message>? Heard;

    /// <summary>Where another player is now, at most a moment old. These may come late, or never.</summary>
    public event Action<int, byte[]>? Seen;

    /// <summary>Told of whatever a handler has thrown: not of all of it, as who writes it down would fill the disk.</summary>
    public Action<Exception>? Failed { get; init; }

    public Stage Stage { get; private set; }

    /// <summary>Where it looks for rooms; empty for the home network.</summary>
    public string Address { get; }

    /// <summary>The player's, as others see it. It is told with the next wish to come into a room.</summary>
    public string Name { get; set; } = "";

    /// <summary>The newest first. They change while the player is in the lobby.</summary>
    public IReadOnlyList<Listed> Rooms { get; private set; } = [];

    /// <summary>A part of the name of a room that the player looks for: a service may have more than it can tell at once.</summary>
    public string Sought { set => finder.Sought = value; }

    /// <summary>Why no rooms are seen, for the player to read.</summary>
    public string? Trouble => finder.Trouble;

    /// <summary>This device is in no network, where the player looks for rooms at home.</summary>
    public bool IsAlone => finder.IsAlone;

    /// <summary>How many players are in rooms that take nobody in any more.</summary>
    public int Racing => finder.Racing;

    /// <summary>Seconds on the clock that all players share. Never goes backwards. Whoever has come in as the race began may not have read it yet.</summary>
    public double Time => Math.Max(clock.Time, Begun ?? 0);

    /// <summary>Nothing has been heard from the room for a while.</summary>
    public bool IsCutOff => Stage == Stage.Room && way.IsSilent;

    public string RoomName { get; private set; } = "";

    public Table Properties => room.Properties;

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<Friend> Players => room.Players;

    /// <summary>When all went into the race, on the shared clock. None before.</summary>
    public double? Begun => room.Begun;

    /// <summary>The own player's number.</summary>
    public int Own { get; private set; }

    public bool IsMaster => Stage == Stage.Room && room.Master == Own;

    /// <summary>The player has opened the room that is led, and not only taken it over.</summary>
    public bool IsHost => IsMaster && room.IsHostThere;

    public Friend? Master => Find(room.Master);

    /// <summary>While a scene is loaded the room's messages wait.</summary>
    public bool IsLoading { get; private set; }

    public Friend? Find(int player) => room.Find(player);

    /// <summary>Hears what has come since the last call. Called once a frame.</summary>
    public void Poll()
    {
        Try(way.Poll);
        while (way.IsThere && !IsLoading && news.TryDequeue(out var next))
            Apply(next);
        // Whoever heard of it may have closed the way.
        if (!way.IsThere)
            return;
        if (Stage == Stage.Room)
        {
            if (clock.MustAsk)
                Send(clock.Ask(), DeliveryMethod.Unreliable);
            return;
        }
        finder.Look();
        Rooms = finder.Rooms;
        if (Stage == Stage.Entering)
            Knock();
    }

    public void Dispose() => way.Dispose();

    /// <param name="own">The player's properties, which friends know from the first moment on.</param>
    public void Create(string name, Table own, Table rules)
    {
        Enter(null, new(What.Opened) { Text = name.Trim(), Name = Name, Given = own }, rules);
        if (Trouble is { } trouble)
            End(trouble);
        // Friends at home would come half into the one, and half into the other.
        else if (Rooms.Any(room => room.Name.Equals(name.Trim(), StringComparison.OrdinalIgnoreCase)))
            End(Protocol.NameTaken);
        else if (finder.Own is { } here && IPAddress.IsLoopback(here.Address) && finder.AnswerOf(here) is null && !startService(here.Port))
            plan.Until = Uptime.Now + PatienceHere;
    }

    public void Join(Listed room, Table own) => Enter(room.At, new(What.Entered) { Text = room.Name, Name = Name, Given = own }, []);

    void Enter(IPEndPoint? at, Message wish, Table rules) => (Stage, plan) = (Stage.Entering, (at, wish, rules, Uptime.Now + Patience));

    /// <summary>With what the service has answered last. One that was only just started must be asked first.</summary>
    void Knock()
    {
        if (Uptime.Now > plan.Until)
            End(finder.Trouble ?? (plan.At is null ? "Nobody opens the room.\nDoes another version still run there?" : "Nobody answers from this room any more."));
        else if (!way.IsConnected && (plan.At ?? finder.Own) is { } at)
            if (finder.AnswerOf(at) is { } answer)
            {
                (room, clock, Own) = (new(), new(), 0);
                way.Connect(at, answer.Ticket, plan.Wish);
            }
            else if (Uptime.Now - asked > 0.1)
            {
                asked = Uptime.Now;
                finder.Ask(at);
            }
    }

    public void Leave() => End("");

    /// <summary>Back in the lobby, or still there.</summary>
    void End(string why)
    {
        var last = new Message(Stage == Stage.Entering ? What.Refused : What.Left) { Text = why };
        way.Disconnect();
        (Stage, IsLoading) = (Stage.Lobby, false);
        news.Clear();
        Announce(last);
    }

    /// <summary>The master's part, as are the race and sending others out. False where all of it was told before.</summary>
    public bool SetRoom(Table values) => Send(What.RoomProperties, values, toldRoom);

    public bool SetOwn(Table values) => Send(What.PlayerProperties, values, toldOwn);

    bool Send(What what, Table values, Table told)
    {
        var changes = values.Beyond(told);
        told.Merge(changes);
        if (changes.Count > 0)
            Send(new(what) { Given = changes });
        return changes.Count > 0;
    }

    public void Load() => Send(new(What.Load));

    public void SendOut(int player) => Send(new(What.PlayerLeft) { Player = player });

    /// <summary>Tells all, the player too, that something has happened in the race here. The service cuts off whoever says more than 40 things a second.</summary>
    public void Call(string what) => Send(new(What.Called) { Text = what });

    /// <summary>Tells the others where the player is now. It may get lost.</summary>
    public void Tell(byte[] spot) => Send(new(What.Spot) { Spot = spot }, DeliveryMethod.Unreliable);

    /// <summary>
    /// Only in a room, so that the service speaks first: were both sides to begin at once, two threads of the network library would open the same
    /// channel, and one in a hundred players would never hear a word.
    /// </summary>
    void Send(Message message, DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        if (Stage == Stage.Room)
            way.Send(message, method);
    }

    /// <summary>The scene that was asked for has started: what has come meanwhile is told next.</summary>
    public void GoOn() => IsLoading = false;

    /// <summary>Times and places are worth nothing later. All else waits for its turn.</summary>
    void Receive(Message next)
    {
        if (next.What == What.Time)
            clock.Hear(next);
        else if (next.What != What.Spot)
            news.Enqueue(next);
        else if (Stage == Stage.Room && !IsLoading)
            Try(() => Seen?.Invoke(next.Player, next.Spot));
    }

    void Apply(Message next)
    {
        switch (next.What)
        {
            case What.Left:
                End(next.Text);
                return;
            case What.Entered when Stage == Stage.Entering && room.Find(next.Player) is not null:
                (Stage, RoomName, Own) = (Stage.Room, next.Text, next.Player);
                if (plan.Wish.What == What.Opened)
                {
                    SetRoom(plan.Rules);
                    room.Properties.Merge(plan.Rules);
                }
                break;
            // No service says any of that.
            case What.Entered or What.Opened:
            case What.Load when Begun is not null:
            case What.PlayerLeft when next.Player == Own:
                return;
            // Also told on the way into a room, which knows nothing of the player's yet.
            case What.Leads:
                (toldRoom, toldOwn) = ([], []);
                break;
            case What.Load:
                IsLoading = true;
                break;
        }
        room.Hear(next);
        if (Stage == Stage.Room)
            Announce(next);
    }

    void Announce(Message next)
    {
        foreach (var handler in Heard?.GetInvocationList() ?? [])
            Try(() => ((Action<Message>)handler)(next));
    }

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
}
