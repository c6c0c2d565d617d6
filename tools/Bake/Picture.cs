using System.Runtime.InteropServices;
using SkiaSharp;

namespace Rondeva.Bake;

/// <summary>Pixels of red, green, blue and a straight (not multiplied) alpha.</summary>
sealed class Picture(int width, int height)
{
    public readonly int Width = width;
    public readonly int Height = height;
    public readonly byte[] Pixels = new byte[width * height * 4];

    public static Picture Draw(int width, int height, Action<SKCanvas> draw)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        draw(surface.Canvas);
        var picture = new Picture(width, height);
        var pin = GCHandle.Alloc(picture.Pixels, GCHandleType.Pinned);
        surface.ReadPixels(picture.Info, pin.AddrOfPinnedObject(), width * 4, 0, 0);
        pin.Free();
        return picture;
    }

    SKImageInfo Info => new(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);

    public SKImage ToImage() => SKImage.FromPixelCopy(Info, Pixels, Width * 4);

    /// <summary>Averages blocks of pixels, weighing colours by how opaque they are.</summary>
    public Picture Shrink(int factor)
    {
        var small = new Picture(Width / factor, Height / factor);
        for (var y = 0; y < small.Height; y++)
            for (var x = 0; x < small.Width; x++)
            {
                int red = 0, green = 0, blue = 0, alpha = 0;
                for (var down = 0; down < factor; down++)
                {
                    var from = ((y * factor + down) * Width + x * factor) * 4;
                    for (var i = from; i < from + factor * 4; i += 4)
                    {
                        int weight = Pixels[i + 3];
                        red += Pixels[i] * weight;
                        green += Pixels[i + 1] * weight;
                        blue += Pixels[i + 2] * weight;
                        alpha += weight;
                    }
                }
                if (alpha == 0)
                    continue;
                var to = (y * small.Width + x) * 4;
                small.Pixels[to] = (byte)(red / alpha);
                small.Pixels[to + 1] = (byte)(green / alpha);
                small.Pixels[to + 2] = (byte)(blue / alpha);
                small.Pixels[to + 3] = (byte)(alpha / (factor * factor));
            }
        return small;
    }

    public void Put(Picture other, int left, int top)
    {
        for (var y = 0; y < other.Height; y++)
            Array.Copy(other.Pixels, y * other.Width * 4, Pixels, ((top + y) * Width + left) * 4, other.Width * 4);
    }

    /// <summary>Spreads colours into the clear pixels around them, so that shrinking on the graphics card draws no dark seams.</summary>
    public void Bleed(int distance)
    {
        var known = new bool[Width * Height];
        for (var i = 0; i < known.Length; i++)
            known[i] = Pixels[i * 4 + 3] > 0;
        var found = new List<int>();
        for (var round = 0; round < distance; round++)
        {
            found.Clear();
            for (var y = 1; y < Height - 1; y++)
                for (var x = 1; x < Width - 1; x++)
                {
                    var i = y * Width + x;
                    if (known[i])
                        continue;
                    var from = known[i - 1] ? i - 1 : known[i + 1] ? i + 1 : known[i - Width] ? i - Width : known[i + Width] ? i + Width : -1;
                    if (from < 0)
                        continue;
                    Array.Copy(Pixels, from * 4, Pixels, i * 4, 3);
                    found.Add(i);
                }
            foreach (var i in found)
                known[i] = true;
        }
    }
}
