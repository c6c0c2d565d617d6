using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Draws in the units of the world or of the canvas, whichever is being drawn.</summary>
public sealed class Painter
{
    readonly Batch batch = new();
    Vector2 origin;
    Vector2 half;
    Vector2 cardOrigin;
    Vector2 cardScale;
    float nearest;

    /// <summary>What can be seen: the whole window, or a box in it.</summary>
    (Vector2 Middle, Vector2 Reach) seen = (Vector2.Zero, Vector2.One);

    public Painter() => Letters = new(batch);

    /// <summary>Pixels a unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>How much of everything that follows is seen, for panels that fade as a whole.</summary>
    public float Cover { get; set; } = 1;

    /// <summary>While there is one, everything is drawn as light that falls on this ground. Covering a dark ground a little shows rings, as it rounds twice.</summary>
    public Colour? LitGround { get; set; }

    internal Letters Letters { get; }

    internal void Aim(Vector2 pixelOfOrigin, float scale)
    {
        (origin, Scale) = (pixelOfOrigin, scale);
        // The graphics card counts from -1 to 1, upwards.
        (cardOrigin, cardScale) = (new(origin.X / half.X - 1, 1 - origin.Y / half.Y), new Vector2(scale) / half);
    }

    internal void Begin(Vector2 pixels)
    {
        (half, nearest) = (pixels / 2, 1);
        Pictures.Take();
        batch.Begin();
    }

    internal void End() => batch.Flush();

    /// <summary>Whether anything of that reach around a place can be seen.</summary>
    public bool Sees(Vector2 centre, float reach)
    {
        var away = Vector2.Abs(Card(centre) - seen.Middle) - reach * cardScale;
        return away.X < seen.Reach.X && away.Y < seen.Reach.Y;
    }

    public void Draw(Picture picture, Vector2 centre, Vector2 size, float degrees = 0, Colour? tint = null) =>
        Part(picture, Vector2.Zero, Vector2.One, centre, size, degrees, tint ?? Colour.White);

    /// <summary>The tint changes from top to bottom.</summary>
    public void Draw(Picture picture, Vector2 centre, Vector2 size, Colour top, Colour bottom) =>
        Part(picture, Vector2.Zero, Vector2.One, centre, size, 0, top, bottom);

    /// <summary>Draws, but only what lies in that box.</summary>
    public void Within(Vector2 centre, Vector2 size, Action draw)
    {
        batch.Flush();
        var lowest = (Card(centre - size / 2) + Vector2.One) * half;
        Rlgl.EnableScissorTest();
        Rlgl.Scissor((int)MathF.Round(lowest.X), (int)MathF.Round(lowest.Y), (int)MathF.Round(size.X * Scale), (int)MathF.Round(size.Y * Scale));
        seen = (Card(centre), size / 2 * cardScale);
        draw();
        seen = (Vector2.Zero, Vector2.One);
        batch.Flush();
        Rlgl.DisableScissorTest();
    }

    /// <summary>Adds to a print what is drawn in that box.</summary>
    public void Paint(Print print, Vector2 centre, Vector2 size, Action draw)
    {
        batch.Flush();
        var (window, before, scale) = (half, (origin, Scale), print.Size.Y / size.Y);
        half = print.Size / 2;
        Aim(half - centre * new Vector2(scale, -scale), scale);
        print.Open();
        draw();
        batch.Flush();
        half = window;
        Print.Close(window * 2);
        Aim(before.origin, before.Scale);
    }

    /// <summary>Covers a box with a print, or a part of it; its corners are given in 0..1 from the print's lower left.</summary>
    public void Draw(Print print, Vector2 from, Vector2 to, Vector2 lowerLeft, Vector2 upperRight, Colour left, Colour right)
    {
        var (ofLeft, ofRight) = (Ink(left), Ink(right));
        var corners = batch.Quad(print.Id, covers: true);
        corners[0] = new(Card(new(lowerLeft.X, upperRight.Y)), new(from.X, to.Y), ofLeft);
        corners[1] = new(Card(lowerLeft), from, ofLeft);
        corners[2] = new(Card(new(upperRight.X, lowerLeft.Y)), new(to.X, from.Y), ofRight);
        corners[3] = new(Card(upperRight), to, ofRight);
    }

    /// <summary>The picture of that name, or nothing where there is none.</summary>
    public void Draw(string picture, Vector2 centre, Vector2 size, float degrees = 0, Colour? tint = null)
    {
        if (Pictures.Find(picture) is { } found)
            Draw(found, centre, size, degrees, tint);
    }

    /// <summary>A part of a picture; the corners are given in 0..1 from its upper left.</summary>
    public void Part(Picture picture, Vector2 from, Vector2 to, Vector2 centre, Vector2 size, float degrees, Colour tint) =>
        Part(picture, from, to, centre, size, degrees, tint, tint);

    void Part(Picture picture, Vector2 from, Vector2 to, Vector2 centre, Vector2 size, float degrees, Colour top, Colour bottom)
    {
        picture = picture.For(size.Y * Scale / (to.Y - from.Y));
        if (!Pictures.Want(picture.Sheet))
            return;
        var (upperLeft, lowerRight) = (picture.OnSheet(from), picture.OnSheet(to));
        var across = Node.Turn(new(size.X / 2, 0), degrees);
        var up = Node.Turn(new(0, size.Y / 2), degrees);
        var (light, dark) = (Ink(top), Ink(bottom));
        var corners = batch.Quad(picture.Sheet.Id);
        corners[0] = new(Card(centre - across + up), upperLeft, light);
        corners[1] = new(Card(centre - across - up), new(upperLeft.X, lowerRight.Y), dark);
        corners[2] = new(Card(centre + across - up), lowerRight, dark);
        corners[3] = new(Card(centre + across + up), new(lowerRight.X, upperLeft.Y), light);
    }

    /// <summary>Stretches a picture, but not its corners. Its tint may change from top to bottom.</summary>
    public void Frame(Picture picture, Vector2 centre, Vector2 size, float corner, Colour top, Colour bottom, float cut = 0.375f)
    {
        corner = Math.Min(corner, Math.Min(size.X, size.Y) / 2);
        ReadOnlySpan<float> x = [-size.X / 2, -size.X / 2 + corner, size.X / 2 - corner, size.X / 2];
        ReadOnlySpan<float> y = [size.Y / 2, size.Y / 2 - corner, -size.Y / 2 + corner, -size.Y / 2];
        // A narrow middle shows as little of the picture: pressed together, its edges would blur.
        var (across, down) = (Middle(size.X), Middle(size.Y));
        ReadOnlySpan<(float From, float To)> ofX = [(0, cut), (0.5f - across, 0.5f + across), (1 - cut, 1)];
        ReadOnlySpan<(float From, float To)> ofY = [(0, cut), (0.5f - down, 0.5f + down), (1 - cut, 1)];
        for (var row = 0; row < 3; row++)
        {
            var (upper, lower) = (top.Mix(bottom, 0.5f - y[row] / size.Y), top.Mix(bottom, 0.5f - y[row + 1] / size.Y));
            for (var column = 0; column < 3; column++)
            {
                Vector2 piece = new(x[column + 1] - x[column], y[row] - y[row + 1]);
                if (piece.X > 0.001f && piece.Y > 0.001f)
                    Part(picture, new(ofX[column].From, ofY[row].From), new(ofX[column].To, ofY[row].To),
                        centre + new Vector2(x[column] + piece.X / 2, y[row] - piece.Y / 2), piece, 0, upper, lower);
            }
        }

        float Middle(float side) => Math.Min(0.5f - cut, (side / 2 / corner - 1) * cut);
    }

    /// <summary>Four corners in any order around the outline, a colour each.</summary>
    public void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Colour ofA, Colour ofB, Colour ofC, Colour ofD)
    {
        var corners = batch.Quad(Batch.Plain);
        corners[0] = new(Card(a), Vector2.One, Ink(ofA));
        corners[1] = new(Card(b), Vector2.One, Ink(ofB));
        corners[2] = new(Card(c), Vector2.One, Ink(ofC));
        corners[3] = new(Card(d), Vector2.One, Ink(ofD));
    }

    public void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Colour colour) => Quad(a, b, c, d, colour, colour, colour, colour);

    public void Box(Vector2 centre, Vector2 size, Colour colour)
    {
        var (x, y) = (size.X / 2, size.Y / 2);
        Quad(centre + new Vector2(-x, y), centre + new Vector2(-x, -y), centre + new Vector2(x, -y), centre + new Vector2(x, y), colour);
    }

    /// <summary>A side of a form: it ends softly outside, where its sections point to, and may fade over its width inside.</summary>
    public void Edge(Section from, Section to, float width, bool fades)
    {
        // On a small round form the rims meet in the middle before they have faded.
        var (along, soft) = (to.At - from.At, 1 / Scale);
        var reach = Math.Min(width, along.LengthSquared() / Math.Max(Vector2.Dot(to.Side - from.Side, along), 1e-6f));
        var (outer, inner) = (new Vector2(0, fades ? 1 + soft / width : 1), new Vector2(1 + reach / soft, fades ? 1 - reach / width : 1));
        var (ofFrom, ofTo) = (Ink(from.Colour), Ink(to.Colour));
        var corners = batch.Quad(Batch.Plain);
        corners[0] = new(Card(from.At + from.Side * soft), outer, ofFrom);
        corners[1] = new(Card(from.At - from.Side * reach), inner, ofFrom);
        corners[2] = new(Card(to.At - to.Side * reach), inner, ofTo);
        corners[3] = new(Card(to.At + to.Side * soft), outer, ofTo);
    }

    /// <summary>A line with soft edges.</summary>
    public void Line(Vector2 from, Vector2 to, float width, Colour colour)
    {
        var along = to - from;
        if (along == Vector2.Zero)
            return;
        var side = Vector2.Normalize(new(-along.Y, along.X)) * width / 2;
        Band(from, side, to, side, colour, colour);
    }

    /// <summary>A band with soft edges between two places; the sides reach from its middle to its edge there.</summary>
    public void Band(Vector2 from, Vector2 fromSide, Vector2 to, Vector2 toSide, Colour ofFrom, Colour ofTo) =>
        Strip([new(from, fromSide, ofFrom), new(to, toSide, ofTo)]);

    /// <summary>A band through many places. Where it folds or crosses itself, what comes first lies on top, and nothing shines through.</summary>
    public void Ribbon(ReadOnlySpan<Section> sections)
    {
        // Fine enough for the coarsest depth that a graphics card keeps.
        const float layer = 1 / 32768f;
        nearest -= 2 * sections.Length * layer;
        // Its inside first: where a soft edge lies across another part, it would leave a line.
        if (HasSharpTurn(sections))
            Strip(sections, nearest, layer, isCore: true);
        Strip(sections, nearest + sections.Length * layer, layer);
    }

    static bool HasSharpTurn(ReadOnlySpan<Section> sections)
    {
        for (var i = 1; i < sections.Length; i++)
            if (sections[i].At == sections[i - 1].At)
                return true;
        return false;
    }

    /// <summary>With layers, every piece lies behind the one before. Its edges are a pixel wide; the core is what lies between them.</summary>
    void Strip(ReadOnlySpan<Section> sections, float depth = 0, float layer = 0, bool isCore = false)
    {
        Corner fromLeft = default, fromRight = default;
        for (var i = 0; i < sections.Length; i++)
        {
            var (at, side, colour) = sections[i];
            var (pixels, ink) = (2 * side.Length() * Scale, Ink(colour));
            var soft = Math.Min(1, 1 / pixels);
            side *= isCore ? 1 - soft : 1 + soft;
            var (left, right) = isCore ? (Vector2.One, Vector2.One) : (new(0, pixels * (1 + soft)), new(pixels * (1 + soft), 0));
            Corner toLeft = new(Card(at + side), depth, left, ink), toRight = new(Card(at - side), depth, right, ink);
            if (i > 0)
            {
                var corners = batch.Quad(Batch.Plain, layer > 0);
                // Tilted, as the halves of a twisted piece lie across each other.
                (corners[0], corners[1], corners[2], corners[3]) = (fromLeft, fromRight, toRight, toLeft with { Depth = depth + layer });
            }
            depth += layer;
            (fromLeft, fromRight) = (toLeft with { Depth = depth }, toRight with { Depth = depth });
        }
    }

    public void Text(string text, Vector2 centre, float size, Colour colour, Align align = Align.Middle)
    {
        if (text.Length == 0 || size * Scale < 2)
            return;
        var pixels = Letters.PixelSize(size * Scale);
        var shrink = pixels <= Letters.Exact ? 1 : size * Scale / pixels;
        var at = centre.X - align switch { Align.Left => 0, Align.Middle => Letters.Width(text) * size / 2, _ => Letters.Width(text) * size };
        // Letters stand on whole pixels, or they blur.
        var pen = new Vector2(origin.X + at * Scale, MathF.Round(origin.Y - centre.Y * Scale - size * Scale / 2));
        var ink = Ink(colour);
        foreach (var rune in text.EnumerateRunes())
        {
            var letter = Letters.Find(rune.Value, pixels);
            if (letter.Size.X > 0)
            {
                var (x, y) = (MathF.Round(pen.X + letter.Offset.X * shrink), MathF.Round(pen.Y + letter.Offset.Y * shrink));
                var (upperLeft, lowerRight) = (Pixel(x, y), Pixel(x + letter.Size.X * shrink, y + letter.Size.Y * shrink));
                var corners = batch.Quad(Letters.Sheet);
                corners[0] = new(upperLeft, letter.UpperLeft, ink);
                corners[1] = new(new(upperLeft.X, lowerRight.Y), new(letter.UpperLeft.X, letter.LowerRight.Y), ink);
                corners[2] = new(lowerRight, letter.LowerRight, ink);
                corners[3] = new(new(lowerRight.X, upperLeft.Y), new(letter.LowerRight.X, letter.UpperLeft.Y), ink);
            }
            pen.X += Letters.Advance(rune.Value) * size * Scale;
        }
    }

    /// <summary>A text on the ground of a race. An edge of the same colour parts it from whatever else lies there.</summary>
    public void TextOver(Colour ground, string text, Vector2 centre, float size)
    {
        for (var side = 0; side < 8; side++)
            Text(text, centre + Node.Turn(new(0.07f * size, 0), side * 45), size, ground);
        Text(text, centre, size, Look.TextOver(ground));
    }

    /// <summary>Width of a text in units.</summary>
    public float Measure(string text, float size) => Letters.Width(text) * size;

    Vector2 Card(Vector2 at) => cardOrigin + at * cardScale;

    Vector2 Pixel(float x, float y) => new(x / half.X - 1, 1 - y / half.Y);

    /// <summary>Colour and cover multiplied, as the pictures are.</summary>
    Color Ink(Colour colour)
    {
        var cover = colour.A * Cover / 255;
        if (LitGround is { } ground)
            return new((byte)(Math.Max(0, colour.R - ground.R) * cover), (byte)(Math.Max(0, colour.G - ground.G) * cover),
                (byte)(Math.Max(0, colour.B - ground.B) * cover), (byte)0);
        return new((byte)(colour.R * cover), (byte)(colour.G * cover), (byte)(colour.B * cover), (byte)(255 * cover));
    }
}

/// <summary>Of a ribbon: the side reaches from its middle to its edge there.</summary>
public readonly record struct Section(Vector2 At, Vector2 Side, Colour Colour);

public enum Align
{
    Left,
    Middle,
    Right,
}
