using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Every track has a hue by which players know it again. The theme says how bright the world around it is.</summary>
public static class TrackColours
{
    /// <summary>Neighbours differ, and red is left to what kills.</summary>
    public static float HueOf(int track) => 30 + track * 115f % 300;

    /// <summary>In the small pictures by which players choose a track.</summary>
    public static Colour Tone(int track, float strength, float brightness) => Colour.OfHue(HueOf(track), strength, brightness);

    /// <summary>What surrounds a track. A dark yellow would be brown: there, those tracks stand before violet.</summary>
    static float HueAround(int track, Theme theme) => HueOf(track) is var hue && hue < 90 && theme.Ground.Brightness < 0.2f ? hue + 210 : hue;

    /// <summary>Of rails and everything else that takes the theme's colour. What the player has mixed stays as it is.</summary>
    public static Colour Rails(int track, Theme theme) => Solid(HueOf(track), theme);

    /// <summary>Of the track's side walls.</summary>
    public static Colour Sides(int track, Theme theme) =>
        theme.Light is not null ? theme.Obstacles
        : !theme.IsOwn && theme.Ground.Brightness > 0.45f ? Colour.OfHue(HueOf(track), 0.65f, 0.75f) : Solid(HueAround(track, theme), theme);

    static Colour Solid(float hue, Theme theme) => theme.IsOwn ? theme.Obstacles
        : theme.Light is not null ? theme.Obstacles.Mix(Colour.OfHue(hue, 0.8f, 0.4f), 0.35f)
        : theme.Obstacles.Mix(theme.Ground.Brightness < 0.45f ? Colour.OfHue(hue, 0.55f, 0.96f) : Colour.OfHue(hue, 0.85f, 0.6f), 0.8f);

    /// <summary>Of the walls around a pitch. They fill more of the view than rails, and would outshine the marbles.</summary>
    public static Colour Walls(int track, Theme theme) => Rails(track, theme).Mix(theme.Ground, theme.IsOwn ? 0.65f : 0.5f);

    /// <summary>Shines softly behind the track. On a bright ground it is a pastel, and one that has a colour keeps most of it.</summary>
    public static Colour Light(int track, Theme theme) => theme.IsOwn ? theme.Ground.Lighter(0.4f).Fade(0.7f)
        : theme.Light is { } own ? own.Fade(0.5f)
        : theme.Ground.Brightness > 0.2f ? theme.Ground.Brightest().Mix(Colour.OfHue(HueOf(track), 0.4f, 1), 0.8f - 0.6f * theme.Ground.Strength).Fade(0.8f)
        : Colour.OfHue(HueAround(track, theme), 0.6f, 0.95f).Fade(0.34f);

    /// <summary>Of a track that may be nearly empty: it is lit everywhere.</summary>
    public static Colour Ground(int track, Theme theme) => theme.Ground.Mix(Light(track, theme) with { A = 255 }, 0.14f);
}
