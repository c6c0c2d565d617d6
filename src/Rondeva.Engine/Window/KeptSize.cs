using System.Globalization;
using System.Numerics;

namespace Rondeva.Engine;

/// <summary>How large the player has left the window. It is needed before anything else is read, so it has a file of its own.</summary>
static class KeptSize
{
    const string Filled = "filled";

    static string Place => Path.Combine(UserFolders.Data, "window.txt");

    /// <summary>None where there is none yet, or nothing sensible.</summary>
    public static (Vector2 Size, bool IsFilled)? Read()
    {
        try
        {
            var parts = File.ReadAllText(Place).Split(' ', StringSplitOptions.TrimEntries);
            return parts is [var wide, var high, ..] && Side(wide) is { } width && Side(high) is { } height ? (new(width, height), parts[^1] == Filled) : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static int? Side(string text) => int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var side) && side is > 0 and < 100_000 ? side : null;

    public static void Write(Vector2 size, bool isFilled)
    {
        try
        {
            File.WriteAllText(Place, FormattableString.Invariant($"{size.X:0} {size.Y:0} {(isFilled ? Filled : "free")}"));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write($"The window's size can't be kept: {fault.Message}");
        }
    }
}
