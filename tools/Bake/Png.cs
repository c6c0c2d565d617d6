using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using SkiaSharp;

namespace Rondeva.Bake;

static class Png
{
    static readonly SKPngEncoderOptions smallest = new(SKPngEncoderFilterFlags.AllFilters, 9);

    public static void Save(Picture picture, string path) => File.WriteAllBytes(path, Encode(picture));

    public static byte[] Encode(Picture picture)
    {
        using var image = picture.ToImage();
        using var pixels = image.PeekPixels();
        using var data = pixels.Encode(smallest)!;
        return data.ToArray();
    }

    /// <summary>Saves with 256 colours, in a third of the space.</summary>
    public static void SaveSmall(Picture picture, string path)
    {
        var palette = new Palette(picture);
        using var file = File.Create(path);
        file.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        var header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, picture.Width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), picture.Height);
        header[8] = 8;
        header[9] = 3;
        WriteChunk(file, "IHDR", header);
        WriteChunk(file, "PLTE", [.. palette.Colours.SelectMany(colour => colour.Take(3))]);
        WriteChunk(file, "tRNS", [.. palette.Colours.Select(colour => colour[3])]);

        var packed = new MemoryStream();
        using (var packing = new ZLibStream(packed, CompressionLevel.SmallestSize, true))
            for (var row = 0; row < picture.Height; row++)
            {
                packing.WriteByte(0);
                packing.Write(palette.Indexes, row * picture.Width, picture.Width);
            }
        WriteChunk(file, "IDAT", packed.ToArray());
        WriteChunk(file, "IEND", []);
    }

    static void WriteChunk(Stream file, string name, byte[] data)
    {
        var length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, data.Length);
        file.Write(length);
        byte[] named = [.. Encoding.ASCII.GetBytes(name), .. data];
        file.Write(named);
        var check = new byte[4];
        BinaryPrimitives.WriteUInt32BigEndian(check, Check(named));
        file.Write(check);
    }

    /// <summary>The check sum (CRC-32) that closes every part of the file.</summary>
    static uint Check(byte[] data)
    {
        var sum = uint.MaxValue;
        foreach (var part in data)
        {
            sum ^= part;
            for (var bit = 0; bit < 8; bit++)
                sum = (sum & 1) != 0 ? sum >> 1 ^ 0xEDB88320 : sum >> 1;
        }
        return ~sum;
    }
}
