namespace Rondeva.Bake;

/// <summary>A picture for a sheet and the names that the game knows it by.</summary>
sealed record Entry(Picture Picture, params string[] Names)
{
    /// <summary>So much of the picture on every side is not part of what the names mean.</summary>
    public int Inset { get; init; }
}

/// <summary>Lays pictures out on sheets and lists where each one lies.</summary>
sealed class Sheets
{
    const int Largest = 2048;

    /// <summary>Clear ground round each picture, for the smaller copies that the graphics card makes.</summary>
    const int Margin = 4;

    readonly List<string> lines = [];

    public void Add(string name, IReadOnlyList<Entry> pictures)
    {
        int next = 0;
        for (int number = 1; next < pictures.Count; number++)
        {
            var places = Place(pictures, next, out int height);
            var sheet = new Picture(Largest, height);
            string file = $"{name}{number}.png";
            foreach (var (left, top) in places)
            {
                var entry = pictures[next++];
                sheet.Put(entry.Picture, left, top);
                int inset = entry.Inset, width = entry.Picture.Width - 2 * inset, tall = entry.Picture.Height - 2 * inset;
                foreach (string alias in entry.Names)
                    lines.Add(string.Join('\t', alias, file, left + inset, top + inset, width, tall));
            }
            sheet.Bleed(2 * Margin);
            Png.Save(sheet, Art.Pictures(file));
        }
    }

    public void WriteList() => File.WriteAllLines(Art.Pictures("pictures.tsv"), lines);

    /// <summary>Fills rows from the left, as many as one sheet takes.</summary>
    static List<(int Left, int Top)> Place(IReadOnlyList<Entry> pictures, int first, out int height)
    {
        var places = new List<(int, int)>();
        int left = 0, top = 0, row = 0;
        for (int i = first; i < pictures.Count; i++)
        {
            int width = pictures[i].Picture.Width + 2 * Margin, tall = pictures[i].Picture.Height + 2 * Margin;
            if (left + width > Largest)
                (left, top, row) = (0, top + row, 0);
            if (top + tall > Largest)
                break;
            places.Add((left + Margin, top + Margin));
            left += width;
            row = Math.Max(row, tall);
        }
        height = top + row;
        return places;
    }
}
