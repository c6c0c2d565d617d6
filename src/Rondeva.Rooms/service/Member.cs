using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>A player whose game is connected, as the service knows one.</summary>
sealed class Member(LiteNetPeer peer)
{
    /// <summary>In packets. A game sends far less, and four who use all of it don't fill up the way to a fifth.</summary>
    readonly Allowance words = new(150, 25);

    public LiteNetPeer Peer => peer;

    public string Name { get; set; } = "";

    public IPAddress Address => peer.Address;

    public Table Properties { get; } = [];

    /// <summary>None in the lobby.</summary>
    public Room? Room { get; set; }

    /// <summary>Counts from 1 in the order in which players came into the room.</summary>
    public int Number { get; set; }

    /// <summary>Where the player was last.</summary>
    public byte[] Place { get; set; } = [];

    public bool IsMaster => Room?.Master == this;

    /// <summary>Counts a message. True where no game sends as much.</summary>
    public bool Floods(Ask ask, int bytes, double now) => !words.Covers(ask switch { Ask.Place => 0.25, Ask.Join => 10, _ => 1 + bytes / 1000.0 }, now);
}
