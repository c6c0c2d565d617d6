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

    /// <summary>As they stand beside a score.</summary>
    public static readonly string[] Shorts =
    [
        "QAT", "ECU", "SEN", "HOL",
        "ENG", "IRN", "USA", "WAL",
        "ARG", "KSA", "MEX", "POL",
        "FRA", "AUS", "DEN", "TUN",
        "ESP", "CRC", "GER", "JPN",
        "BEL", "CAN", "MAR", "CRO",
        "BRA", "SRB", "SUI", "CMR",
        "POR", "GHA", "URU", "KOR",
    ];

    /// <summary>How good each is in its group, from 1 for the favourite.</summary>
    public static readonly int[] Ranks = [4, 3, 2, 1, 1, 4, 3, 2, 1, 4, 2, 3, 1, 3, 2, 4, 1, 4, 2, 3, 1, 4, 3, 2, 1, 3, 2, 4, 1, 4, 2, 3];

    /// <summary>The player's nation, by its number among them, from 1.</summary>
    public static readonly Option Own = new("wcPlayerid", 1, 1, 32);

    public static readonly Option Skin = new("wcPlayerCountryid", 149);

    /// <summary>From 1, as is the position in it.</summary>
    public static readonly Option Group = new("wcGroupid", 1, 1, 8);

    public static readonly Option Position = new("wcPosid", 1, 1, GroupSize);

    /// <summary>All follows from the country. With one that doesn't play, the choice starts anew.</summary>
    public static void Keep() => Choose(Math.Max(0, Array.IndexOf(All, Skin.Value)) + 1);

    public static void Choose(int nation)
    {
        (Own.Value, Skin.Value) = (nation, All[nation - 1]);
        (Group.Value, Position.Value) = ((nation - 1) / GroupSize + 1, (nation - 1) % GroupSize + 1);
    }
}
