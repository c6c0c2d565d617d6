namespace Rondeva.Bake;

/// <summary>Wraps a square face round a glossy ball that is lit from above.</summary>
static class Ball
{
    /// <summary>Side of a finished ball; it shrinks by whole factors to both sizes that the game uses.</summary>
    public const int Size = 1200;

    /// <summary>Leaves room for the soft edge of the smallest size.</summary>
    const float Radius = Size / 2f * 0.992f;

    public static Picture Paint(Picture face)
    {
        var ball = new Picture(Size, Size);
        for (var row = 0; row < Size; row++)
            for (var column = 0; column < Size; column++)
            {
                float x = (column + 0.5f - Size / 2f) / Radius, y = (row + 0.5f - Size / 2f) / Radius;
                var distance = MathF.Sqrt(x * x + y * y);
                if (distance <= 1)
                    PaintPixel(ball, (row * Size + column) * 4, face, x, y, distance);
            }
        return ball;
    }

    static void PaintPixel(Picture ball, int at, Picture face, float x, float y, float distance)
    {
        var bulge = distance < 0.001f ? 0.82f : 0.5f + MathF.Asin(distance) / MathF.PI / distance;
        var from = Sample(face, x * bulge, y * bulge);

        var depth = MathF.Sqrt(1 - distance * distance);
        var lit = -0.62f * y - 0.12f * x + 0.77f * depth;
        var rim = Step(0.945f, 0.965f, distance);
        var shade = Math.Min(1, 0.75f + 0.3f * lit) * (1 - 0.16f * Step(0.78f, 1, distance)) * (1 - 0.55f * rim);

        var back = Step(0.6f, 0.93f, distance) * (1 - 0.55f * rim) * (0.35f + 0.65f * Step(0, 1, y));
        var sheen = 0.1f * Step(0.1f, -0.9f, y) * Step(1, 0.85f, distance);
        var white = 1 - (1 - sheen) * (1 - Highlight(x, y));

        var strongest = Math.Max(face.Pixels[from], Math.Max(face.Pixels[from + 1], face.Pixels[from + 2])) / 255f;
        for (var channel = 0; channel < 3; channel++)
        {
            // Shadows grow richer in colour, not only darker: grey ones look dirty.
            var colour = MathF.Pow(face.Pixels[from + channel] / 255f, 1 + 0.9f * (1 - shade)) * MathF.Pow(shade, channel == 2 ? 0.6f : 0.8f);
            // Light thrown back from below keeps black balls visible on dark ground.
            colour += back * (0.05f + 0.2f * (1 - strongest));
            ball.Pixels[at + channel] = (byte)Math.Clamp(255 * (colour + (1 - colour) * white) + 0.5f, 0, 255);
        }
        ball.Pixels[at + 3] = 255;
    }

    static float Highlight(float x, float y)
    {
        const float Cos = 0.92f, Sin = -0.39f;
        var along = ((x + 0.3f) * Cos + (y + 0.71f) * Sin) / 0.21f;
        var across = ((y + 0.71f) * Cos - (x + 0.3f) * Sin) / 0.09f;
        return (0.75f - 0.2f * across) * Step(1, 0.8f, MathF.Sqrt(along * along + across * across));
    }

    static int Sample(Picture face, float x, float y)
    {
        var column = Math.Clamp((int)((x + 1) / 2 * face.Width), 0, face.Width - 1);
        var row = Math.Clamp((int)((y + 1) / 2 * face.Height), 0, face.Height - 1);
        return (row * face.Width + column) * 4;
    }

    /// <summary>0 at one value, 1 at the other, soft between.</summary>
    static float Step(float from, float to, float value)
    {
        var part = Math.Clamp((value - from) / (to - from), 0, 1);
        return part * part * (3 - 2 * part);
    }
}
