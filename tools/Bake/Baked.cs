using Svg.Skia;

namespace Rondeva.Bake;

/// <summary>Makes the finished pictures, small ones for the sheets and large ones beside them.</summary>
static class Baked
{
    const int Small = 10, Large = 3;
    public const int IconSize = 128;

    /// <summary>Eyes and zombies are drawn round a ball of radius 121 in a square of 250; baked balls fill their square more.</summary>
    const float Frame = 1.025f;

    public static Entry[] Marbles(Marble[] marbles) =>
        marbles.AsParallel().AsOrdered().Select(marble => Finish(Ball.Paint(Faces.Draw(marble)), $"skin{marble.Id}")).ToArray();

    public static Entry[] BallDrawings(string folder) =>
        Art.OwnDrawings(folder).AsParallel().AsOrdered().Select(path => Finish(InFrame(Art.Load(path)), Path.GetFileNameWithoutExtension(path))).ToArray();

    /// <summary>Stands for a marble that isn't there. New players see it large, and its soft shades need more colours than small files have.</summary>
    public static Entry Unknown() => Finish(InFrame(Art.Load(Art.Own("marbles", "marble_question.svg"))), "marble_question", Png.Save);

    /// <summary>Icons of the set by the list (picture, icon, colour if not white), and this project's own drawings.</summary>
    public static IEnumerable<Entry> Icons()
    {
        var list = Art.Own("icons", "icons.tsv");
        foreach (var line in File.Exists(list) ? File.ReadLines(list) : [])
        {
            var cell = line.Split('\t');
            var path = Art.Package("@phosphor-icons", "core", "assets", "fill", cell[1] + "-fill.svg");
            yield return new(Whole(Art.Load(path, cell.Length > 2 ? cell[2] : "#ffffff"), IconSize), cell[0]);
        }
        foreach (var path in Art.OwnDrawings("icons"))
        {
            var drawing = Art.Load(path, "#ffffff");
            // Drawings in a larger frame than the usual 250 are meant to be shown large.
            var size = drawing.Picture!.CullRect.Width;
            yield return new(Whole(drawing, size > 250 ? (int)size : IconSize), Path.GetFileNameWithoutExtension(path));
        }
    }

    static Picture InFrame(SKSvg drawing) => Picture.Draw(Ball.Size, Ball.Size, canvas =>
    {
        canvas.Scale(Frame, Frame, Ball.Size / 2f, Ball.Size / 2f);
        Art.Fit(canvas, drawing, Ball.Size, Ball.Size);
    });

    static Picture Whole(SKSvg drawing, int size) =>
        Picture.Draw(size * 4, size * 4, canvas => Art.Fit(canvas, drawing, size * 4, size * 4)).Shrink(4);

    static Entry Finish(Picture picture, string name, Action<Picture, string>? save = null)
    {
        (save ?? Png.SaveSmall)(picture.Shrink(Large), Art.Pictures("large", name + ".png"));
        return new(picture.Shrink(Small), name);
    }
}
