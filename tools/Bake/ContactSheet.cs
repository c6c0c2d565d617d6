using SkiaSharp;

namespace Rondeva.Bake;

/// <summary>Shows all marbles on the grounds that they roll on, and names those that look most alike when small.</summary>
sealed class ContactSheet
{
    const int Tiny = 30, Medium = 100;

    readonly List<(string Name, SKImage Image)> marbles = [], eyes = [];

    public static void Write(string folder)
    {
        Directory.CreateDirectory(folder);
        var contacts = new ContactSheet();
        foreach (var (name, ground) in ControlsSheet.Grounds)
        {
            contacts.Draw(Path.Combine(folder, $"{name}-{Tiny}.png"), ground, Tiny, 40);
            contacts.Draw(Path.Combine(folder, $"{name}-{Medium}.png"), ground, Medium, 25);
        }
        File.WriteAllLines(Path.Combine(folder, "alike.txt"), contacts.MostAlike(150));
    }

    ContactSheet()
    {
        var sheets = new Dictionary<string, SKImage>();
        foreach (var line in File.ReadLines(Art.Pictures("pictures.tsv")))
        {
            var cell = line.Split('\t');
            var list = cell[0].TrimEnd([.. "0123456789"]) switch { "skin" or "zombie" => marbles, "eyes" => eyes, _ => null };
            if (list is null || !char.IsDigit(cell[0][^1]))
                continue;
            if (!sheets.TryGetValue(cell[1], out var sheet))
                sheets[cell[1]] = sheet = SKImage.FromEncodedData(Art.Pictures(cell[1]));
            list.Add((cell[0], sheet.Subset(SKRectI.Create(int.Parse(cell[2]), int.Parse(cell[3]), int.Parse(cell[4]), int.Parse(cell[5])))));
        }
    }

    /// <summary>Every second marble wears eyes.</summary>
    void Draw(string path, Engine.Colour ground, int size, int columns)
    {
        int step = size * 11 / 10, rows = (marbles.Count + columns - 1) / columns;
        var picture = Picture.Draw(columns * step, rows * step, canvas =>
        {
            canvas.Clear(new SKColor(ground.R, ground.G, ground.B));
            for (var i = 0; i < marbles.Count; i++)
            {
                var box = SKRect.Create(i % columns * step + (step - size) / 2, i / columns * step + (step - size) / 2, size, size);
                DrawSmall(canvas, marbles[i].Image, box);
                if (eyes.Count > 0 && (i + i / columns) % 2 == 1)
                    DrawSmall(canvas, eyes[i / 2 % eyes.Count].Image, box);
            }
        });
        Png.Save(picture, path);
    }

    static void DrawSmall(SKCanvas canvas, SKImage image, SKRect box) =>
        canvas.DrawImage(image, box, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));

    IEnumerable<string> MostAlike(int count)
    {
        var small = marbles.ConvertAll(marble => Picture.Draw(Tiny, Tiny, canvas => DrawSmall(canvas, marble.Image, SKRect.Create(Tiny, Tiny))));
        var pairs = new List<(double Difference, string Pair)>();
        for (var i = 0; i < small.Count; i++)
            for (var j = 0; j < i; j++)
                pairs.Add((Difference(small[i], small[j]), $"{marbles[j].Name} {marbles[i].Name}"));
        return pairs.Order().Take(count).Select(pair => $"{pair.Difference:0.0} {pair.Pair}");
    }

    static double Difference(Picture one, Picture other)
    {
        double sum = 0;
        for (var i = 0; i < one.Pixels.Length; i++)
            sum += Math.Pow(one.Pixels[i] - other.Pixels[i], 2);
        return Math.Sqrt(sum / one.Pixels.Length);
    }
}
