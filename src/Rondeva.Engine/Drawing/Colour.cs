namespace Rondeva.Engine;

/// <summary>Red, green, blue and how much it covers, 0..255 each.</summary>
public readonly record struct Colour(byte R, byte G, byte B, byte A = 255)
{
    public static readonly Colour White = new(255, 255, 255);
    public static readonly Colour Black = new(0, 0, 0);

    /// <summary>The contrast from which on things can be told apart, and that of a thin edge, which loses a part of it.</summary>
    const float Clear = 3, ClearEdge = 5;

    /// <summary>Light that even a black screen gives back.</summary>
    const float Dimmest = 0.05f;

    /// <summary>How much light a channel of 0..255 gives.</summary>
    static readonly float[] lights = [.. Enumerable.Range(0, 256).Select(value => MathF.Pow(value / 255f, 2.2f))];

    /// <summary>As settings and rooms name them.</summary>
    public static readonly string[] Channels = ["Red", "Green", "Blue"];

    /// <summary>From channels of 0..1.</summary>
    public static Colour Of(float red, float green, float blue) => new(Part(red), Part(green), Part(blue));

    /// <summary>From channels of 0..1 that are looked up by their names.</summary>
    public static Colour Of(Func<string, float> channel) => Of(channel("Red"), channel("Green"), channel("Blue"));

    /// <summary>From 0xRRGGBB.</summary>
    public static Colour Hex(int rgb) => new((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);

    /// <summary>From a hue in degrees, and how strong and how bright it is, 0..1.</summary>
    public static Colour OfHue(float hue, float strength, float brightness)
    {
        float Channel(float shift)
        {
            var sixth = (shift + hue / 60) % 6;
            return brightness * (1 - strength * Math.Clamp(Math.Min(sixth, 4 - sixth), 0, 1));
        }
        return Of(Channel(5), Channel(3), Channel(1));
    }

    public Colour Fade(float alpha) => this with { A = (byte)Math.Clamp(A * alpha, 0, 255) };

    /// <summary>A part below 0 leads away from the other one.</summary>
    public Colour Mix(Colour other, float part)
    {
        byte Channel(byte from, byte to) => (byte)Math.Clamp(from + (to - from) * part, 0, 255);
        return new(Channel(R, other.R), Channel(G, other.G), Channel(B, other.B), Channel(A, other.A));
    }

    public Colour Lighter(float part) => Mix(White with { A = A }, part);

    public Colour Darker(float part) => Mix(Black with { A = A }, part);

    /// <summary>All channels grow by that part. Its hue stays, which <see cref="Lighter"/> washes out.</summary>
    public Colour Brighter(float part) => Darker(-part);

    /// <summary>0 for black, 1 for white, as the eye sees it.</summary>
    public float Brightness => (0.299f * R + 0.587f * G + 0.114f * B) / 255;

    /// <summary>1 for two that are equally bright, 21 for black and white.</summary>
    public float ContrastTo(Colour other) =>
        (Math.Max(Light, other.Light) + Dimmest) / (Math.Min(Light, other.Light) + Dimmest);

    /// <summary>For the edge of what would melt into that ground: as much darker or lighter as it takes. None where the colour itself stands out.</summary>
    public Colour? EdgeOn(Colour ground)
    {
        if (ContrastTo(ground) >= Clear)
            return null;
        // From here on, black is farther away than white.
        var way = (ground.Light > 0.18f ? Black : White) with { A = A };
        for (var part = 0.05f; part < 1; part += 0.05f)
            if (Mix(way, part) is var seen && seen.ContrastTo(ground) >= ClearEdge)
                return seen;
        return way;
    }

    /// <summary>0 for a grey, 1 for a pure colour.</summary>
    public float Strength => 1 - Math.Min(R, Math.Min(G, B)) / Math.Max(1f, Math.Max(R, Math.Max(G, B)));

    /// <summary>How much of it the colour gives, 0..1.</summary>
    float Light => 0.2126f * lights[R] + 0.7152f * lights[G] + 0.0722f * lights[B];

    static byte Part(float value) => (byte)Math.Clamp(MathF.Round(value * 255), 0, 255);
}
