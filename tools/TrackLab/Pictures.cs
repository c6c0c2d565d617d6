using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;
using SkiaSharp;

namespace Rondeva.TrackLab;

static class TrackPictures
{
    const float Wide = 5.3f, High = Level.SegmentHeight;
    static readonly Colour ground = new(30, 28, 49);
    static readonly Colour obstacles = new(104, 112, 178);

    /// <summary>Tracks side by side, empty or some seconds into a race.</summary>
    public static void Sheet(int[] tracks, string file, float scale, int columns, float seconds, int marbles, int seed) =>
        Sheet(file, scale, columns, [.. tracks.Select(track => $"{(track - 1) % (TrackLibrary.FirstClassic - 1) + 1} {TrackLibrary.NameOf(track)}")], i =>
        {
            Field.Open([tracks[i]], marbles, seed);
            // Without marbles, the first moment: doors are closed, and everything stands where its author put it.
            Field.Run(marbles > 0 ? seconds : Field.Time + 0.01f);
            return Field.VenueOf(tracks[i]);
        });

    /// <summary>One race, moment after moment.</summary>
    public static void Film(int track, string file, float seconds, float every, int marbles, int seed)
    {
        const int moments = 14;
        Field.Open([track], marbles, seed);
        Sheet(file, 30, moments, [.. Enumerable.Range(0, moments).Select(i => $"{seconds + i * every:0.0} s")], i =>
        {
            Field.Run(seconds + i * every);
            return Field.VenueOf(track);
        });
    }

    static void Sheet(string file, float scale, int columns, string[] names, Func<int, Venue> stage)
    {
        const int gap = 14, head = 30;
        var (width, height) = ((int)(Wide * scale) + gap, (int)(High * scale) + head);
        var rows = (names.Length + columns - 1) / columns;
        using var face = SKTypeface.FromFile(Path.Combine(AppContext.BaseDirectory, "assets", "fonts", "fredoka-latin-600.ttf"));
        using var font = new SKFont(face, 15);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var sheet = Drawing.Picture(gap + width * Math.Min(columns, names.Length), gap + height * rows, ground.Darker(0.4f), canvas =>
        {
            for (var i = 0; i < names.Length; i++)
            {
                using var picture = Segment(scale, stage(i).Track + 1.25f);
                var (x, y) = (gap + i % columns * width, i / columns * height);
                canvas.DrawBitmap(picture, x, y + head, SKSamplingOptions.Default);
                canvas.DrawText(names[i], x, y + head - 8, SKTextAlign.Left, font, white);
            }
        });
        Drawing.Save(sheet, file);
    }

    /// <summary>The small pictures by which players choose a track. Each has a colour of its own, to be found again.</summary>
    public static void Icons(int[] tracks, string folder)
    {
        const int width = 160, height = 512;
        foreach (var track in tracks)
        {
            Field.Open([track], 0, 1);
            Field.Run(Field.Time + 0.01f);
            ObstacleColors.TintAll(Scenes.Current.World, TrackColours.Tone(track, 0.52f, 0.88f));
            const float scale = width / 5f;
            using var picture = Drawing.Picture(width, height, TrackColours.Tone(track, 0.55f, 0.24f), canvas =>
                new Drawing(canvas, scale, new(-2.5f, TrackLibrary.IsClassic(track) ? 0.6f : -1.05f)) { Bolder = 0.05f }.World());
            Drawing.Save(picture, Path.Combine(folder, $"track_{track}.png"));
        }
    }

    static SKBitmap Segment(float scale, float top)
    {
        ObstacleColors.TintAll(Scenes.Current.World, obstacles);
        return Drawing.Picture((int)(Wide * scale), (int)(High * scale), ground, canvas => new Drawing(canvas, scale, new(-Wide / 2, top)).World());
    }
}
