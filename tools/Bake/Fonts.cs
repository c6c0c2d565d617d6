using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;
using SkiaSharp;

namespace Rondeva.Bake;

/// <summary>Unpacks the packages' web fonts into the plain font files that the game reads.</summary>
static class Fonts
{
    /// <summary>In order of preference: a character is taken from the first file that has it.</summary>
    static readonly (string Package, string Name)[] wanted =
    [
        ("fredoka", "fredoka-latin-600"),
        ("fredoka", "fredoka-latin-ext-600"),
        ("m-plus-rounded-1c", "m-plus-rounded-1c-greek-800"),
        ("m-plus-rounded-1c", "m-plus-rounded-1c-greek-ext-800"),
        ("m-plus-rounded-1c", "m-plus-rounded-1c-cyrillic-800"),
        ("m-plus-rounded-1c", "m-plus-rounded-1c-cyrillic-ext-800"),
        ("m-plus-rounded-1c", "m-plus-rounded-1c-latin-ext-800"),
    ];

    const string Needed =
        "ABCXYZabcxyz0123456789 !\"#%&'()*+,-./:;<=>?@[]_{}|~–—“”„‘’‚…€£×·•°«»¡¿" +
        "ÀÁÂÃÄÅĀĂĄÆÇĆĈĊČĎĐÐÈÉÊËĒĔĖĘĚĜĞĠĢĤĦÌÍÎÏĨĪĮİıĴĶĹĻĽĿŁÑŃŅŇŊÒÓÔÕÖŌŎŐØŒŔŖŘŚŜŞŠȘßŢŤŦȚÞÙÚÛÜŨŪŬŮŰŲŴŶŸÝŹŻŽ" +
        "àáâãäåāăąæçćĉċčďđðèéêëēĕėęěĝğġģĥħìíîïĩīįĵķĺļľŀłñńņňŋòóôõöōŏőøœŕŗřśŝşšșţťŧțþùúûüũūŭůűųŵŷÿýźżžẀẁẂẃẄẅỲỳ" +
        "ΑΒΓΔΕΖΗΘΙΚΛΜΝΞΟΠΡΣΤΥΦΧΨΩαβγδεζηθικλμνξοπρσςτυφχψωΆΈΉΊΌΎΏάέήίόύώϊϋΐΰΪΫ" +
        "АБВГДЕЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯабвгдежзийклмнопрстуфхцчшщъыьэюяЁёЂђЃѓЄєЅѕІіЇїЈјЉљЊњЋћЌќЎўЏџҐґ";

    public static void Unpack()
    {
        var folder = Path.Combine(Art.Root, "assets", "fonts");
        Directory.CreateDirectory(folder);
        var missing = Needed.ToHashSet();
        byte[]? model = null;
        foreach (var (package, name) in wanted)
        {
            var font = Unpack(File.ReadAllBytes(Art.Package("@fontsource", package, "files", name + "-normal.woff")));
            if (model is null)
                model = font;
            else
                MatchHeight(font, model);
            File.WriteAllBytes(Path.Combine(folder, name + ".ttf"), font);
            File.Copy(Art.Package("@fontsource", package, "LICENSE"), Path.Combine(folder, $"LICENSE-{package}.txt"), true);
            using var typeface = SKTypeface.FromData(SKData.CreateCopy(font));
            using var glyphs = new SKFont(typeface);
            missing.RemoveWhere(character => glyphs.ContainsGlyph(character));
        }
        File.WriteAllLines(Path.Combine(folder, "fonts.txt"), wanted.Select(font => font.Name + ".ttf"));
        if (missing.Count > 0)
            throw new InvalidDataException($"No font has {string.Concat(missing)}");
    }

    /// <summary>
    /// The game sizes a font by its line height, which differs between families.
    /// With the same line the second family stands as high as the first, on the same ground.
    /// </summary>
    static void MatchHeight(byte[] font, byte[] model)
    {
        const int UnitsPerEm = 18, Ascent = 4, Descent = 6;
        var scale = (float)Read(font, "head", UnitsPerEm) / Read(model, "head", UnitsPerEm);
        foreach (var field in (int[])[Ascent, Descent])
            BinaryPrimitives.WriteInt16BigEndian(font.AsSpan(Table(font, "hhea") + field), (short)MathF.Round(Read(model, "hhea", field) * scale));
    }

    static short Read(byte[] font, string table, int field) => BinaryPrimitives.ReadInt16BigEndian(font.AsSpan(Table(font, table) + field));

    static int Table(byte[] font, string name)
    {
        var listed = font.AsSpan().IndexOf(Encoding.ASCII.GetBytes(name));
        return BinaryPrimitives.ReadInt32BigEndian(font.AsSpan(listed + 8));
    }

    /// <summary>A web font (WOFF 1) is a plain font whose tables are packed one by one.</summary>
    static byte[] Unpack(ReadOnlySpan<byte> packed)
    {
        const int PackedHeader = 44, PackedEntry = 20, Header = 12, Entry = 16;
        int count = BinaryPrimitives.ReadUInt16BigEndian(packed[12..]);
        var font = new byte[BinaryPrimitives.ReadUInt32BigEndian(packed[16..])];
        packed.Slice(4, 4).CopyTo(font);
        var power = 1 << (int)Math.Log2(count);
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(4), (ushort)count);
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(6), (ushort)(power * 16));
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(8), (ushort)Math.Log2(power));
        BinaryPrimitives.WriteUInt16BigEndian(font.AsSpan(10), (ushort)((count - power) * 16));

        var next = Header + count * Entry;
        for (var i = 0; i < count; i++)
        {
            var entry = packed.Slice(PackedHeader + i * PackedEntry, PackedEntry);
            var offset = BinaryPrimitives.ReadInt32BigEndian(entry[4..]);
            var packedLength = BinaryPrimitives.ReadInt32BigEndian(entry[8..]);
            var length = BinaryPrimitives.ReadInt32BigEndian(entry[12..]);
            var table = font.AsSpan(next, length);
            if (packedLength < length)
                using (var unpacking = new ZLibStream(new MemoryStream(packed.Slice(offset, packedLength).ToArray()), CompressionMode.Decompress))
                    unpacking.ReadExactly(table);
            else
                packed.Slice(offset, length).CopyTo(table);

            var listed = font.AsSpan(Header + i * Entry);
            entry[..4].CopyTo(listed);
            entry.Slice(16, 4).CopyTo(listed[4..]);
            BinaryPrimitives.WriteInt32BigEndian(listed[8..], next);
            BinaryPrimitives.WriteInt32BigEndian(listed[12..], length);
            next += (length + 3) / 4 * 4;
        }
        return font;
    }
}
