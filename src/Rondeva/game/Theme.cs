using Rondeva.Engine;

namespace Rondeva;

/// <summary>The two colours of a race: what lies behind it, and its obstacles.</summary>
public readonly record struct Theme(Colour Ground, Colour Obstacles)
{
    /// <summary>Those that the player can mix.</summary>
    public static readonly Customs Customs = new(101, 3);

    /// <summary>The player has mixed it.</summary>
    public bool IsOwn { get; init; }

    /// <summary>Shines behind every track, where each would else have a light of its own.</summary>
    public Colour? Light { get; init; }

    /// <summary>Those that come with the game, by their numbers from 1.</summary>
    public static readonly (string Name, Theme Theme)[] BuiltIn =
    [
        ("Grey", new(new(38, 38, 38), Colour.Of(0.549f, 0.549f, 0.549f))),
        ("Blue", new(new(111, 143, 255), Colour.Black)),
        ("White", new(new(200, 200, 200), Colour.Black)),
        ("Coffee", new(new(156, 110, 60), Colour.Of(0.305f, 0.207f, 0.086f)) { Light = new(255, 214, 158) }),
        ("DarkBlue", new(new(30, 28, 49), Colour.White)),
    ];

    public static Theme Current => Of(Player.currenttheme);

    public static Theme Of(int number) => Customs.SlotOf(number) is { } custom
        ? new(Custom(custom, "BG"), Custom(custom, "Obs")) { IsOwn = true }
        : BuiltIn[Math.Clamp(number, 1, BuiltIn.Length) - 1].Theme;

    /// <summary>The player has mixed that one.</summary>
    public static bool IsMade(int custom) => Settings.GetInt(MadeKey(custom)) != 0;

    public static string MadeKey(int custom) => $"custom{custom}done";

    /// <summary>Where a channel of a theme of the player's own is kept, as 0..1.</summary>
    public static string Key(int custom, string part, string channel) => $"custom{custom}{part}color{channel}";

    static Colour Custom(int custom, string part) => Colour.Of(channel => Settings.GetFloat(Key(custom, part, channel)));
}
