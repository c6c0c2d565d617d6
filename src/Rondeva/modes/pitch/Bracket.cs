using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>The tree of a cup: the first round at both sides, and the winner in the middle. For 8, 16 or 32 who begin.</summary>
/// <param name="rounds">The skins that are in each round so far. Two after two meet.</param>
public sealed class Bracket(int first, Func<IReadOnlyList<IReadOnlyList<int>>> rounds) : Control("Bracket")
{
    const float Ring = 1.16f;

    /// <summary>Has a green ring.</summary>
    public int? Own { get; init; }

    /// <summary>Until one is left.</summary>
    int Rounds => (int)MathF.Round(MathF.Log2(first)) + 1;

    public override void Draw(Painter painter)
    {
        var known = rounds();
        var column = Size.X / (2 * Rounds - 1);
        var cell = Math.Min(column * 0.8f, Size.Y / (first / 2) * 0.86f);
        for (var round = 0; round < Rounds; round++)
        {
            var count = first >> round;
            for (var seat = 0; seat < count; seat++)
            {
                var at = PlaceOf(round, seat, column);
                // The further they come, the larger they are.
                var wide = cell * (1 + 0.16f * round) * (count == 1 ? 1.4f : 1);
                if (count > 1)
                    Way(painter, at, PlaceOf(round + 1, seat / 2, column));
                painter.Draw("ui_circle", at, new(wide), 0, Look.Field);
                if (known.ElementAtOrDefault(round) is not { } field)
                    continue;
                var isOut = known.ElementAtOrDefault(round + 1) is { } next && next[seat / 2] != field[seat];
                if (count == 1 || field[seat] == Own)
                    painter.Draw("ui_circle", at, new(wide * Ring), 0, count == 1 ? Look.Gold : Look.Emerald);
                var cover = painter.Cover;
                painter.Cover *= isOut ? 0.4f : 1;
                painter.Marble(field[seat], Looks.NoEyes, at, wide);
                painter.Cover = cover;
            }
        }
        painter.Draw("crown", PlaceOf(Rounds - 1, 0, column) + new Vector2(0, cell * 1.7f), new(cell * 1.2f), 0, known.Count == Rounds ? Colour.White : Colour.White.Fade(0.25f));
    }

    Vector2 PlaceOf(int round, int seat, float column)
    {
        var half = first >> (round + 1);
        if (half == 0)
            return Position;
        // Those of the second half stand on the right.
        var side = seat < half ? -1 : 1;
        return Position + new Vector2(side * (Rounds - 1 - round) * column, Size.Y * (0.5f - (seat % half + 0.5f) / half));
    }

    static void Way(Painter painter, Vector2 from, Vector2 to)
    {
        var bend = new Vector2((from.X + to.X) / 2, from.Y);
        foreach (var (a, b) in new[] { (from, bend), (bend, bend with { Y = to.Y }), (bend with { Y = to.Y }, to) })
            painter.Line(a, b, 5, Look.SoftText.Fade(0.5f));
    }
}
