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
    static float HueAround(int track, Theme theme) => HueOf(track) is var hue && hue < 90 && theme.IsDark ? hue + 210 : hue;

    /// <summary>Of rails and everything else that takes the theme's colour.</summary>
    public static Colour Rails(int track, Theme theme) => theme.Rails.Of(HueOf(track));

    /// <summary>Of the track's side walls.</summary>
    public static Colour Sides(int track, Theme theme) => theme.Sides.Of(HueAround(track, theme));

    /// <summary>Of what stands on a pitch.</summary>
    public static Colour Pitch(int track, Theme theme) => theme.IsPure ? Rails(track, theme) : Stands(track, theme);

    /// <summary>Below the people around a pitch. They fill more of the view than rails, and would outshine the marbles. Two colours that the player has mixed would make a third one, often mud.</summary>
    public static Colour Stands(int track, Theme theme) => theme switch
    {
        { IsPure: false } => Rails(track, theme).Mix(theme.Ground, 0.5f),
        { Ground.Brightness: > 0.3f } => theme.Ground.Darker(0.25f),
        // With white alone, a dark red would turn to dust.
        _ => theme.Ground.Brighter(0.4f).Lighter(0.15f),
    };

    /// <summary>Shines softly behind the track.</summary>
    public static Colour Light(int track, Theme theme) => theme.Light.Of(HueAround(track, theme));

    /// <summary>Behind a track, where its light is neither strong nor weak.</summary>
    public static Colour Lit(int track, Theme theme) => Lit(track, theme, float.Lerp(theme.LeastLight, 1, 1 / 3f) * theme.Light.Colour.A / 255);

    /// <summary>Of a track that may be nearly empty: it is lit everywhere.</summary>
    public static Colour Ground(int track, Theme theme) => Lit(track, theme, 0.14f);

    static Colour Lit(int track, Theme theme, float part) => theme.Ground.Mix(Light(track, theme) with { A = 255 }, part);
}
