using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>The game's type. Each letter is drawn for the size at which it shows, so it is sharp at any size.</summary>
sealed unsafe class Letters(Batch batch)
{
    /// <summary>Up to here, letters are shown pixel by pixel as they were drawn.</summary>
    public const int Exact = 64;

    const int Smallest = 1024;
    const int Largest = 4096;
    const int Measured = 128;

    readonly Dictionary<(int Letter, int Pixels), Letter> letters = [];
    readonly Dictionary<int, (int? Font, float Advance)> measured = [];
    readonly List<byte[]> fonts = [];
    Texture2D sheet;
    int side = Smallest / 2;
    int x, y, row;

    public uint Sheet => sheet.Id;

    /// <summary>Few sizes are drawn: a text that grows or shrinks goes through them in steps.</summary>
    public static int PixelSize(float pixels) => pixels switch
    {
        < Exact => (int)MathF.Round(pixels),
        < 128 => (int)MathF.Ceiling(pixels / 8) * 8,
        // A new size of these takes as long as a whole frame.
        _ => Math.Min((int)MathF.Ceiling(pixels / 64) * 64, 384),
    };

    public void Open(string folder)
    {
        foreach (var name in File.ReadLines(Path.Combine(folder, "fonts.txt")).Where(line => line.Trim() != ""))
            fonts.Add(File.ReadAllBytes(Path.Combine(folder, name.Trim())));
        NewSheet();
    }

    public float Width(string text)
    {
        var width = 0f;
        foreach (var rune in text.EnumerateRunes())
            width += Advance(rune.Value);
        return width;
    }

    /// <summary>For a text of size 1. All digits are as wide as a 0, so that numbers don't jump about when they change.</summary>
    public float Advance(int letter) => Measure(IsDigit(letter) ? '0' : letter).Advance;

    /// <summary>One of the fonts has it.</summary>
    public bool Has(int letter) => Measure(letter).Font is not null;

    static bool IsDigit(int letter) => letter is >= '0' and <= '9';

    public Letter Find(int letter, int pixels)
    {
        if (letters.TryGetValue((letter, pixels), out var found))
            return found;
        // What no font has is seen as a question mark, not as a gap.
        if (Measure(letter).Font is not { } font)
            return Find('?', pixels);
        var glyph = Load(font, letter, pixels);
        var image = glyph->Image;
        found = image.Width > 0 && image.Height > 0 ? Put(glyph) : default;
        if (IsDigit(letter))
            found = found with { Offset = found.Offset + new Vector2((Advance('0') - Measure(letter).Advance) * pixels / 2, 0) };
        Raylib.UnloadFontData(glyph, 1);
        return letters[(letter, pixels)] = found;
    }

    (int? Font, float Advance) Measure(int letter)
    {
        if (measured.TryGetValue(letter, out var known))
            return known;
        for (var font = 0; font < fonts.Count; font++)
        {
            var glyph = Load(font, letter, Measured);
            var advance = glyph->AdvanceX;
            Raylib.UnloadFontData(glyph, 1);
            if (advance > 0)
                return measured[letter] = (font, (float)advance / Measured);
        }
        return measured[letter] = letter == '?' ? (0, 0.5f) : (null, Measure('?').Advance);
    }

    GlyphInfo* Load(int font, int letter, int pixels)
    {
        fixed (byte* data = fonts[font])
            return Raylib.LoadFontData(data, fonts[font].Length, pixels, &letter, 1, FontType.Default);
    }

    Letter Put(GlyphInfo* glyph)
    {
        var (width, height) = (glyph->Image.Width, glyph->Image.Height);
        if (x + width + 2 > side)
            (x, y, row) = (0, y + row + 2, 0);
        while (y + height + 2 > side || width + 2 > side)
        {
            letters.Clear();
            NewSheet();
        }
        var pixels = new Color[width * height];
        var cover = (byte*)glyph->Image.Data;
        for (var i = 0; i < pixels.Length; i++)
            pixels[i] = new Color(cover[i], cover[i], cover[i], cover[i]);
        Raylib.UpdateTextureRec(sheet, new Rectangle(x, y, width, height), pixels);
        var corner = new Vector2(x, y);
        x += width + 2;
        row = Math.Max(row, height);
        return new(new(glyph->OffsetX, glyph->OffsetY), new(width, height), corner / side, (corner + new Vector2(width, height)) / side);
    }

    /// <summary>Starts again on a larger one, as long as there are larger ones.</summary>
    void NewSheet()
    {
        batch.Flush();
        side = Math.Min(side * 2, Largest);
        if (sheet.Id != 0)
            Raylib.UnloadTexture(sheet);
        var empty = Raylib.GenImageColor(side, side, new Color(0, 0, 0, 0));
        sheet = Raylib.LoadTextureFromImage(empty);
        Raylib.UnloadImage(empty);
        Raylib.SetTextureFilter(sheet, TextureFilter.Bilinear);
        (x, y, row) = (0, 0, 0);
    }
}

readonly record struct Letter(Vector2 Offset, Vector2 Size, Vector2 UpperLeft, Vector2 LowerRight);
