using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>
/// Beside a track, in a wide window, others like it stand further back. They are painted once they come into view: drawn
/// anew in each frame, they would cost more than the race.
/// </summary>
/// <param name="lights">Of the whole level, as one goes over into the next.</param>
/// <param name="tracks">All that reach into it, and by how much each stands above the track itself.</param>
/// <param name="isEnd">Nothing comes below it.</param>
sealed class Scenery((Node Track, float Higher)[] tracks, Node lights, float top, float bottom, bool isEnd = false) : Visual
{
    /// <summary>So much smaller than in front everything is there, and so much slower it passes.</summary>
    const float Far = 0.7f;

    /// <summary>Pixels a unit: few, as what is far away is soft.</summary>
    const float Fine = 48;

    /// <summary>How much of it the air before it hides.</summary>
    const float Haze = 0.66f;

    const float Wall = Walls.Inner + Walls.Thick;

    readonly Print print = new(new Vector2(2 * Walls.Inner, top - bottom) * Fine);

    public override void Created() => Scene.HasOwnSides = true;

    public override void Removed() => print.Unload();

    public override void Draw(Painter painter)
    {
        var (at, unit) = Scene.OnCanvas(default);
        var (view, reach) = (-at.Y / unit, (Scene.CanvasSize / 2 + new Vector2(Scene.Beside, 0)) / unit);
        var high = Math.Min(view + reach.Y, view + (top - view) * Far);
        var low = isEnd ? view - reach.Y : Math.Max(view - reach.Y, view + (bottom - view) * Far);
        if (high <= low || reach.X < Wall + 0.01f)
        {
            print.Unload();
            return;
        }
        if (!print.IsPainted)
            Paint(painter);
        float OnPrint(float y) => (view + (y - view) / Far - bottom) / (top - bottom);
        // Pale colours would turn to dirt in deep shade.
        var ground = Scene.Camera.Background.Brightness;
        var (near, dark) = (Colour.White.Darker(0.32f - 0.3f * ground), Colour.White.Darker(Math.Max(0.11f, 0.6f - 0.64f * ground)));
        const float wide = Far * 2 * Walls.Inner;
        foreach (var side in new[] { -1, 1 })
            // Each is the mirror image of the one before, so that what leans on a wall goes on behind it.
            for (var (from, end, light) = (Wall, side, near); from < reach.X; (from, end, light) = (from + wide, -end, dark))
                painter.Draw(print, new((1 + end) / 2, OnPrint(low)), new((1 - end) / 2, OnPrint(high)), new(side * from, low), new(side * (from + wide), high),
                    light, dark);
    }

    void Paint(Painter painter)
    {
        Add(lights);
        foreach (var (track, higher) in tracks)
            Add(track, higher);
        painter.Cover = Haze;
        Add(lights);
        painter.Cover = 1;

        void Add(Node things, float higher = 0) =>
            painter.Paint(print, new(0, (top + bottom) / 2 - higher), new(2 * Walls.Inner, top - bottom), () =>
            {
                foreach (var visual in Of(things))
                    visual.Draw(painter);
            });
    }
}
