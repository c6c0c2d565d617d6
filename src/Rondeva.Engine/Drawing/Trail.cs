using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Shows where a body has been. Unless told otherwise it lies on the ground, below all that stands there.</summary>
public sealed class Trail : Visual
{
    /// <summary>In steps.</summary>
    const int Length = 18;

    const float Shortest = 0.05f;
    const float Cover = 0.55f;

    /// <summary>Cosines of the bends from which on a place is worth a section, and several of them.</summary>
    const float Bent = 0.97f, Sharp = 0.7f;

    /// <summary>Of the trail that is being drawn.</summary>
    static readonly Section[] sections = new Section[(Length + 1) * 8];
    static int made;

    readonly Vector2[] spots = new Vector2[Length];
    int steps;
    int count;

    public Trail() => Layer = -1;

    public Colour Colour { get; set; } = Colour.White;

    public float Width { get; set; } = 0.16f;

    public override void Step()
    {
        var here = Node.Position;
        if (HasJumpedTo(here))
            count = 0;
        spots[++steps % Length] = here;
        count = Math.Min(count + 1, Length);
    }

    public override void Draw(Painter painter)
    {
        var at = Pose.Position;
        if (count < 2 || HasJumpedTo(at) || !painter.Sees(at, 3))
            return;
        var (age, before, straight) = (0f, Vector2.Zero, Vector2.Zero);
        made = 0;
        for (var i = 0; i < count; i++)
        {
            var next = spots[(steps - i) % Length];
            var way = next - at;
            if (way.LengthSquared() < Shortest * Shortest)
                continue;
            way = Vector2.Normalize(way);
            // A straight stretch is one piece, but its ends fade evenly only if it isn't too long.
            if (Vector2.Dot(straight, way) < Bent || (steps - i) % 6 == 0)
            {
                if (made > 0 && Vector2.Dot(before, way) < Sharp)
                    Turn(at, before, way, age);
                else
                    Cut(at, Vector2.Normalize(before + way), age);
                straight = way;
            }
            (at, before, age) = (next, way, i + Clock.Between);
        }
        if (made == 0)
            return;
        Cut(at, before, age);
        painter.Ribbon(sections.AsSpan(0, made));
    }

    /// <summary>Thinner and fainter the older it is.</summary>
    void Cut(Vector2 at, Vector2 way, float age)
    {
        var part = Math.Max(0, 1 - age / Length);
        sections[made++] = new(at, new Vector2(-way.Y, way.X) * (Width / 2 * part), Colour.Fade(Cover * part));
    }

    /// <summary>In small pieces about one place, so that the outside of a sharp turn is round.</summary>
    void Turn(Vector2 at, Vector2 from, Vector2 to, float age)
    {
        var angle = MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to));
        var pieces = 1 + (int)MathF.Abs(angle / 0.5f);
        for (var i = 0; i <= pieces; i++)
        {
            var (sin, cos) = MathF.SinCos(angle * i / pieces);
            Cut(at, new(from.X * cos - from.Y * sin, from.X * sin + from.Y * cos), age);
        }
    }

    /// <summary>A jump cuts the trail, so that no line crosses the track.</summary>
    bool HasJumpedTo(Vector2 at) => count > 0 && Vector2.DistanceSquared(spots[steps % Length], at) > 2;
}
