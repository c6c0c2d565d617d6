using System.Buffers.Binary;
using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Looks at the head of a picture file before its pixels are read: a small file can hold a picture that fills the memory.</summary>
static class PictureHead
{
    const int LargestFile = 64 << 20;
    const int LargestSide = 8192;

    /// <summary>Width and height; none for anything but a PNG or JPEG file of a sane size.</summary>
    public static Vector2? SizeOf(string path)
    {
        try
        {
            using var file = File.OpenRead(path);
            var head = new byte[24];
            if (file.Length > LargestFile || file.ReadAtLeast(head, head.Length, false) < head.Length)
                return null;
            var (width, height) = head.AsSpan(1, 3).SequenceEqual("PNG"u8) ? (Number(head, 16, 4), Number(head, 20, 4)) : OfJpeg(file, head);
            return width is > 0 and <= LargestSide && height is > 0 and <= LargestSide ? new(width, height) : null;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Can't read {path}: {fault.Message}");
            return null;
        }
    }

    /// <summary>Goes from part to part until one tells the size.</summary>
    static (int Width, int Height) OfJpeg(Stream file, byte[] head)
    {
        if (head[0] != 0xFF || head[1] != 0xD8)
            return default;
        for (file.Position = 2; file.ReadAtLeast(head.AsSpan(0, 9), 9, false) == 9 && head[0] == 0xFF; file.Position += Number(head, 2, 2) - 7)
            if (head[1] is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return (Number(head, 7, 2), Number(head, 5, 2));
        return default;
    }

    static int Number(byte[] bytes, int at, int length) =>
        length == 2 ? BinaryPrimitives.ReadUInt16BigEndian(bytes.AsSpan(at)) : BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at));
}
