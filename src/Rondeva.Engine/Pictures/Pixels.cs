using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>A picture as a field of colours, row by row from the upper left, to make others of. Needs no window.</summary>
public sealed class Pixels(int width, int height)
{
    public int Width => width;

    public int Height => height;

    public Colour[] All { get; } = new Colour[width * height];

    /// <summary>Reads a file of the player's, made smaller where it is larger than needed. None for what is no picture.</summary>
    public static unsafe Pixels? Open(string path, int longest)
    {
        if (PictureHead.SizeOf(path) is null)
            return null;
        var image = Photograph.Read(path, longest);
        if (image.Width <= 0)
            return null;
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var pixels = new Pixels(image.Width, image.Height);
        new ReadOnlySpan<Colour>(image.Data, pixels.All.Length).CopyTo(pixels.All);
        Raylib.UnloadImage(image);
        return pixels;
    }

    /// <summary>Half as wide and high, with soft edges.</summary>
    public Pixels Half()
    {
        var half = new Pixels(width / 2, height / 2);
        for (var y = 0; y < half.Height; y++)
            for (var x = 0; x < half.Width; x++)
            {
                var sum = Vector4.Zero;
                for (var i = 0; i < 4; i++)
                {
                    var colour = All[(2 * y + i / 2) * width + 2 * x + i % 2];
                    // What can't be seen has no colour to add.
                    sum += new Vector4(colour.R * colour.A, colour.G * colour.A, colour.B * colour.A, colour.A);
                }
                var cover = Math.Max(1, sum.W);
                half.All[y * half.Width + x] = new((byte)(sum.X / cover), (byte)(sum.Y / cover), (byte)(sum.Z / cover), (byte)(sum.W / 4));
            }
        return half;
    }

    /// <summary>Writes a PNG file, as a whole or not at all.</summary>
    public unsafe void Save(string path)
    {
        var unfinished = path + ".new";
        try
        {
            fixed (Colour* data = All)
                PictureFile.Save(ImageOf(data), unfinished);
        }
        catch
        {
            File.Delete(unfinished);
            throw;
        }
        Patience.Try(() => File.Move(unfinished, path, true));
    }

    /// <summary>To draw it. The one before is given back. None without a window.</summary>
    public unsafe Picture? Show(Picture? before)
    {
        before?.Sheet.Unload();
        if (!Window.IsOpen)
            return null;
        fixed (Colour* data = All)
            return new(new Sheet(ImageOf(data)), default, new(width, height));
    }

    unsafe Raylib_cs.Image ImageOf(Colour* data) =>
        new() { Data = data, Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
}
