using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>A player whose game is connected, as the service knows one.</summary>
sealed class Member(LiteNetPeer peer, long seal, long game, Origin origin)
{
    /// <summary>In short messages. A game sends far less, and four who use all of it don't fill up the way to a fifth.</summary>
    readonly Allowance words = new(160, 25);

    /// <summary>The same outside of rooms, where nobody else hears it: whoever is refused may press again and again.</summary>
    readonly Allowance wordsOutside = new(400, 25);

    /// <summary>In bytes that go to the player in any case, a little more than a race needs.</summary>
    readonly Allowance line = new(2_000, 3_000);

    /// <summary>In bytes that go to the player once more, or are no message. Whoever acknowledges little would be sent forty times what was said.</summary>
    readonly Allowance again = new(10_000, 1_000);

    /// <summary>The same outside of rooms, where there is little to hear.</summary>
    readonly Allowance outsideAgain = new(3_000, 250);

    /// <summary>In bytes of a packet, beside each message in it.</summary>
    const int Wrapping = 8;

    /// <summary>In bytes that haven't gone out yet.</summary>
    int said;

    /// <summary>In packets, also those that are no message. Each takes time from the other races.</summary>
    readonly Allowance packets = new(500, 200);

    /// <summary>Seconds without a receipt, longer than a line may be gone: whoever gives none wants to be sent it all again and again.</summary>
    const double Deaf = 9;

    /// <summary>Seconds without a word. Games ask for the time every other second; one that hangs would keep its room waiting.</summary>
    const double Mute = 20;

    /// <summary>
    /// Asks the network library to tell what has arrived. It keeps that for the next messages to anybody: were it the player, whoever has
    /// ever been here would stay in the memory, with all that was still to be sent.
    /// </summary>
    static readonly object receipt = new();

    int waiting;
    double heardAt;
    double saidAt = Uptime.Now;

    /// <summary>Messages that the player hasn't acknowledged.</summary>
    public int Waiting => waiting;

    int waitedBefore;

    /// <summary>Called once a second: those that waited then too. Others may still be on their way to a friend, however much strangers say at once.</summary>
    public int CountLate()
    {
        var late = Math.Min(waiting, waitedBefore);
        waitedBefore = waiting;
        return late;
    }

    /// <summary>The network library may go on without the game.</summary>
    public bool IsAbsent => waiting > 0 && Uptime.Now - heardAt > Deaf || Uptime.Now - saidAt > Mute;

    /// <summary>Games say something every second. This one has crashed, or its line is gone.</summary>
    public bool IsSilent => peer.TimeSinceLastPacket > 2000;

    public double CameAt { get; } = Uptime.Now;

    /// <summary>How often the player has come into a room.</summary>
    public int Visits { get; set; }

    public LiteNetPeer Peer => peer;

    /// <summary>The number that the player's packets end with, and those to the player.</summary>
    public long Seal => seal;

    /// <summary>The number that the player's game comes in with, every time. Nobody else knows it.</summary>
    public long Game => game;

    public string Name { get; set; } = "";

    public Origin Origin => origin;

    /// <summary>Friends who come from elsewhere to a service at home share a device's places there, but not what a stranger has done.</summary>
    public string Home { get; } = origin.Name == Neighbours.Far ? $"{peer.Address}" : origin.Name;

    public Table Properties { get; } = [];

    /// <summary>Of the room that the player is about to open.</summary>
    public Table Plans { get; set; } = [];

    /// <summary>None in the lobby.</summary>
    public Room? Room { get; set; }

    /// <summary>Counts from 1 in the order in which players came into the room.</summary>
    public int Number { get; set; }

    /// <summary>Where the player was last.</summary>
    public byte[] Spot { get; set; } = [];

    /// <summary>The number of the list of rooms that the player was told last. 0 for who has just left one.</summary>
    public int Told { get; set; }

    public bool IsMaster => Room?.Master == this;

    /// <summary>Whoever only leads while the owner of the room is out sends nobody away.</summary>
    public bool IsHost => IsMaster && Room!.Claim.Owner == Game;

    /// <summary>In places. A game tells 20 a second, and each takes as much time as there are others in the race.</summary>
    readonly Allowance places = new(20, 22);

    /// <summary>Counts a place that the others are to see. False for one that is better lost: the next one comes soon.</summary>
    public bool IsShown() => places.Covers(1);

    /// <summary>Counts a packet from the player. False for one that is better lost.</summary>
    public bool IsHeard() => packets.Covers(1);

    /// <summary>Counts a packet to the player. False for one that is better lost.</summary>
    public bool Takes(int bytes)
    {
        var more = -Interlocked.Add(ref said, -bytes);
        if (more > 0)
        {
            Interlocked.Add(ref said, more);
            var (own, shared) = Room is null ? (outsideAgain, origin.OutsideLine) : (again, origin.Line);
            // What is lost is sent again soon, so that no call comes a second late. On a full line that would only fill it more.
            peer.ResendFixedDelay = own.IsStrained ? 150 : 10;
            if (!own.Covers(more) && !shared.Covers(more))
                return false;
        }
        return line.Covers(bytes) || origin.Own.Covers(bytes) || origin.Spare.Covers(bytes);
    }

    public void Send(NetDataWriter message)
    {
        if (Interlocked.Increment(ref waiting) == 1)
            heardAt = Uptime.Now;
        Interlocked.Add(ref said, message.Length + Wrapping);
        peer.SendWithDeliveryEvent(message, DeliveryMethod.ReliableOrdered, receipt);
    }

    /// <summary>May get lost, and goes along with whatever else is about to be sent.</summary>
    public void SendSoon(NetDataWriter message)
    {
        // Hardly more than it takes: there are so many that in an hour much could be sent again as if it were new.
        Interlocked.Add(ref said, message.Length + 1);
        peer.Send(message, DeliveryMethod.Unreliable);
    }

    /// <summary>One of the messages has arrived.</summary>
    public void Acknowledge()
    {
        Interlocked.Decrement(ref waiting);
        heardAt = Uptime.Now;
    }

    /// <summary>Counts a message. True where no game sends as much.</summary>
    public bool Floods(What asked, int bytes)
    {
        saidAt = Uptime.Now;
        return !Words.Covers(asked switch
        {
            What.Spot => 0.5,
            What.Opened => 20,
            What.Entered => 10,
            // All the host's settings at once. No other player is heard with these. A crowd outside would take the time of those who race.
            What.RoomProperties => Math.Max(Room is null ? 5 : 1, bytes / 100.0),
            _ => Math.Max(1, bytes / 50.0),
        });
    }

    /// <summary>Each property takes its time, however short it is. A few come with any message. A player's own are only three, and each is sorted in for itself.</summary>
    public bool Floods(Message told) => !Words.Covers(told.Given.Count / (told.What == What.PlayerProperties ? 2 : 8));

    Allowance Words => Room is null ? wordsOutside : words;
}
