using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>The field and everybody's column, sunk into the wall around them. Their edges catch the light.</summary>
sealed class Hollows(ArenaPlan plan, IReadOnlyList<Gunner> gunners, Colour wall) : Visual
{
    const float Edge = 0.07f;
    const float Corner = 0.14f;

    public static readonly Colour Dark = new(18, 16, 34);

    public override void Draw(Painter painter)
    {
        Sink(painter, default, 2 * plan.Half + new Vector2(0.16f), Dark, Dark);
        foreach (var (gunner, seat) in gunners.Zip(plan.Seats))
        {
            var (top, bottom) = (seat.Top + 0.3f, seat.Targets.Y - ArenaPlan.Target);
            var colour = gunner.IsOut ? new(70, 68, 86) : gunner.Colour;
            Sink(painter, new(seat.Targets.X, (top + bottom) / 2), new(2 * ArenaPlan.Column, top - bottom), colour.Mix(Dark, 0.85f), colour.Mix(Dark, 0.5f));
        }
    }

    void Sink(Painter painter, Vector2 at, Vector2 size, Colour top, Colour bottom)
    {
        painter.Round(at, size, Corner, top, bottom);
        var (side, up) = (new Vector2(size.X / 2 - Corner / 2, 0), new Vector2(0, size.Y / 2));
        painter.Line(at - side + up, at + side + up, Edge, wall.Darker(0.4f));
        painter.Line(at - side - up, at + side - up, Edge, wall.Lighter(0.45f));
    }
}
