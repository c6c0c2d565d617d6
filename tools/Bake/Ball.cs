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
        for (int row = 0; row < Size; row++)
            for (int column = 0; column < Size; column++)
            {
                float x = (column + 0.5f - Size / 2f) / Radius, y = (row + 0.5f - Size / 2f) / Radius;
                float distance = MathF.Sqrt(x * x + y * y);
                if (distance <= 1)
                    PaintPixel(ball, (row * Size + column) * 4, face, x, y, distance);
            }
        return ball;
    }

    static void PaintPixel(Picture ball, int at, Picture face, float x, float y, float distance)
    {
        float bulge = distance < 0.001f ? 0.82f : 0.5f + MathF.Asin(distance) / MathF.PI / distance;
        int from = Sample(face, x * bulge, y * bulge);

        float depth = MathF.Sqrt(1 - distance * distance);
        float lit = -0.62f * y - 0.12f * x + 0.77f * depth;
        float shade = Math.Min(1.04f, 0.62f + 0.46f * lit) * (1 - 0.25f * Step(0.8f, 1, distance));
        float rim = Step(0.935f, 0.96f, distance);
        shade *= 1 - 0.5f * rim;

        // Light thrown back from below keeps black balls visible on dark ground.
        float back = Step(0.55f, 0.93f, distance) * (1 - 0.6f * rim) * (0.1f + 0.2f * Step(0, 1, y));
        float sheen = 0.16f * Step(0.1f, -0.9f, y) * Step(1, 0.85f, distance);
        float white = 1 - (1 - back) * (1 - sheen) * (1 - Highlight(x, y));

        for (int channel = 0; channel < 3; channel++)
        {
            float colour = face.Pixels[from + channel] * shade;
            ball.Pixels[at + channel] = (byte)Math.Clamp(colour + (255 - colour) * white + 0.5f, 0, 255);
        }
        ball.Pixels[at + 3] = 255;
    }

    static float Highlight(float x, float y)
    {
        const float Cos = 0.9f, Sin = -0.436f;
        float along = ((x + 0.34f) * Cos + (y + 0.66f) * Sin) / 0.25f;
        float across = ((y + 0.66f) * Cos - (x + 0.34f) * Sin) / 0.115f;
        return 0.85f * Step(1, 0.85f, MathF.Sqrt(along * along + across * across));
    }

    static int Sample(Picture face, float x, float y)
    {
        int column = Math.Clamp((int)((x + 1) / 2 * face.Width), 0, face.Width - 1);
        int row = Math.Clamp((int)((y + 1) / 2 * face.Height), 0, face.Height - 1);
        return (row * face.Width + column) * 4;
    }

    /// <summary>0 at one value, 1 at the other, soft between.</summary>
    static float Step(float from, float to, float value)
    {
        float part = Math.Clamp((value - from) / (to - from), 0, 1);
        return part * part * (3 - 2 * part);
    }
}
