using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Draws in the units of the world or of the canvas, whichever is being drawn.</summary>
public sealed class Painter
{
    const string Solid = "ui_white";

    Vector2 origin;
    Vector2 white;
    uint whiteSheet;
    uint open;

    /// <summary>Pixels a unit.</summary>
    public float Scale { get; private set; } = 1;

    /// <summary>How much of everything that follows is seen, for panels that fade as a whole.</summary>
    public float Cover { get; set; } = 1;

    internal Letters Letters { get; } = new();

    internal void Aim(Vector2 pixelOfOrigin, float scale) => (origin, Scale) = (pixelOfOrigin, scale);

    internal void Begin()
    {
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableBackfaceCulling();
        if (Pictures.Find(Solid) is { } picture)
        {
            whiteSheet = picture.Sheet.Id;
            white = (picture.Corner + picture.Size / 2) / new Vector2(picture.Sheet.Width, picture.Sheet.Height);
        }
        else
            (whiteSheet, white) = (Rlgl.GetTextureIdDefault(), new Vector2(0.5f));
    }

    internal void End() => Close();

    public void Draw(Picture picture, Vector2 centre, Vector2 size, float degrees = 0, Colour? tint = null) =>
        Part(picture, Vector2.Zero, Vector2.One, centre, size, degrees, tint ?? Colour.White);

    /// <summary>A part of a picture; the corners are given in 0..1 from its upper left.</summary>
    public void Part(Picture picture, Vector2 from, Vector2 to, Vector2 centre, Vector2 size, float degrees, Colour tint)
    {
        var sheet = picture.Sheet.Id;
        if (sheet == 0)
            return;
        var whole = new Vector2(picture.Sheet.Width, picture.Sheet.Height);
        var (upperLeft, lowerRight) = ((picture.Corner + picture.Size * from) / whole, (picture.Corner + picture.Size * to) / whole);
        var across = Node.Turn(new(size.X / 2, 0), degrees);
        var up = Node.Turn(new(0, size.Y / 2), degrees);
        Open(sheet);
        Use(tint);
        Corner(centre - across + up, upperLeft);
        Corner(centre - across - up, new(upperLeft.X, lowerRight.Y));
        Corner(centre + across - up, lowerRight);
        Corner(centre + across + up, new(lowerRight.X, upperLeft.Y));
    }

    /// <summary>Stretches a picture, but not its corners.</summary>
    public void Frame(Picture picture, Vector2 centre, Vector2 size, float corner, Colour tint, float cut = 0.375f)
    {
        corner = Math.Min(corner, Math.Min(size.X, size.Y) / 2);
        ReadOnlySpan<float> x = [-size.X / 2, -size.X / 2 + corner, size.X / 2 - corner, size.X / 2];
        ReadOnlySpan<float> y = [size.Y / 2, size.Y / 2 - corner, -size.Y / 2 + corner, -size.Y / 2];
        ReadOnlySpan<float> of = [0, cut, 1 - cut, 1];
        for (var column = 0; column < 3; column++)
            for (var row = 0; row < 3; row++)
            {
                Vector2 piece = new(x[column + 1] - x[column], y[row] - y[row + 1]);
                if (piece.X > 0.001f && piece.Y > 0.001f)
                    Part(picture, new(of[column], of[row]), new(of[column + 1], of[row + 1]),
                        centre + new Vector2(x[column] + piece.X / 2, y[row] - piece.Y / 2), piece, 0, tint);
            }
    }

    /// <summary>Four corners in any order around the outline, a colour each.</summary>
    public void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Colour ofA, Colour ofB, Colour ofC, Colour ofD)
    {
        Open(whiteSheet);
        Use(ofA);
        Corner(a, white);
        Use(ofB);
        Corner(b, white);
        Use(ofC);
        Corner(c, white);
        Use(ofD);
        Corner(d, white);
    }

    public void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Colour colour) => Quad(a, b, c, d, colour, colour, colour, colour);

    public void Box(Vector2 centre, Vector2 size, Colour colour)
    {
        var (x, y) = (size.X / 2, size.Y / 2);
        Quad(centre + new Vector2(-x, y), centre + new Vector2(-x, -y), centre + new Vector2(x, -y), centre + new Vector2(x, y), colour);
    }

    /// <summary>A line with soft edges.</summary>
    public void Line(Vector2 from, Vector2 to, float width, Colour colour) => Line(from, to, width, width, colour, colour);

    public void Line(Vector2 from, Vector2 to, float fromWidth, float toWidth, Colour ofFrom, Colour ofTo)
    {
        var along = to - from;
        if (along == Vector2.Zero)
            return;
        var side = Vector2.Normalize(new(-along.Y, along.X));
        var soft = side / Scale;
        var (a, b) = (side * fromWidth / 2, side * toWidth / 2);
        Quad(from + a, from - a, to - b, to + b, ofFrom, ofFrom, ofTo, ofTo);
        Quad(from + a + soft, from + a, to + b, to + b + soft, ofFrom.Fade(0), ofFrom, ofTo, ofTo.Fade(0));
        Quad(from - a, from - a - soft, to - b - soft, to - b, ofFrom, ofFrom.Fade(0), ofTo.Fade(0), ofTo);
    }

    public void Text(string text, Vector2 centre, float size, Colour colour, Align align = Align.Middle)
    {
        if (text.Length == 0 || size * Scale < 2)
            return;
        var pixels = Letters.PixelSize(size * Scale);
        var at = centre.X - align switch { Align.Left => 0, Align.Middle => Letters.Width(text) * size / 2, _ => Letters.Width(text) * size };
        // Letters stand on whole pixels, or they blur.
        var pen = new Vector2(origin.X + at * Scale, MathF.Round(origin.Y - centre.Y * Scale - size * Scale / 2));
        foreach (var rune in text.EnumerateRunes())
        {
            var letter = Letters.Find(rune.Value, pixels);
            if (letter.Size.X > 0)
            {
                var shrink = size * Scale / pixels;
                var corner = new Vector2(MathF.Round(pen.X + letter.Offset.X * shrink), MathF.Round(pen.Y + letter.Offset.Y * shrink));
                Open(Letters.Sheet);
                Use(colour);
                var reach = letter.Size * shrink;
                Pixel(corner, letter.UpperLeft);
                Pixel(corner + new Vector2(0, reach.Y), new(letter.UpperLeft.X, letter.LowerRight.Y));
                Pixel(corner + reach, letter.LowerRight);
                Pixel(corner + new Vector2(reach.X, 0), new(letter.LowerRight.X, letter.UpperLeft.Y));
            }
            pen.X += Letters.Advance(rune.Value) * size * Scale;
        }
    }

    /// <summary>Width of a text in units.</summary>
    public float Measure(string text, float size) => Letters.Width(text) * size;

    /// <summary>Draws only inside a box, until <see cref="Unclip"/>.</summary>
    public void Clip(Vector2 centre, Vector2 size)
    {
        Close();
        var corner = origin + new Vector2(centre.X - size.X / 2, -centre.Y - size.Y / 2) * Scale;
        Raylib.BeginScissorMode((int)corner.X, (int)corner.Y, (int)MathF.Ceiling(size.X * Scale), (int)MathF.Ceiling(size.Y * Scale));
    }

    public void Unclip()
    {
        Close();
        Raylib.EndScissorMode();
    }

    void Open(uint sheet)
    {
        if (open == sheet)
            return;
        Close();
        Rlgl.SetTexture(sheet);
        Rlgl.Begin(DrawMode.Quads);
        open = sheet;
    }

    void Close()
    {
        if (open == 0)
            return;
        Rlgl.End();
        Rlgl.SetTexture(0);
        open = 0;
    }

    void Use(Colour colour)
    {
        var cover = colour.A * Cover / 255;
        Rlgl.Color4ub((byte)(colour.R * cover), (byte)(colour.G * cover), (byte)(colour.B * cover), (byte)(255 * cover));
    }

    void Corner(Vector2 at, Vector2 texture) => Pixel(new(origin.X + at.X * Scale, origin.Y - at.Y * Scale), texture);

    static void Pixel(Vector2 at, Vector2 texture)
    {
        Rlgl.TexCoord2f(texture.X, texture.Y);
        Rlgl.Vertex2f(at.X, at.Y);
    }
}

public enum Align
{
    Left,
    Middle,
    Right,
}
