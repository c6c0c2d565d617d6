using System.Buffers.Binary;
using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Looks at the head of a picture file before its pixels are read: a small file can hold a picture that fills the memory.</summary>
static class PictureHead
{
    const int LargestFile = 64 << 20;

    /// <summary>The largest that phones take. Reading one takes two thirds of a gigabyte for a moment.</summary>
    const long MostPixels = 12032 * 9024;

    /// <summary>Width and height of it upright; none for anything but a PNG or JPEG file of a sane size.</summary>
    public static Vector2? SizeOf(string path) => Read(path) is var (size, way) ? way.Quarters % 2 == 0 ? size : new(size.Y, size.X) : null;

    /// <summary>What makes it upright. Phones save every photograph as if they had been held sideways, and say how they were held.</summary>
    public static (bool Mirrored, int Quarters) WayUp(string path) => Read(path)?.WayUp ?? default;

    static (Vector2 Size, (bool Mirrored, int Quarters) WayUp)? Read(string path)
    {
        try
        {
            // Opening a pipe would wait for somebody to write. It has no length, wherever a link leads.
            if ((File.ResolveLinkTarget(path, true) as FileInfo ?? new(path)).Length == 0)
                return null;
            using var file = File.OpenRead(path);
            var head = new byte[24];
            if (file.Length > LargestFile || file.ReadAtLeast(head, head.Length, false) < head.Length)
                return null;
            var (width, height, held) = head.AsSpan(1, 3).SequenceEqual("PNG"u8) ? (Number(head, 16, 4), Number(head, 20, 4), 1) : OfJpeg(file, head);
            if (width <= 0 || height <= 0 || (long)width * height > MostPixels)
                return null;
            return (new(width, height), (held is 2 or 4 or 5 or 7, held switch { 3 or 4 => 2, 6 or 7 => 1, 5 or 8 => 3, _ => 0 }));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Can't read {path}: {fault.Message}");
            return null;
        }
    }

    /// <summary>Goes from part to part until one tells the size.</summary>
    static (int Width, int Height, int Held) OfJpeg(Stream file, byte[] head)
    {
        if (head[0] != 0xFF || head[1] != 0xD8)
            return default;
        var held = 1;
        for (var at = 2L; ; at += 2 + Number(head, 2, 2))
        {
            file.Position = at;
            if (file.ReadAtLeast(head.AsSpan(0, 9), 9, false) < 9 || head[0] != 0xFF)
                return default;
            if (head[1] is >= 0xC0 and <= 0xCF and not (0xC4 or 0xC8 or 0xCC))
                return (Number(head, 7, 2), Number(head, 5, 2), held);
            if (head[1] != 0xE1)
                continue;
            file.Position = at + 4;
            var notes = new byte[Math.Max(0, Number(head, 2, 2) - 2)];
            held = Held(notes.AsSpan(0, file.ReadAtLeast(notes, notes.Length, false))) ?? held;
        }
    }

    /// <summary>Looks through the camera's notes for how it was held: 1 to 8, where 1 is upright.</summary>
    static int? Held(ReadOnlySpan<byte> notes)
    {
        if (notes.Length < 14 || !notes.StartsWith("Exif\0\0"u8))
            return null;
        var all = notes[6..];
        var isLittle = all[0] == 'I';
        int Short(ReadOnlySpan<byte> at) => isLittle ? BinaryPrimitives.ReadUInt16LittleEndian(at) : BinaryPrimitives.ReadUInt16BigEndian(at);
        var first = isLittle ? BinaryPrimitives.ReadUInt32LittleEndian(all[4..]) : BinaryPrimitives.ReadUInt32BigEndian(all[4..]);
        for (var note = first + 2L; note + 12 <= all.Length; note += 12)
            if (Short(all[(int)note..]) == 0x112)
                return Short(all[(int)(note + 8)..]);
        return null;
    }

    static int Number(byte[] bytes, int at, int length) =>
        length == 2 ? BinaryPrimitives.ReadUInt16BigEndian(bytes.AsSpan(at)) : BinaryPrimitives.ReadInt32BigEndian(bytes.AsSpan(at));
}
