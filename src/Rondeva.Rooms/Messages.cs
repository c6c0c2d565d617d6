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
    Flags,
    Make,
    Remove,
    Call,
    Load,
    Send,
    Time,

    /// <summary>Where something is right now. The only one that may get lost.</summary>
    Place,
}

/// <summary>What the service tells a player's game.</summary>
enum Tell : byte
{
    Rooms,
    Refused,
    Entered,
    Left,
    Time,
    Place,

    /// <summary>Everything from here on changes a room, and reaches all its players in the same order.</summary>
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

/// <summary>What both sides must agree on.</summary>
public static class Protocol
{
    public const int Port = 47310;
    public const int MostPlayers = 5;
    public const int LongestName = 24;

    /// <summary>Of templates, calls and scenes.</summary>
    internal const int LongestWord = 40;

    /// <summary>Another one speaks another language.</summary>
    internal const string Key = "rondeva 1";

    /// <summary>Asks whoever hears it whether it is a service.</summary>
    internal const int Question = 0x526f4d3f;

    internal const int LongestPlace = 32;

    /// <summary>In bytes, of what a player may ask.</summary>
    internal const int LongestMessage = 16_000;
    internal const int MostObjects = 64;
    internal const int MostArguments = 8;
}
