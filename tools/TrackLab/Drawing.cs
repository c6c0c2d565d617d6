using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using SkiaSharp;

namespace Rondeva.TrackLab;

/// <summary>Draws what stands in the running scene, in the manner of the game.</summary>
sealed class Drawing(SKCanvas canvas, float scale, Vector2 upperLeft)
{
    static readonly Vector2 light = Vector2.Normalize(new(-0.35f, 1));
    readonly SKPaint paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };

    /// <summary>Units by which everything is drawn larger, so that small pictures can be read.</summary>
    public float Bolder { get; init; }

    public static SKBitmap Picture(int width, int height, Colour ground, Action<SKCanvas> draw)
    {
        var bitmap = new SKBitmap(width, height);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(Of(ground));
        draw(canvas);
        return bitmap;
    }

    public static void Save(SKBitmap bitmap, string path)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        using var file = File.Create(path);
        bitmap.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    public void World()
    {
        foreach (var form in Scenes.Current.FindAll<Form>().OrderBy(form => form.Layer))
            foreach (var shape in form.Shapes)
                Draw(form, shape);
        for (var i = 0; i < Field.Laps.Count; i++)
            if (Field.Laps[i].Exists())
                Disc(Field.Laps[i].Node.Position, MarbleScript.Width / 2, Colour.Hex(Hue(i)));
    }

    void Draw(Form form, Shape shape)
    {
        if (shape is Circle circle)
        {
            Disc(form.Node.ToWorld(circle.Centre), circle.Radius * form.Node.WorldScale.X + Bolder, form.Colour);
            return;
        }
        if (shape is not Polygon polygon)
            return;
        Vector2[] points = [.. polygon.Points.Select(form.Node.ToWorld)];
        using var outline = new SKPathBuilder();
        outline.AddPoly([.. points.Select(At)]);
        using var path = outline.Detach();
        paint.Style = SKPaintStyle.Fill;
        paint.Color = Of(form.Colour);
        canvas.DrawPath(path, paint);
        if (Bolder > 0 && form.Layer >= 0)
        {
            paint.Style = SKPaintStyle.Stroke;
            paint.StrokeWidth = 2 * Bolder * scale;
            canvas.DrawPath(path, paint);
        }
        if (form.Rim == 0 || Bolder > 0)
            return;
        canvas.Save();
        canvas.ClipPath(path, antialias: true);
        var area = 0f;
        for (var i = 0; i < points.Length; i++)
            area += points[i].X * points[(i + 1) % points.Length].Y - points[(i + 1) % points.Length].X * points[i].Y;
        for (var i = 0; i < points.Length; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Length]);
            if (Vector2.DistanceSquared(from, to) < 1e-8f)
                continue;
            var along = Vector2.Normalize(to - from) * MathF.Sign(area);
            Edge(from, to, Vector2.Dot(new(along.Y, -along.X), light), form);
        }
        canvas.Restore();
    }

    void Edge(Vector2 from, Vector2 to, float lit, Form form)
    {
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = form.Rim * scale;
        paint.Color = Of((lit > 0 ? form.Colour.Lighter(0.45f * lit) : form.Colour.Darker(-0.3f * lit)).Fade(0.7f));
        canvas.DrawLine(At(from), At(to), paint);
    }

    void Disc(Vector2 centre, float radius, Colour colour)
    {
        paint.Style = SKPaintStyle.Fill;
        paint.Color = Of(colour.A < 255 ? colour : colour.Darker(0.15f));
        canvas.DrawCircle(At(centre), radius * scale, paint);
        if (colour.A < 255)
            return;
        paint.Color = Of(colour.Lighter(0.1f));
        canvas.DrawCircle(At(centre + light * radius * 0.12f), radius * scale * 0.84f, paint);
    }

    SKPoint At(Vector2 point) => new((point.X - upperLeft.X) * scale, (upperLeft.Y - point.Y) * scale);

    static SKColor Of(Colour colour) => new(colour.R, colour.G, colour.B, colour.A);

    static int Hue(int number)
    {
        var colour = SKColor.FromHsv(number * 137.5f % 360, 70, 98);
        return colour.Red << 16 | colour.Green << 8 | colour.Blue;
    }
}
