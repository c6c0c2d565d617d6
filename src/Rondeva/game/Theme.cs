using Rondeva.Engine;

namespace Rondeva;

/// <summary>
/// What a race looks like: the colour behind it and that of its obstacles, and all that follows from the two. What the
/// player mixes stays as it is; the game's own themes let each track's hue in.
/// </summary>
public readonly record struct Theme(Colour Ground, Colour Obstacles)
{
    /// <summary>Of rails, and of everything else that takes the theme's colour.</summary>
    public Paint Rails { get; init; } = new(Obstacles);

    /// <summary>Of a track's side walls.</summary>
    public Paint Sides { get; init; } = new(Obstacles);

    /// <summary>Shines softly behind a track.</summary>
    public Paint Light { get; init; } = new(Ground.Lighter(0.4f).Fade(0.7f));

    /// <summary>How much of the light is left between two tracks. Without any, a bright ground would look dusty there.</summary>
    public float LeastLight { get; init; } = Ground.Brightness > 0.3f ? 0.7f - 0.6f * Ground.Strength : 0.25f;

    /// <summary>Shines behind the menus.</summary>
    public Colour Glow { get; init; } = Ground.Lighter(0.5f).Fade(0.3f);

    /// <summary>Of a pitch.</summary>
    public Colour Grass { get; init; } = Ground.Lighter(0.06f);

    /// <summary>The grass as dark as it gets: pieces stand out from that in the light too.</summary>
    public Colour Turf => Grass.Darker(0.3f);

    /// <summary>Obstacles wear its very colour. In the game's own themes some keep theirs, and moving parts are lighter than the rest.</summary>
    public bool IsPure { get; init; } = true;

    /// <summary>A yellow around a track would be brown here.</summary>
    public bool IsDark { get; init; }

    /// <summary>It is night.</summary>
    public bool HasStars { get; init; }

    /// <summary>Noon, afternoon, evening, dusk and night. None is so bright that rails are harder to see than in the morning.</summary>
    static readonly Colour[] hours = [new(52, 150, 196), new(82, 134, 250), new(214, 66, 112), new(150, 66, 190), new(34, 44, 140)];

    static readonly Colour lawn = new(24, 104, 72);

    /// <summary>Those that come with the game, by their numbers from 1. What a player has chosen is stored so: new ones come last.</summary>
    public static readonly (string Name, Theme Theme)[] BuiltIn =
    [
        ("Grey", Dark(new(38, 38, 38), Colour.Of(0.549f, 0.549f, 0.549f))),
        ("Blue", Bright(new(111, 143, 255), Colour.Black) with { Light = new(new(111, 143, 255, 204), 0.46f, 0.4f, 1) }),
        // Its walls are as bright as the light makes it. Mixed with so much grey, its lawns would be fog.
        ("White", Bright(new(230, 230, 235), Colour.Black) with { Ground = new(200, 200, 200), Light = new(Colour.White.Fade(0.84f)), LeastLight = 0.87f,
            Glow = new(238, 238, 255), Grass = new(104, 180, 132) }),
        ("Coffee", new(new(156, 110, 60), Colour.Of(0.305f, 0.207f, 0.086f))
        {
            Rails = new(Colour.Of(0.305f, 0.207f, 0.086f), 0.35f, 0.8f, 0.4f), Sides = new(new(117, 81, 41)), Light = new(new(255, 214, 158, 127)),
            Grass = new(90, 107, 66), IsPure = false,
        }),
        ("DarkBlue", Dark(new(30, 28, 49), Colour.White) with { Light = new(new Colour(60, 84, 220).Fade(0.34f)) }),
    ];

    /// <summary>Those that the player can mix.</summary>
    public static readonly Customs Customs = new(101, 3);

    public static Theme Current => Of(Player.currenttheme);

    public static Theme Of(int number) => Customs.SlotOf(number) is { } custom
        ? new(Custom(custom, "BG"), Custom(custom, "Obs"))
        : BuiltIn[Math.Clamp(number, 1, BuiltIn.Length) - 1].Theme;

    /// <summary>
    /// Where tracks have the light to themselves, it gets later from race to race. The first one is in the morning, with a
    /// track's own light, and the seventh again.
    /// </summary>
    public Theme At(int race)
    {
        if (Light.Part < 1 || race % (hours.Length + 1) is var hour && hour == 0)
            return this;
        var light = hours[hour - 1];
        return this with
        {
            Ground = Ground.Mix(light.Darker(0.8f), 0.7f),
            Light = new(light.Fade(0.34f)),
            Sides = new(Ground.Mix(light, 0.6f)),
            HasStars = hour == hours.Length,
        };
    }

    /// <summary>The player has mixed that one.</summary>
    public static bool IsMade(int custom) => Settings.GetInt(MadeKey(custom)) != 0;

    public static void SetMade(int custom, bool isMade = true) => Settings.Set(MadeKey(custom), isMade ? 1 : 0);

    internal static string MadeKey(int custom) => $"custom{custom}done";

    /// <summary>Where a channel of a theme of the player's own is kept, as 0..1.</summary>
    public static string Key(int custom, string part, string channel) => $"custom{custom}{part}color{channel}";

    /// <summary>Everything shines in the colours of the tracks.</summary>
    static Theme Dark(Colour ground, Colour obstacles) => new(ground, obstacles)
    {
        Rails = new(obstacles, 0.8f, 0.55f, 0.96f), Sides = new(obstacles.Mix(ground, 0.83f), 0.4f, 0.55f, 0.96f),
        Light = new(Colour.White.Fade(0.34f), 1, 0.6f, 0.95f), Glow = Colour.OfHue(248, 0.62f, 0.95f).Fade(0.5f), Grass = ground.Mix(lawn, 0.5f),
        IsPure = false, IsDark = true,
    };

    /// <summary>Rails are deep, and walls are pastels.</summary>
    static Theme Bright(Colour ground, Colour obstacles) => new(ground, obstacles)
    {
        Rails = new(obstacles, 0.8f, 0.85f, 0.6f), Sides = new(ground, 0.5f, 0.65f, 0.75f), Grass = ground.Mix(lawn, 0.55f), IsPure = false,
    };

    static Colour Custom(int custom, string part) => Colour.Of(channel => Settings.GetFloat(Key(custom, part, channel)));
}

/// <summary>A colour, and how much of a track's hue is mixed into it: how strong, and how bright.</summary>
public readonly record struct Paint(Colour Colour, float Part = 0, float Strength = 0, float Brightness = 0)
{
    public Colour Of(float hue) => Colour.Mix(Colour.OfHue(hue, Strength, Brightness) with { A = Colour.A }, Part);
}
