using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>People who watch a game. They wear the colours of those they came for, and jump when these have scored.</summary>
/// <param name="look">By the place of a seat: its colour, and when there was reason to cheer.</param>
sealed class Stands(Vector2[] seats, Colour wall, Func<Vector2, (Colour Colour, double Cheered)> look) : Visual
{
    /// <summary>From seat to seat, and from row to row.</summary>
    const float Apart = 0.3f;

    /// <summary>The walls reach as far. Only a very wide window shows it.</summary>
    const float Edge = 16;

    /// <summary>They sit as far above and below the middle. Only a window that isn't wide shows them all.</summary>
    public const float Far = 11.6f;

    const float Head = 0.23f;
    const double Joy = 2.5;

    /// <summary>Around a pitch with round corners, but not behind the goals.</summary>
    public static Vector2[] Around(Vector2 straight, float corner, float goal) =>
    [
        .. from row in Enumerable.Range(1, 27)
           from seat in Quarter(straight, corner + 0.05f + row * Apart, row % 2 * Apart / 2)
           where seat.X < Edge && seat.Y > goal && seat.Y < Far
           from side in new Vector2[] { new(1, 1), new(-1, 1), new(1, -1), new(-1, -1) }
           select seat * side,
    ];

    /// <summary>What they sit on steps back. Its edge, which marbles meet, doesn't.</summary>
    public static void Under(Node node, Colour wall)
    {
        var form = node.Get<Form>()!;
        (form.Trim, form.Colour) = (form.Colour, wall);
    }

    static IEnumerable<Vector2> Quarter(Vector2 straight, float radius, float start)
    {
        var arc = radius * MathF.PI / 2;
        for (var way = start + Apart / 4; way < straight.X + arc + straight.Y; way += Apart)
        {
            var (sin, cos) = MathF.SinCos(Math.Clamp((way - straight.X) / radius, 0, MathF.PI / 2));
            yield return new(Math.Min(way, straight.X) + radius * sin, straight.Y - Math.Max(0, way - straight.X - arc) + radius * cos);
        }
    }

    /// <summary>In rows below a slope.</summary>
    public static IEnumerable<Vector2> Below(Vector2 from, Vector2 to, float bottom)
    {
        var along = Vector2.Normalize(to - from);
        for (var row = 1; from.Y - row * Apart > bottom; row++)
            for (var way = row % 2 * Apart / 2; way < Vector2.Distance(from, to); way += Apart)
                if (from + along * way - new Vector2(0, 0.1f + row * Apart) is var seat && seat.Y > bottom)
                    yield return seat;
    }

    public override void Draw(Painter painter)
    {
        if (Pictures.Find("ui_circle") is not { } head || Pictures.Find("ui_head") is not { } atRest)
            return;
        for (var i = 0; i < seats.Length; i++)
        {
            if (!painter.Sees(seats[i], Apart))
                continue;
            var (colour, cheered) = look(seats[i]);
            var since = Clock.Now - cheered;
            var joy = since < Joy ? (float)(1 - since / Joy) : 0;
            // Everybody has a beat and a shade of their own.
            var own = i * 0.61803f % 1;
            var jump = joy * 0.22f * Math.Abs(MathF.Sin((float)Math.Min(since, Joy) * (7 + 3 * own) + own * 6));
            colour = colour.Mix(wall, 0.6f - 0.45f * joy).Mix(own < 0.5f ? Colour.Black : Colour.White, Math.Abs(own - 0.5f) * 0.5f);
            if (joy == 0)
            {
                // With its shadow, as hundreds of them would take half of a frame's time in two pieces.
                painter.Draw(atRest, seats[i] - new Vector2(0, 0.036f), new(0.302f), 0, colour);
                continue;
            }
            painter.Draw(head, seats[i] - new Vector2(0, 0.06f), new(Head * 1.1f), 0, Colour.Black.Fade(0.25f));
            painter.Draw(head, seats[i] + new Vector2(0, jump), new(Head), 0, colour);
        }
    }
}
