using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>Marbles that roll from slope to slope behind a page, where a scene of their own has no room.</summary>
public sealed class Rolling(Func<Theme> theme) : Control
{
    const int Marbles = 14;
    const float Wide = 123, Thick = 41, Pitch = 512, Rise = 0.123f;

    /// <summary>Seconds on a slope, and from its end to the next.</summary>
    const float Roll = 2.4f, Fall = 0.4f;

    readonly Skin[] skins = [.. Enumerable.Range(0, Marbles).Select(_ => Chance.Pick([.. Looks.All]))];

    /// <summary>Covers everything, as the ground of a page of its own.</summary>
    /// <param name="theme">Its colours.</param>
    /// <param name="isOpen">The marbles may be seen well.</param>
    public static Control Backdrop(Func<Theme> theme, bool isOpen = false) => new Group
    {
        Children = { new Shade { Colour = theme().Ground }, new Rolling(theme) { Size = new(6000) }, new Haze(theme) { IsOpen = isOpen } },
    };

    public override void Draw(Painter painter)
    {
        var (canvas, colour) = (Scene!.CanvasSize with { X = Scene.PageWidth }, theme().Ground.Mix(theme().Obstacles, 0.16f));
        var slopes = (int)MathF.Ceiling(canvas.Y / Pitch) + 1;
        var edge = canvas.X / 2 - 250;
        for (var slope = 0; slope < slopes; slope++)
            painter.Line(On(slope, -Side(slope) * 3000), On(slope, Side(slope) * edge), Thick, colour);
        var around = slopes * (Roll + Fall);
        for (var marble = 0; marble < Marbles; marble++)
        {
            var time = (float)((Clock.RealNow + (double)marble / Marbles * around) % around);
            var (at, rolled) = SpotOf((int)(time / (Roll + Fall)), time % (Roll + Fall), edge);
            painter.Marble(skins[marble].Number, Looks.NoEyes, at, Wide, rolled / Wide * -115);
        }

        // The upper side of a slope, each leaning the other way.
        Vector2 On(int slope, float x) => new(x, canvas.Y / 2 - 60 - slope * Pitch - Side(slope) * x * Rise);

        (Vector2 At, float Rolled) SpotOf(int slope, float time, float edge)
        {
            var (side, above, high) = (Side(slope), new Vector2(0, (Wide + Thick) / 2), edge + 70);
            var part = Math.Min(1, time / Roll);
            var x = side * (high * (2 * (0.3f * part + 0.7f * part * part) - 1));
            if (time < Roll)
                return (On(slope, x) + above, x);
            var fallen = (time - Roll) / Fall;
            return (Vector2.Lerp(On(slope, x), On(slope + 1, x), fallen * fallen) + above, x);
        }
    }

    static int Side(int slope) => slope % 2 == 0 ? 1 : -1;
}
