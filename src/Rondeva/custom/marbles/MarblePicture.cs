using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Custom;

/// <summary>How a photograph lies on a marble. At first it fills it, upright.</summary>
sealed record MarblePicture(Pixels Photo)
{
    /// <summary>From side to side of the file.</summary>
    const int Side = 250;

    /// <summary>Photographs are read no larger than this.</summary>
    public const int Longest = 1500;

    /// <summary>Away from the middle, in radiuses of the marble.</summary>
    public Vector2 middle;

    /// <summary>Degrees, counter-clockwise.</summary>
    public float turn;

    public Vector2 scale = Vector2.One;
    public bool isMirrored;
    public Colour background = Colour.White;

    /// <summary>Any part of it can come into the middle, however large it is.</summary>
    public void MoveTo(Vector2 to)
    {
        var most = 2 * Vector2.Max(Vector2.One, scale);
        middle = Vector2.Clamp(to, -most, most);
    }

    /// <summary>As it is saved, with soft edges.</summary>
    public Pixels Finish() => Draw(2 * Side).Half();

    /// <summary>The ball, so many pixels wide.</summary>
    public Pixels Draw(int wide)
    {
        var ball = new Pixels(wide, wide);
        var fill = Math.Min(Photo.Width, Photo.Height) / 2f;
        var back = Matrix3x2.CreateTranslation(-middle) * Matrix3x2.CreateRotation(-turn * MathF.PI / 180)
            * Matrix3x2.CreateScale((isMirrored ? -fill : fill) / scale.X, -fill / scale.Y) * Matrix3x2.CreateTranslation(Photo.Width / 2f, Photo.Height / 2f);
        Parallel.For(0, wide, row =>
        {
            for (var column = 0; column < wide; column++)
            {
                var at = new Vector2(column + 0.5f, wide - row - 0.5f) * 2 / wide - Vector2.One;
                var away = at.LengthSquared();
                if (away > 1)
                    continue;
                var point = Vector2.Transform(at, back);
                var colour = background;
                if (point.X >= 0 && point.Y >= 0 && point.X < Photo.Width && point.Y < Photo.Height)
                {
                    var seen = Photo.All[(int)point.Y * Photo.Width + (int)point.X];
                    colour = seen.A == 255 ? seen : background.Mix(seen with { A = 255 }, seen.A / 255f);
                }
                // Darker at the edge and lit from above, as all marbles are. A thin rim keeps a dark one apart from a dark ground.
                var light = 0.22f * Math.Max(0, 1 - 5 * Vector2.DistanceSquared(at, new(-0.3f, 0.5f))) + 0.4f * Math.Clamp((away - 0.84f) * 12, 0, 1);
                var part = (1 - 0.35f * away * away * away) * (1 - light);
                byte Lit(byte channel) => (byte)(channel * part + 255 * light);
                ball.All[row * wide + column] = new(Lit(colour.R), Lit(colour.G), Lit(colour.B));
            }
        });
        return ball;
    }
}
