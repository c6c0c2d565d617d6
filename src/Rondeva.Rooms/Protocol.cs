using System.Runtime.CompilerServices;

[assembly: InternalsVisibleTo("Rondeva.Tests")]
[assembly: InternalsVisibleTo("Bench")]

namespace Rondeva.Rooms;

/// <summary>What both sides must agree on.</summary>
public static class Protocol
{
    public const int Port = 47310;
    public const int MostPlayers = 5;
    public const int LongestName = 24;

    /// <summary>Seconds for which a master whom others would like to see replaced stays one.</summary>
    public const double Turn = 2;

    /// <summary>Older rooms are found by their names.</summary>
    internal const int MostListed = 50;

    /// <summary>Of templates, calls and properties.</summary>
    internal const int LongestWord = 40;

    internal const int LongestText = 100;

    /// <summary>Players can read it and compare. It grows with every message that changes.</summary>
    public const int Version = 15;

    /// <summary>Asks whoever hears it whether it is a service. Whoever speaks another language isn't there.</summary>
    internal const int Question = 0x526f4d30 + Version;

    /// <summary>Not to be taken for a question: two services would answer each other for ever.</summary>
    internal const int Answer = ~Question;

    /// <summary>In bytes. It is as long as its answer.</summary>
    internal const int QuestionLength = 24;

    internal const int LongestSpot = 16;

    /// <summary>
    /// In bytes, without the seal. Each goes over any line in one piece: whoever tells a system that the line to a friend is narrow is believed
    /// for ten minutes, and longer ones would be lost.
    /// </summary>
    internal const int LongestPacket = 512;

    /// <summary>In bytes, so that it fits into one packet: parts of what is never finished would fill the memory.</summary>
    internal const int LongestMessage = 490;

    internal const int MostArguments = 8;

    /// <summary>For whoever wants to open a room.</summary>
    internal const string NameTaken = "A room with this name exists already.";

    /// <summary>For whoever wants to come into one.</summary>
    internal const string Full = "This room is full.";
}
