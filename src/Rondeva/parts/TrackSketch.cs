using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Parts;

/// <summary>
/// A small picture of a track that the player has built. Like those of the other tracks it has a ground of its own, and with gate,
/// walls and finish even a single obstacle stands on a track. Of a wide box it fills the width, and its beginning is seen.
/// </summary>
/// <param name="read">Has a file for each obstacle, so the game goes on meanwhile.</param>
public sealed class TrackSketch(int number, Func<List<ObstacleData>> read)
{
    const float Top = 2.7f, Bottom = -16, Line = -15.75f, Wall = 0.3f, Widest = 14;

    static readonly Vector2 gate = new(0, 3.7f);
    static readonly (float X, Colour Colour)[] marbles = [(-0.75f, Look.Calm), (0, Look.Danger), (0.75f, Look.Emerald)];

    readonly Task<List<ObstacleData>> reading = Task.Run(read);
    Sketch? sketch;

    public void Draw(Painter painter, Vector2 at, Vector2 size) => painter.Within(at, size, () =>
    {
        var scale = Math.Max(size.Y / (Top - Bottom), size.X / Widest);
        var middle = new Vector2(0, Top - size.Y / 2 / scale);
        Vector2 On(float x, float y) => at + (new Vector2(x, y) - middle) * scale;
        var (ground, rails) = (TrackColours.Tone(number, 0.55f, 0.24f), TrackColours.Tone(number, 0.52f, 0.88f));
        painter.Box(at, size, ground);
        if (reading.IsCompleted)
            (sketch ??= new(reading.Result, 1)).Draw(painter, at, scale, rails, middle);
        foreach (var side in new[] { -1, 1 })
        {
            painter.Box(On(side * (Walls.Inner + Widest / 2), middle.Y), new(Widest * scale, size.Y), rails.Mix(ground, 0.78f));
            painter.Box(On(side * (Walls.Inner + Wall / 2), middle.Y), new(Wall * scale, size.Y), rails.Mix(ground, 0.3f));
        }
        painter.Chequers(On(-Walls.Inner, Line), 0.5f, scale);
        foreach (var (x, colour) in marbles)
            painter.Draw("ui_circle", On(x, Top - 0.25f), new(0.6f * scale), 0, colour);
        Vector2 Ring(int degrees) => On(gate.X + 2 * MathF.Cos(degrees * MathF.PI / 180), gate.Y + 2 * MathF.Sin(degrees * MathF.PI / 180));
        for (var degrees = 200; degrees < 340; degrees += 10)
            painter.Line(Ring(degrees), Ring(degrees + 10), 0.28f * scale, Look.Gold);
    });
}
