namespace Rondeva.Engine;

/// <summary>The style sheet: every colour, size and corner that controls use.</summary>
public static class Look
{
    /// <summary>What stands behind the screen. Panels, fields and texts take their shade from it.</summary>
    public static Colour Ground { get; set; } = new(30, 28, 49);

    /// <summary>The ground's hue, dark enough for white letters.</summary>
    static Colour Shadow => Ground.Darker(1 - Math.Min(1, 0.2f / Math.Max(0.01f, Ground.Brightness)));

    public static Colour Panel => new Colour(48, 46, 80).Mix(Shadow, 0.25f);
    public static Colour PanelEdge => Panel.Lighter(0.12f);
    public static Colour Field => Panel.Darker(0.35f);

    /// <summary>An ordinary button.</summary>
    public static Colour Button => new Colour(84, 86, 146).Mix(Shadow, 0.12f);

    /// <summary>The one thing to do next, and what is switched on.</summary>
    public static readonly Colour Emerald = new(28, 178, 108);

    public static readonly Colour Gold = new(246, 186, 60);
    public static readonly Colour Danger = new(226, 74, 84);
    public static readonly Colour Calm = new(74, 136, 232);

    /// <summary>Texts on panels and buttons.</summary>
    public static readonly Colour Text = new(250, 250, 255);
    public static readonly Colour DarkText = new(58, 36, 10);
    public static readonly Colour SoftText = new(186, 188, 214);

    static readonly Colour dark = new(34, 32, 54);

    /// <summary>What can be read on a panel or button of that colour.</summary>
    public static Colour TextOn(Colour colour) => colour.Brightness > 0.58f ? DarkText : Text;

    /// <summary>Texts that stand on the ground itself.</summary>
    public static Colour TextOnGround => TextOver(Ground);

    /// <summary>Dark or light, whichever can be read better there.</summary>
    public static Colour TextOver(Colour ground) => dark.ContrastTo(ground) > Text.ContrastTo(ground) ? dark : Text;

    /// <summary>The ground is one for dark letters.</summary>
    public static bool IsPale => TextOnGround == dark;

    public const float Corner = 44;
    public const float Gap = 32;

    public const float Title = 104;
    public const float Heading = 76;
    public const float Body = 56;
    public const float Small = 44;

    /// <summary>Smallest side of anything that is pressed.</summary>
    public const float Touch = 112;

    /// <summary>How far a button stands out, and sinks when it is held.</summary>
    public const float Lip = 12;
}
