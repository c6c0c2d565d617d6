using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>What the first three of a race or a table wear, with their number on it.</summary>
public static class Badge
{
    public static Picture? For(int place) => place switch
    {
        1 => Pictures.Find("badge_gold"),
        2 => Pictures.Find("badge_silver"),
        3 => Pictures.Find("badge_bronze"),
        _ => null,
    };
}
