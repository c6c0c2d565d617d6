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

    /// <summary>The same picture half as wide, which lies on a sheet with many others: a race shows a hundred marbles.</summary>
    internal Picture? Small { get; init; }

    /// <summary>Where a point of the picture, 0..1 from its upper left, lies on the sheet.</summary>
    internal Vector2 Place(Vector2 part) => (Corner + Size * part) / Sheet.Size;

    /// <summary>The small one wherever it is large enough, and until the other has been read.</summary>
    internal Picture For(float pixels)
    {
        if (Small is null || pixels > Small.Size.Y && Pictures.Want(Sheet))
            return this;
        return Small;
    }
}

/// <summary>The game's pictures by name. A name that has none gives none.</summary>
public static class Pictures
{
    /// <summary>Seconds after which a large form that nobody has seen is let go: all that there are would fill the graphics card.</summary>
    const double Kept = 10;

    /// <summary>Longer side of the player's own pictures: as large as a marble is ever shown.</summary>
    const int LongestOwn = 1024;

    static readonly Dictionary<string, Picture> shared = [];

    /// <summary>What was asked for, and the marbles that every race shares: nothing is taken before there is a window to see it in.</summary>
    static readonly Queue<Sheet> asked = [], sheets = [];
    static readonly Dictionary<string, Picture?> single = [];
    static readonly Dictionary<string, (DateTime Written, Picture? Picture)> files = [];

    /// <summary>The large forms. A smaller one serves until they have been read again.</summary>
    static readonly List<Sheet> passing = [];

    public static string Folder { get; set; } = Path.Combine(AppContext.BaseDirectory, "assets", "pictures");

    public static Picture? Find(string name)
    {
        if (shared.Count == 0)
            ReadSheets();
        return shared.GetValueOrDefault(name) ?? Single(name);
    }

    /// <summary>The same picture in its largest form, for the few places that show one alone. Until that is there, the usual one serves.</summary>
    public static Picture? FindLarge(string name) => Single("large/" + name) is { } picture && Want(picture.Sheet) ? picture : Find(name);

    /// <summary>A picture file of the player's, read again only once it has changed.</summary>
    public static Picture? FromFile(string path)
    {
        var written = File.GetLastWriteTimeUtc(path);
        if (!files.TryGetValue(path, out var known) || known.Written != written)
        {
            known.Picture?.Sheet.Unload();
            files[path] = known = (written, Open(path, LongestOwn));
        }
        return known.Picture is { Sheet.IsBroken: true } ? null : known.Picture;
    }

    static Picture? Single(string name)
    {
        if (single.TryGetValue(name, out var picture))
            return picture;
        picture = Open(Path.Combine(Folder, name + ".png"));
        if (picture is not null && name.StartsWith("large/"))
            passing.Add(picture.Sheet);
        return single[name] = picture;
    }

    static Picture? Open(string path, int longest = int.MaxValue)
    {
        if (!File.Exists(path) || PictureHead.SizeOf(path) is not { } size)
            return null;
        var sheet = longest == int.MaxValue ? new Sheet(path) : new Sheet(() => Photograph.Read(path, longest));
        asked.Enqueue(sheet);
        return new(sheet, default, Photograph.Fit(size, longest));
    }

    /// <summary>Reads ahead what every page is made of.</summary>
    internal static void Prepare()
    {
        Find("");
        foreach (var sheet in asked)
            sheet.Read();
    }

    /// <summary>Whether it can be drawn now. If not, it soon will be.</summary>
    internal static bool Want(Sheet sheet)
    {
        sheet.Seen = Clock.RealNow;
        if (sheet.Id == 0 && !sheet.IsWanted)
        {
            sheet.IsWanted = true;
            if (!asked.Contains(sheet) && !sheets.Contains(sheet))
                asked.Enqueue(sheet);
        }
        return sheet.Id != 0;
    }

    /// <summary>Takes what has been read: a little in each frame, so that no page waits for its pictures.</summary>
    internal static void Take()
    {
        var end = Stopwatch.GetTimestamp() + Stopwatch.Frequency / 500;
        foreach (var queue in new[] { asked, sheets })
        {
            // Reading many at once would keep the processor from drawing.
            foreach (var sheet in queue.Take(2))
                sheet.Read();
            while (Stopwatch.GetTimestamp() < end && queue.TryPeek(out var next) && next.IsRead)
                queue.Dequeue().Take();
        }
        foreach (var sheet in passing)
            if (sheet.Id != 0 && sheet.Seen < Clock.RealNow - Kept)
                sheet.Unload();
    }

    /// <summary>Waits for what is missing in the picture that was drawn last. All else has time.</summary>
    internal static void TakeWanted()
    {
        Sheet[] all = [.. asked];
        asked.Clear();
        foreach (var sheet in all.Where(sheet => sheet.IsWanted))
            sheet.Read();
        foreach (var sheet in all)
            if (sheet.IsWanted)
                sheet.Take();
            else
                asked.Enqueue(sheet);
    }

    internal static void TakeAll()
    {
        foreach (var queue in new[] { asked, sheets })
            while (queue.TryDequeue(out var next))
                next.Take();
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
                if (small is null)
                    (words[1].StartsWith("interface") ? asked : sheets).Enqueue(sheet);
                else
                    passing.Add(sheet);
            }
            shared[words[0]] = new Picture(sheet, new(Number(2), Number(3)), new(Number(4), Number(5))) { Small = small };
        }
    }
}
