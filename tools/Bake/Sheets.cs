namespace Rondeva.Bake;

/// <summary>A picture for a sheet and the name that the game knows it by.</summary>
sealed record Entry(Picture Picture, string Name);

/// <summary>Lays pictures out on sheets and lists where each one lies.</summary>
sealed class Sheets
{
    /// <summary>Clear ground round each picture, for the smaller copies that the graphics card makes.</summary>
    const int Margin = 4;

    readonly List<string> lines = [];

    /// <summary>Graphics cards take small sheets without missing a frame.</summary>
    public void Add(string name, IReadOnlyList<Entry> pictures, int largest = 512)
    {
        var next = 0;
        for (var number = 1; next < pictures.Count; number++)
        {
            var spots = Place(pictures, next, largest, out var height);
            var sheet = new Picture(largest, height);
            var file = $"{name}{number}.png";
            foreach (var (left, top) in spots)
            {
                var entry = pictures[next++];
                sheet.Put(entry.Picture, left, top);
                lines.Add(string.Join('\t', entry.Name, file, left, top, entry.Picture.Width, entry.Picture.Height));
            }
            sheet.Bleed(2 * Margin);
            Png.Save(sheet, Art.Pictures(file));
        }
    }

    public void WriteList() => File.WriteAllLines(Art.Pictures("pictures.tsv"), lines);

    /// <summary>Fills rows from the left, as many as one sheet takes.</summary>
    static List<(int Left, int Top)> Place(IReadOnlyList<Entry> pictures, int first, int largest, out int height)
    {
        var spots = new List<(int, int)>();
        int left = 0, top = 0, row = 0;
        for (var i = first; i < pictures.Count; i++)
        {
            int width = pictures[i].Picture.Width + 2 * Margin, tall = pictures[i].Picture.Height + 2 * Margin;
            if (left + width > largest)
                (left, top, row) = (0, top + row, 0);
            if (top + tall > largest)
                break;
            spots.Add((left + Margin, top + Margin));
            left += width;
            row = Math.Max(row, tall);
        }
        height = top + row;
        return spots;
    }
}
