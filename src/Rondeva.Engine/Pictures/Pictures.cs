using System.Diagnostics;
using System.Globalization;
using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A picture, or a part of a shared sheet. Its pixels are read when it is first drawn.</summary>
public sealed class Picture
{
    internal Picture(Sheet sheet, Vector2 corner, Vector2 size) => (Sheet, Corner, Size) = (sheet, corner, size);

    internal Sheet Sheet { get; }
    internal Vector2 Corner { get; }

    /// <summary>In pixels.</summary>
    public Vector2 Size { get; }

    /// <summary>The same picture in a smaller form. The smallest is never let go.</summary>
    internal Picture? Small { get; init; }

    /// <summary>Where a point of the picture, 0..1 from its upper left, lies on the sheet.</summary>
    internal Vector2 OnSheet(Vector2 part) => (Corner + Size * part) / Sheet.Size;

    /// <summary>The smallest form that is large enough. Until it has been read a smaller one serves, but nobody shall see it blurred.</summary>
    internal Picture For(float pixels)
    {
        if (Small is null)
            return this;
        if (pixels <= Small.Size.Y)
            return Small.For(pixels);
        var blurs = pixels > 2 * Small.Size.Y;
        return Pictures.Want(Sheet, blurs) ? this : Small.For(blurs ? 0 : pixels);
    }
}

/// <summary>The game's pictures by name. A name that has none gives none.</summary>
public static class Pictures
{
    /// <summary>Seconds after which a large form that nobody has seen is let go: all that there are would fill the graphics card.</summary>
    const double Kept = 10;

    /// <summary>Reading more at the same time would keep the processor from drawing.</summary>
    const int AtOnce = 4;

    /// <summary>Longer side of the player's own pictures: as large as a marble is ever shown.</summary>
    const int LongestOwn = 1024;

    /// <summary>A page may open that much later, and is whole from its first frame on. Large photographs take longer, and come when they come.</summary>
    static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(50);

    /// <summary>What is left of it. The very first frame waits as long as it takes.</summary>
    static TimeSpan patience = TimeSpan.FromMinutes(1);

    static readonly Dictionary<string, Picture> shared = [];
    static readonly Dictionary<string, Picture?> single = [];
    static readonly Dictionary<string, (DateTime Written, Picture? Picture)> files = [];

    /// <summary>What is still to be read. Nothing is taken before there is a window to see it in.</summary>
    static readonly List<Sheet> asked = [];

    /// <summary>The large forms. A smaller one serves until they have been read again.</summary>
    static readonly List<Sheet> passing = [];

    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "assets", "pictures");

    /// <summary>Names that will be looked for. They are read while the player still looks around, so that none is missing when they are shown.</summary>
    public static Queue<string> Expected { get; set; } = [];

    public static Picture? Find(string name)
    {
        if (shared.Count == 0)
            ReadSheets();
        return shared.GetValueOrDefault(name) ?? Single(name);
    }

    /// <summary>The same picture in its largest form, for the few places that show one alone.</summary>
    public static Picture? FindLarge(string name) => Single("large/" + name, Find(name)) ?? Find(name);

    /// <summary>A picture file of the player's, read again only once it has changed. A virus scanner may hold a new one for a moment.</summary>
    public static Picture? FromFile(string path)
    {
        var written = File.GetLastWriteTimeUtc(path);
        if (!files.TryGetValue(path, out var known) || known.Written != written
            || known.Picture is null && (DateTime.UtcNow - written).Duration() < TimeSpan.FromSeconds(5))
        {
            known.Picture?.Sheet.Unload();
            known.Picture?.Small?.Sheet.Unload();
            files[path] = known = (written, Open(path, longest: LongestOwn));
        }
        return known.Picture is { Small.Sheet.IsBroken: true } ? null : known.Picture;
    }

    static Picture? Single(string name, Picture? small = null) =>
        single.TryGetValue(name, out var picture) ? picture : single[name] = Open(Path.Combine(Folder, name + ".png"), small);

    /// <summary>What has no smaller form yet gets one half as wide. In most windows, lists of tracks and modes show no larger one.</summary>
    static Picture? Open(string path, Picture? small = null, int longest = int.MaxValue)
    {
        if (!File.Exists(path) || PictureHead.SizeOf(path) is not { } full)
            return null;
        var (size, sheet) = (Photograph.Fit(full, longest), new Sheet(Read));
        passing.Add(sheet);
        if (small is null)
            asked.Add((small = new(new(Read, isHalf: true), default, size / 2)).Sheet);
        return new(sheet, default, size) { Small = small };

        Raylib_cs.Image Read() => longest == int.MaxValue ? PictureFile.Load(path) : Photograph.Read(path, longest);
    }

    /// <summary>Reads what every page is made of, and small marbles, while the window still opens. Then it can be taken.</summary>
    internal static Sheet[] Prepare()
    {
        Find("");
        Sheet[] sheets = [.. asked];
        asked.Clear();
        foreach (var sheet in sheets)
            sheet.Read();
        return sheets;
    }

    /// <summary>Whether it can be drawn now. If not, it soon will be, and at once if it is missed.</summary>
    internal static bool Want(Sheet sheet, bool isMissed = true)
    {
        sheet.Seen = Clock.RealNow;
        if (sheet.Id == 0 && !sheet.IsBroken)
        {
            sheet.IsMissed |= isMissed;
            if (isMissed)
                sheet.Read();
            if (!asked.Contains(sheet))
                asked.Add(sheet);
        }
        return sheet.Id != 0;
    }

    /// <summary>Takes what has been read, a little in each frame. What is missed goes first.</summary>
    internal static void Take()
    {
        if (asked.Count < AtOnce && Expected.TryDequeue(out var name))
            Find(name);
        var end = Stopwatch.GetTimestamp() + Stopwatch.Frequency / 500;
        foreach (var sheet in asked.OrderBy(sheet => !sheet.IsMissed).Take(AtOnce).ToArray())
        {
            sheet.Read();
            if (sheet.IsRead && Stopwatch.GetTimestamp() < end)
                Take(sheet);
        }
        foreach (var sheet in passing)
            if (sheet.Id != 0 && sheet.Seen < Clock.RealNow - Kept)
                sheet.Unload();
    }

    static void Take(Sheet sheet)
    {
        asked.Remove(sheet);
        sheet.Take();
    }

    /// <summary>Waits a moment for what was missed in the frame that was drawn last. Once any of that has come, it has to be drawn again.</summary>
    internal static bool TakeMissed()
    {
        Sheet[] missed = [.. asked.Where(sheet => sheet.IsMissed)];
        var start = Stopwatch.GetTimestamp();
        foreach (var sheet in missed)
            if (sheet.IsReadWithin(patience - Stopwatch.GetElapsedTime(start)))
                Take(sheet);
        patience = missed.Length == 0 ? Patience : patience - Stopwatch.GetElapsedTime(start);
        return missed.Any(sheet => sheet.Id != 0);
    }

    internal static void TakeAll()
    {
        while (asked.Count > 0)
            Take(asked[0]);
    }

    static void ReadSheets()
    {
        var list = Path.Combine(Folder, "pictures.tsv");
        if (!File.Exists(list))
            return;
        Dictionary<string, Sheet> named = [];
        foreach (var line in File.ReadLines(list))
        {
            var words = line.Split('\t');
            if (words.Length < 6 || !float.TryParse(words[2], CultureInfo.InvariantCulture, out _))
                continue;
            float Number(int word) => float.Parse(words[word], CultureInfo.InvariantCulture);
            var small = shared.GetValueOrDefault(words[0]);
            if (!named.TryGetValue(words[1], out var sheet))
            {
                named[words[1]] = sheet = new Sheet(Path.Combine(Folder, words[1]));
                // What has smaller copies isn't read before they are too small.
                (small is null ? asked : passing).Add(sheet);
            }
            shared[words[0]] = new Picture(sheet, new(Number(2), Number(3)), new(Number(4), Number(5))) { Small = small };
        }
    }
}
