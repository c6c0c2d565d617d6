using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>Behind a track at night. They are far away, so the track moves past them.</summary>
sealed class Stars : Visual
{
    static readonly Colour light = new(255, 246, 220, 135);

    const int Count = 50;

    /// <summary>Below it they come again.</summary>
    const float High = 2 * Camera.HalfHeight + 0.5f;

    /// <summary>Place and size of each, from numbers whose fractions never fall into rows.</summary>
    static readonly Vector3[] all =
        [.. Enumerable.Range(1, Count).Select(i => new Vector3((i * 0.618034f % 1 - 0.5f) * 2 * Walls.Inner, i * 0.754878f % 1 * High,
            0.02f + 0.035f * (i * 0.56984f % 1)))];

    public override void Draw(Painter painter)
    {
        if (Pictures.Find("ui_circle") is not { } dot)
            return;
        var (at, unit) = Scene.OnCanvas(default);
        var view = -at / unit;
        foreach (var star in all)
            painter.Draw(dot, view + new Vector2(star.X, (star.Y - view.Y / 2) % High - High / 2), new(star.Z), 0, light);
    }
}
