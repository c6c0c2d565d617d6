using System.Globalization;
using System.Text;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// How both sides read what comes off the line. Each message is read whole before anything happens, and what neither a game
/// nor a service says throws.
/// </summary>
static class Reading
{
    /// <summary>More seconds than a service runs. Marbles that move by an endless number, or by none, stop the game for good.</summary>
    const double Largest = 1e9;

    /// <summary>Of a player or a room. Empty for what is none: some letters take up more room once they are tidied.</summary>
    public static string Name(this NetDataReader said) => Tidy(said.GetString(Protocol.LongestName)) is { Length: <= Protocol.LongestName } name ? name : "";

    /// <summary>Of a template, a call, a scene or a property. Empty for a longer one, as is a text.</summary>
    public static string Word(this NetDataReader said) => said.GetString(Protocol.LongestWord);

    public static string Text(this NetDataReader said) => said.GetString(Protocol.LongestText);

    public static double Number(this NetDataReader said) => Sane(said.GetDouble());

    public static double Sane(double number) => Math.Abs(number) <= Largest ? number : throw new FormatException("A number is none.");

    /// <summary>What is left of a message.</summary>
    public static byte[] Spot(this NetDataReader said) =>
        said.AvailableBytes <= Protocol.LongestSpot ? said.GetRemainingBytes() : throw new FormatException("A spot is too long.");

    public static T[] Many<T>(this NetDataReader said, int most, Func<T> read) =>
        said.GetByte() is var count && count <= most ? [.. Enumerable.Range(0, count).Select(_ => read())] : throw new FormatException("There are too many.");

    /// <summary>Without line breaks, and without anything that has no width: two names that look alike are the same name.</summary>
    static string Tidy(string name) => string.Concat(name.Normalize().EnumerateRunes().Where(IsSeen)).Trim();

    static bool IsSeen(Rune letter) => Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator
        or UnicodeCategory.ParagraphSeparator or UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.OtherNotAssigned);
}
