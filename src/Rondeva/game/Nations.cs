using Rondeva.Engine;

namespace Rondeva;

/// <summary>The 32 nations of the World Cup, by the numbers of their skins. Four in a row make a group.</summary>
public static class Nations
{
    public const int GroupSize = 4;

    public static readonly int[] All =
    [
        149, 34, 79, 14,
        196, 54, 1, 198,
        6, 10, 4, 17,
        29, 27, 105, 92,
        16, 102, 30, 23,
        15, 3, 40, 35,
        5, 48, 112, 72,
        50, 62, 142, 22,
    ];

    /// <summary>The player's place among them, from 1.</summary>
    public static readonly Option Place = new("wcPlayerid", 1, 1, 32);

    public static readonly Option Skin = new("wcPlayerCountryid", 149);

    /// <summary>From 1, as is the position in it.</summary>
    public static readonly Option Group = new("wcGroupid", 1, 1, 8);

    public static readonly Option Position = new("wcPosid", 1, 1, GroupSize);

    /// <summary>The four belong together: with one of them missing, the choice starts anew.</summary>
    public static void Keep()
    {
        if (new[] { Place, Skin, Group, Position }.Any(option => Settings.GetInt(option.Key) == 0))
            Choose(1);
    }

    public static void Choose(int place)
    {
        (Place.Value, Skin.Value) = (place, All[place - 1]);
        (Group.Value, Position.Value) = ((place - 1) / GroupSize + 1, (place - 1) % GroupSize + 1);
    }
}
