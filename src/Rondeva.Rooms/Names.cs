using System.Globalization;
using System.Text;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>What players and rooms may be called.</summary>
static class Names
{
    /// <summary>Empty for what is none. Some letters take up more room once they are tidied.</summary>
    public static string Read(NetDataReader from) => Tidy(from.GetString(Protocol.LongestName)) is { Length: <= Protocol.LongestName } name ? name : "";

    /// <summary>Without line breaks, and without anything that has no width: two names that look alike are the same name.</summary>
    static string Tidy(string name) => string.Concat(name.Normalize().EnumerateRunes().Where(IsSeen)).Trim();

    static bool IsSeen(Rune letter) => Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator
        or UnicodeCategory.ParagraphSeparator or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.OtherNotAssigned);
}
