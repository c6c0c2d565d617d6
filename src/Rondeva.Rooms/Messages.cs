using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Rondeva.Tests")]
[assembly: InternalsVisibleTo("Bench")]

namespace Rondeva.Rooms;

/// <summary>What a player's game asks of the service.</summary>
enum Ask : byte
{
    Name,
    Create,
    Join,
    Leave,
    RoomProperties,
    PlayerProperties,
    Make,
    Remove,
    Call,
    Load,
    Send,
    Time,

    /// <summary>Where the player is right now. It may get lost.</summary>
    Spot,
}

/// <summary>What the service tells a player's game, and what the game is told of.</summary>
public enum What : byte
{
    /// <summary>The way to the service is open: rooms can be made and joined.</summary>
    Lobby,

    /// <summary>The connection is lost, or never came about.</summary>
    Lost,
    RoomsListed,
    Refused,
    Entered,

    /// <summary>The own player is out of the room, with the reason where it wasn't the player's wish.</summary>
    Left,

    /// <summary>Told by <see cref="RoomClient.Time"/> alone.</summary>
    Time,

    /// <summary>Told by <see cref="RoomClient.Seen"/> alone.</summary>
    Spot,

    /// <summary>Everything from here on changes a room, and reaches all its players in the same order, with the moment at which it did.</summary>
    PlayerCame,
    PlayerLeft,
    RoomProperties,
    PlayerProperties,
    Made,
    Removed,
    Called,
    Load,
}

/// <summary>What both sides must agree on.</summary>
public static class Protocol
{
    public const int Port = 47310;
    public const int MostPlayers = 5;
    public const int LongestName = 24;

    /// <summary>Of templates, calls, scenes and properties.</summary>
    internal const int LongestWord = 40;

    internal const int LongestText = 200;

    /// <summary>Players can read it and compare. It grows with every message that changes.</summary>
    public const int Version = 5;

    /// <summary>Asks whoever hears it whether it is a service. Whoever speaks another language isn't there.</summary>
    internal const int Question = 0x526f4d30 + Version;

    /// <summary>Not to be taken for a question: two services would answer each other for ever.</summary>
    internal const int Answer = ~Question;

    /// <summary>In bytes. It is as long as its answer.</summary>
    internal const int QuestionLength = 36;

    internal const int LongestSpot = 32;

    /// <summary>Packets of some 1,000 bytes that make up the longest message. Until it is whole, it takes up memory.</summary>
    internal const int MostParts = 5;

    internal const int MostArguments = 8;
}
