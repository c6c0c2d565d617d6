using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>The wall in which the arena lies. The field and everybody's column are sunk into it, and catch the light at their edges.</summary>
sealed class Ground(ArenaPlan plan, IReadOnlyList<Gunner> gunners, Colour wall) : Visual
{
    const float Edge = 0.07f;

    static readonly Colour dark = new(18, 16, 34);

    public override void Draw(Painter painter)
    {
        painter.Box(default, new(60, 30), wall);
        Sink(painter, default, 2 * plan.Half + new Vector2(0.16f), dark, dark);
        foreach (var (gunner, seat) in gunners.Zip(plan.Seats))
        {
            var (top, bottom) = (seat.Top + 0.3f, seat.Targets.Y - ArenaPlan.Target);
            var colour = gunner.IsOut ? new(70, 68, 86) : gunner.Colour;
            Sink(painter, new(seat.Targets.X, (top + bottom) / 2), new(2 * ArenaPlan.Column, top - bottom), colour.Mix(dark, 0.85f), colour.Mix(dark, 0.5f));
        }
    }

    void Sink(Painter painter, Vector2 at, Vector2 size, Colour top, Colour bottom)
    {
        painter.Round(at, size + new Vector2(2 * Edge), 0.2f, wall.Darker(0.4f), wall.Lighter(0.4f));
        painter.Round(at, size, 0.14f, top, bottom);
    }
}
