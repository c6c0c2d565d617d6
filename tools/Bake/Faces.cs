using System.Globalization;
using SkiaSharp;

namespace Rondeva.Bake;

/// <summary>A line of marbles.tsv: what one marble wears.</summary>
sealed record Marble(int Id, string Flag, string Face, string Crop, string Pattern)
{
    public static Marble[] ReadAll() =>
        File.ReadLines(Path.Combine(Art.Root, "assets", "marbles.tsv")).Skip(1).Select(line => line.Split('\t'))
            .Select(cell => new Marble(int.Parse(cell[0]), cell[3], cell[5], cell[6], cell[7])).ToArray();
}

/// <summary>Draws the square that is wrapped round a marble's ball.</summary>
static class Faces
{
    const int Size = 1200;

    public static Picture Draw(Marble marble) => Picture.Draw(Size, Size, canvas =>
    {
        if (marble.Flag == "")
            Patterns.Draw(canvas, Size, SKColor.Parse(marble.Face), marble.Pattern);
        else if (marble.Flag.StartsWith("circle-flags/"))
            Art.Fit(canvas, Art.Load(Art.Package("circle-flags", "flags", marble.Flag["circle-flags/".Length..] + ".svg")), Size, Size);
        else
            DrawCropped(canvas, marble);

        // Flags that can't be told apart carry the arms that their countries put on them for the purpose.
        if (marble.Flag != "" && marble.Pattern != "")
        {
            canvas.ResetMatrix();
            Art.Fit(canvas, Art.Load(Art.Own("marbles", marble.Pattern + ".svg")), Size, Size);
        }
    });

    static void DrawCropped(SKCanvas canvas, Marble marble)
    {
        var flag = Art.Load(Art.Package("flag-icon", "svg", marble.Flag["flag-icon/".Length..] + ".svg")).Picture!;
        var bounds = flag.CullRect;
        float[] crop = marble.Crop == "" ? [1, 0, 0] : [.. marble.Crop.Split(',').Select(part => float.Parse(part, CultureInfo.InvariantCulture))];
        var shape = bounds.Width / bounds.Height;
        // These are twice as wide as high: pressed a little, their badges stay on the ball.
        if (marble.Flag.StartsWith("flag-icon/au/") || marble.Flag.StartsWith("flag-icon/ca/"))
            shape = Math.Min(shape, 1.5f);
        float height = Size * crop[0], width = height * shape;
        using var drawn = Picture.Draw((int)width, (int)height, part =>
        {
            part.Scale((int)width / bounds.Width, (int)height / bounds.Height);
            part.Translate(-bounds.Left, -bounds.Top);
            part.DrawPicture(flag);
        }).ToImage();
        // A flag that is smaller than the ball goes on in the colours of its border.
        var pose = SKMatrix.CreateTranslation(Size * (0.5f + crop[1]) - width / 2, Size * (0.5f + crop[2]) - height / 2);
        using var paint = new SKPaint { Shader = drawn.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, pose) };
        canvas.DrawPaint(paint);
    }
}
