using System.Net;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>Whoever comes back from there under the same name is taken for the same player.</summary>
readonly record struct Who(IPAddress From, string Name);

/// <summary>A player in a room, as the service knows one.</summary>
sealed class Member(LiteNetPeer peer, string name, long ticket, Room room)
{
    /// <summary>In messages. A game says half as many in a race, and those of some seconds at once where it was held up. Whoever says more would drown the others.</summary>
    readonly Allowance words = new(200, 40);

    /// <summary>In bytes that come from the player, whatever they are. The rest isn't heard: each packet takes time from the other races.</summary>
    public Allowance Said { get; } = new(30_000, 20_000);

    /// <summary>In bytes that go there: more than four others may say. Whoever acknowledges nothing would be sent it all a hundred times a second.</summary>
    public Allowance Told { get; } = new(100_000, 40_000);

    /// <summary>Seconds without a word, or without taking anything in. The network library may go on while the game hangs.</summary>
    const double Patience = 15;

    double saidAt = Uptime.Now, tookAt = Uptime.Now;

    public LiteNetPeer Peer => peer;

    /// <summary>The number that all packets from and to the player end with.</summary>
    public long Ticket => ticket;

    public Room Room => room;

    public Who Who { get; } = new(peer.Address, name);

    /// <summary>Counts from 1 in the order in which players came into the room.</summary>
    public required int Number { get; init; }

    /// <summary>Called once a second.</summary>
    public bool IsAbsent()
    {
        if (peer.GetPacketsCountInReliableQueue(true) == 0)
            tookAt = Uptime.Now;
        return Uptime.Now - Math.Min(saidAt, tookAt) > Patience;
    }

    /// <summary>Counts a message. A long one is several: whoever comes, talks and goes, again and again, would drown a room.</summary>
    public bool MaySay(int bytes) => words.Covers(Math.Max(1, bytes / 25.0));

    public void Hear(Message asked)
    {
        saidAt = Uptime.Now;
        if (asked.What == What.Time)
            SendSoon((asked with { Time = Uptime.Now }).Write());
        else
            room.Hear(this, asked);
    }

    public void Send(NetDataWriter message)
    {
        peer.Send(message, DeliveryMethod.ReliableOrdered);
        // Otherwise it waits for up to 10 ms.
        peer.NetManager.TriggerUpdate();
    }

    /// <summary>May get lost, and goes along with whatever else is about to be sent.</summary>
    public void SendSoon(NetDataWriter message) => peer.Send(message, DeliveryMethod.Unreliable);
}
