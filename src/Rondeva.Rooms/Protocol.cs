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

    /// <summary>
    /// Players can read it and compare. It grows whenever two games would no longer race alike: with every change of messages, rules, tracks, physics, or
    /// of what chance draws for a race.
    /// </summary>
    public const int Version = 17;

    /// <summary>Of calls and properties.</summary>
    internal const int LongestWord = 40;

    internal const int LongestText = 100;

    internal const int LongestSpot = 16;

    /// <summary>In bytes, without the seal. Any line takes it in one piece.</summary>
    internal const int LongestPacket = 500;

    /// <summary>A full table takes so many packets. Whoever never sends the last one of many would fill the memory with the others.</summary>
    internal const ushort MostParts = 7;

    internal const string NameTaken = "A room with this name exists already.\nFind your friends there, or take another.";
}
