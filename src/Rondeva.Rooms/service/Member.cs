using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>A player whose game is connected, as the service knows one.</summary>
sealed class Member(LiteNetPeer peer, long seal)
{
    /// <summary>In short messages. A game sends far less, and four who use all of it don't fill up the way to a fifth.</summary>
    readonly Allowance words = new(150, 25);

    /// <summary>In bytes, many times what a race needs. Whoever acknowledges nothing would be sent it all a hundred times a second.</summary>
    readonly Allowance line = new(120_000, 30_000);

    /// <summary>In packets, also those that are no message. Each takes time from the other races.</summary>
    readonly Allowance packets = new(500, 500);

    public LiteNetPeer Peer => peer;

    /// <summary>The number that the player's packets end with, and those to the player.</summary>
    public long Seal => seal;

    public string Name { get; set; } = "";

    public IPAddress Address => peer.Address;

    public Table Properties { get; } = [];

    /// <summary>Of the room that the player is about to open.</summary>
    public Table Plans { get; set; } = [];

    /// <summary>None in the lobby.</summary>
    public Room? Room { get; set; }

    /// <summary>Counts from 1 in the order in which players came into the room.</summary>
    public int Number { get; set; }

    /// <summary>Where the player was last.</summary>
    public byte[] Spot { get; set; } = [];

    public bool IsMaster => Room?.Master == this;

    /// <summary>Counts a packet from the player. False for one that is better lost.</summary>
    public bool IsHeard() => packets.Covers(1);

    /// <summary>Counts a packet to the player. False for one that is better lost.</summary>
    public bool Takes(int bytes)
    {
        var takes = line.Covers(bytes);
        // What is lost is sent again soon, so that no call comes a second late. On a full line that would only fill it more.
        peer.ResendFixedDelay = line.IsStrained ? 150 : 10;
        return takes;
    }

    /// <summary>Counts a message. True where no game sends as much.</summary>
    public bool Floods(What asked, int bytes) => !words.Covers(asked switch { What.Spot => 0.25, What.Entered => 10, _ => Math.Max(1, bytes / 100.0) });
}
