using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A text. Where it has a width, it shrinks rather than being cut.</summary>
public class Label(string name = "", string text = "") : Control(name)
{
    /// <summary>Where the dark edge of raised letters is, in heights of a line. Most of it is seen below them.</summary>
    static readonly Vector2[] edge = [new(-0.02f, 0.02f), new(0.02f, 0.02f), new(-0.02f, -0.02f), new(0.02f, -0.02f), new(0, -0.05f)];

    public string Text { get; set; } = text;

    /// <summary>Height of a line.</summary>
    public float Height { get; set; } = Look.Body;

    public Colour? Colour { get; set; }

    /// <summary>Stands on the ground itself instead of a panel.</summary>
    public bool OnGround { get; init; }

    /// <summary>Stands over the world, and whatever lies there.</summary>
    public bool OverWorld { get; init; }

    /// <summary>The text must fit into this; 0 for any.</summary>
    public float Width { get; set; }

    /// <summary>Breaks into lines at the width instead of shrinking.</summary>
    public bool Wraps { get; set; }

    /// <summary>A text that would take more lines is smaller; 0 for any number.</summary>
    public int MostLines { get; init; }

    public Align Align { get; set; } = Align.Middle;

    /// <summary>Bright letters with a dark edge, which can be read on whatever moves behind them.</summary>
    public bool IsRaised { get; init; }

    /// <summary>The text as it is broken into lines.</summary>
    protected virtual string Lines => Text;

    public override void Draw(Painter painter)
    {
        if (OverWorld)
        {
            painter.TextOver(Scene!.Camera.Ground, Text, Position, Height * WorldScale.Y);
            return;
        }
        // The edge fades first, or it would shine through the letters.
        foreach (var aside in IsRaised ? edge : [])
            Write(aside * Height * WorldScale.Y, new Colour(20, 12, 40).Fade(MathF.Pow(painter.Cover, 8)));
        Write(default, Colour ?? (OnGround ? Look.TextOnGround : Look.Text));

        void Write(Vector2 aside, Colour colour) => painter.Fitted(Lines, Position + aside, Height * WorldScale.Y, Width * WorldScale.X, Wraps, colour, Align, MostLines);
    }
}

static class Texts
{
    const float Leading = 1.18f;

    /// <summary>Draws a text of any number of lines around a middle, no wider than allowed.</summary>
    public static void Fitted(this Painter painter, string text, Vector2 centre, float height, float width, bool wraps, Colour colour, Align align, int most = 0)
    {
        if (text.Length == 0)
            return;
        var lines = text.Split('\n');
        if (wraps && width > 0)
        {
            var given = lines;
            while ((lines = [.. given.SelectMany(line => Wrapped(painter, line, height, width))]).Length > Math.Max(most, given.Length) && most > 0)
                height *= 0.95f;
        }
        if (width > 0)
            height *= Math.Min(1, width / Math.Max(1, lines.Max(line => painter.Measure(line, height))));
        var y = centre.Y + (lines.Length - 1) * height * Leading / 2;
        foreach (var line in lines)
        {
            painter.Text(line, new(centre.X, y), height, colour, align);
            y -= height * Leading;
        }
    }

    /// <summary>Lines end at a space, or behind a hyphen.</summary>
    static IEnumerable<string> Wrapped(Painter painter, string text, float height, float width)
    {
        var (start, end) = (0, 0);
        for (var next = 1; next <= text.Length; next++)
        {
            if (next < text.Length && text[next] != ' ' && text[next - 1] != '-')
                continue;
            if (end > start && painter.Measure(text[start..next], height) > width)
            {
                yield return text[start..end];
                start = text[end] == ' ' ? end + 1 : end;
            }
            end = next;
        }
        yield return text[start..];
    }
}
