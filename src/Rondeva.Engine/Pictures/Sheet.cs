using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>A picture in graphics memory, whole or half as wide. Its file is read while the game goes on.</summary>
sealed class Sheet(Func<Raylib_cs.Image> read, bool isHalf = false)
{
    static int made;

    Task<Raylib_cs.Image>? reading;
    Texture2D texture;

    public Sheet(string path) : this(() => PictureFile.Load(path)) { }

    public Sheet(Raylib_cs.Image image) : this(() => Raylib.ImageCopy(image)) => Take();

    /// <summary>Begins to read, unless it has begun.</summary>
    public void Read() => reading ??= Task.Run(() => Prepare(read()));

    /// <summary>Each has its own.</summary>
    public int Number { get; } = ++made;

    /// <summary>0 until the picture has been taken.</summary>
    public uint Id => texture.Id;

    /// <summary>Something would have been drawn with it, and nothing nearly as good is there.</summary>
    public bool IsMissed { get; set; }

    /// <summary>When it was taken, or last drawn with.</summary>
    public double Seen { get; set; }

    public Vector2 Size => Id == 0 ? Vector2.One : new(texture.Width, texture.Height);

    public bool IsRead => reading is { IsCompleted: true };

    public bool IsReadWithin(TimeSpan patience) => reading!.Wait(patience > TimeSpan.Zero ? patience : TimeSpan.Zero);

    /// <summary>The file holds no picture.</summary>
    public bool IsBroken => IsRead && reading!.Result.Width == 0;

    /// <summary>Hands it to the graphics card, and waits for the file if need be.</summary>
    public void Take()
    {
        Read();
        if (reading!.Result is not { Width: > 0 } image)
            return;
        texture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
        Seen = Clock.RealNow;
    }

    Raylib_cs.Image Prepare(Raylib_cs.Image image)
    {
        if (image.Width == 0)
            return image;
        // Colour and cover are multiplied once, here: otherwise smaller copies of a picture get dark edges.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        if (isHalf)
            Raylib.ImageResize(ref image, (image.Width + 1) / 2, (image.Height + 1) / 2);
        Raylib.ImageAlphaPremultiply(ref image);
        return WithSmallerCopies(image);
    }

    /// <summary>Adds the picture at half its size, at a quarter and so on, which graphics cards take behind each other.</summary>
    static unsafe Raylib_cs.Image WithSmallerCopies(Raylib_cs.Image image)
    {
        List<(int Width, int Height)> sizes = [(image.Width, image.Height)];
        while (sizes[^1] is var (wide, high) && (wide > 1 || high > 1))
            sizes.Add((Math.Max(1, wide / 2), Math.Max(1, high / 2)));
        var pixels = (byte*)Raylib.MemAlloc((uint)(4 * sizes.Sum(size => size.Width * size.Height)));
        Buffer.MemoryCopy(image.Data, pixels, 4L * image.Width * image.Height, 4L * image.Width * image.Height);
        Raylib.UnloadImage(image);
        var larger = pixels;
        for (var copy = 1; copy < sizes.Count; copy++)
        {
            var smaller = larger + 4 * sizes[copy - 1].Width * sizes[copy - 1].Height;
            Halve(larger, sizes[copy - 1], smaller, sizes[copy]);
            larger = smaller;
        }
        return image with { Data = pixels, Mipmaps = sizes.Count };
    }

    static unsafe void Halve(byte* from, (int Width, int Height) size, byte* to, (int Width, int Height) half)
    {
        var (right, below) = (size.Width > 1 ? 4 : 0, size.Height > 1 ? 4 * size.Width : 0);
        for (var y = 0; y < half.Height; y++)
            for (var x = 0; x < half.Width; x++)
            {
                var four = from + 4 * (2 * y * size.Width + 2 * x);
                for (var channel = 0; channel < 4; channel++, four++)
                    *to++ = (byte)((four[0] + four[right] + four[below] + four[right + below] + 2) / 4);
            }
    }

    /// <summary>It is read again once it is wanted.</summary>
    public void Unload()
    {
        if (Id != 0)
            Raylib.UnloadTexture(texture);
        (texture, reading, IsMissed) = (default, null, false);
    }
}
