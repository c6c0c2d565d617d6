using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>A player whose game is connected, as the service knows one.</summary>
sealed class Member(LiteNetPeer peer)
{
    const int MostMessagesASecond = 500;

    long second;
    int messages;

    public LiteNetPeer Peer => peer;

    public string Name { get; set; } = "";

    public Table Properties { get; } = [];

    /// <summary>None in the lobby.</summary>
    public Room? Room { get; set; }

    /// <summary>Counts from 1 in the order in which players came into the room.</summary>
    public int Number { get; set; }

    public bool IsMaster => Room?.Master == this;

    /// <summary>Counts a message. True once there are more than any game sends.</summary>
    public bool Floods(double now)
    {
        if (second != (long)now)
            (second, messages) = ((long)now, 0);
        return ++messages > MostMessagesASecond;
    }
}
