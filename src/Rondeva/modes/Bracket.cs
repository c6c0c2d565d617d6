using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>The tree of a cup: the first round on both sides, and the winner's place in the middle.</summary>
public sealed class Bracket(Func<Knockout?> cup, Func<int, Racer> racerOf) : Control("Bracket")
{
    /// <summary>The further they come, the larger they are: by so much at least, and more where there is room.</summary>
    const float Growth = 0.12f, Fastest = 0.6f;

    /// <summary>The winner is the largest by far.</summary>
    const float Throne = 1.5f;

    /// <summary>From one marble of a heat to the next, and from one round to the next: parts of a marble.</summary>
    const float Pitch = 1.1f, Gap = 0.6f;

    public override void Draw(Painter painter)
    {
        if (cup() is not { } shown)
            return;
        var tree = new Tree(shown.Rounds[0].Length, shown.Heat, Size);
        for (var round = 0; round < tree.Rounds; round++)
        {
            var known = shown.Rounds.ElementAtOrDefault(round);
            var wide = tree.Wide(round);
            for (var seat = 0; seat < tree.Seats(round); seat += tree.Together(round))
                DrawHeat(painter, tree, round, seat, known?.Skip(seat).Take(tree.Together(round)).Contains(shown.Own) == true);
            for (var seat = 0; seat < tree.Seats(round); seat++)
            {
                if (known is null)
                {
                    painter.Draw("ui_circle", Position + tree.SeatAt(round, seat), new(wide * 0.9f), 0, Look.Field.Lighter(0.1f));
                    continue;
                }
                var cover = painter.Cover;
                painter.Cover *= shown.Rounds.ElementAtOrDefault(round + 1)?.Contains(known[seat]) == false ? 0.35f : 1;
                DrawMarble(painter, known[seat], Position + tree.SeatAt(round, seat), wide, known[seat] == shown.Own ? Look.Gold : null);
                painter.Cover = cover;
            }
        }
        var (middle, throne) = (Position, tree.Wide(tree.Rounds));
        var winner = shown.Rounds.ElementAtOrDefault(tree.Rounds);
        painter.Draw("ui_glow", middle, new(throne * 2.4f), 0, Look.Gold.Fade(winner is null ? 0.25f : 0.6f));
        painter.Draw("ui_circle", middle, new(throne * 1.1f), 0, Look.Gold);
        painter.Draw("ui_circle", middle, new(throne), 0, Look.Field);
        if (winner is not null)
            DrawMarble(painter, winner[0], middle, throne, null);
        painter.Draw("crown", middle + new Vector2(0, winner is null ? 0 : throne * 0.72f), new(throne * 0.7f));
    }

    void DrawMarble(Painter painter, int number, Vector2 at, float wide, Colour? ring)
    {
        if (ring is { } colour)
            painter.Draw("ui_circle", at, new(wide * 1.12f), 0, colour);
        var racer = racerOf(number);
        painter.Marble(racer.Skin, racer.Eyes, at, wide);
    }

    /// <summary>Those who play together lie on one plate. A way leads from it to those who go on.</summary>
    void DrawHeat(Painter painter, Tree tree, int round, int seat, bool isOwn)
    {
        var (wide, together) = (tree.Wide(round), tree.Together(round));
        var (first, last) = (tree.SeatAt(round, seat), tree.SeatAt(round, seat + together - 1));
        var at = Position + (first + last) / 2;
        var plate = Vector2.Abs(last - first) + new Vector2(wide * 1.2f);
        var next = Position + (round + 1 == tree.Rounds ? default : (tree.SeatAt(round + 1, seat / 2) + tree.SeatAt(round + 1, (seat + together - 1) / 2)) / 2);
        var colour = isOwn ? Look.Emerald.Darker(0.3f) : Look.Field;
        var (bend, turn) = tree.IsRow(round)
            ? (at with { Y = at.Y + MathF.CopySign((plate.Y + tree.Gap) / 2, next.Y - at.Y) }, new Vector2(next.X, 0))
            : (at with { X = at.X + MathF.CopySign((plate.X + tree.Gap) / 2, next.X - at.X) }, new Vector2(0, next.Y));
        turn += tree.IsRow(round) ? new(0, bend.Y) : new(bend.X, 0);
        foreach (var (from, to) in new[] { (at, bend), (bend, turn), (turn, next) })
            painter.Line(from, to, 10, colour);
        painter.Round(at, plate, wide * 0.6f, colour);
    }

    /// <summary>Where everything stands: in columns from both sides, or where it is higher than wide in rows from above and below.</summary>
    readonly struct Tree
    {
        readonly int first;
        readonly int heat;
        readonly float cell;
        readonly float growth;
        readonly Vector2 size;
        readonly bool isUpright;

        public Tree(int first, int heat, Vector2 size)
        {
            (this.first, this.heat, this.size, isUpright) = (first, heat, size, size.Y > size.X);
            Rounds = BitOperations.Log2((uint)(first / heat)) + 1;
            var (along, across) = isUpright ? (size.Y, size.X) : (size.X, size.Y);
            var lines = isUpright ? Enumerable.Range(0, Rounds).Count(IsRow) : Rounds;
            var most = across / (first / 2 / Deep(0) * Pitch + first / 2f / Together(0) * 0.25f);
            // What many in the first round leave of the width, the others fill.
            var free = along / most - 2 * Rounds * (1 + Bracket.Gap) - Throne;
            growth = Math.Clamp(free / (Rounds * (Rounds - 1 + Throne)), Growth, Fastest);
            var units = 2 * Enumerable.Range(0, lines).Sum(Depth) + Part(Rounds);
            cell = Math.Min(along / (units + 2 * lines * Bracket.Gap), most);
            Gap = (along - units * cell) / (2 * lines);
        }

        /// <summary>Until one is left.</summary>
        public int Rounds { get; }

        public float Gap { get; }

        /// <summary>Where there would be too many rows, the final stands on the left and on the right of the winner.</summary>
        public bool IsRow(int round) => isUpright && (Rounds < 4 || round < Rounds - 1);

        float Part(int round) => (isUpright ? 1 : 1 + growth * round) * (round == Rounds ? Throne : 1);

        /// <summary>Where many heats share a row, each stands two deep.</summary>
        int Deep(int round) => IsRow(round) && Seats(round) / 2 / heat > 2 ? 2 : 1;

        float Depth(int round) => Part(round) * (1 + Pitch * (Deep(round) - 1));

        public float Wide(int round) => cell * Part(round);

        public int Seats(int round) => first >> round;

        /// <summary>So many stand together on one side. The final has half of its heat on each.</summary>
        public int Together(int round) => Math.Min(heat, Seats(round) / 2);

        public Vector2 SeatAt(int round, int seat)
        {
            var (half, together, wide) = (Seats(round) / 2, Together(round), Wide(round));
            // Those of the second half stand on the right, or below.
            var side = seat < half ? -1 : 1;
            if (isUpright && !IsRow(round))
                return new(side * (Wide(Rounds) / 2 + cell * Bracket.Gap + wide / 2) + (seat - half + (side < 0 ? 1 : 0)) * Pitch * wide, 0);
            var (beside, start) = (together / Deep(round), wide / 2 + seat % together / (together / Deep(round)) * Pitch * wide);
            for (var before = 0; before < round; before++)
                start += cell * Depth(before) + Gap;
            var part = (seat % half / together + 0.5f) / (half / together) - 0.5f;
            var offset = (seat % beside - (beside - 1) / 2f) * Pitch * wide;
            return isUpright ? new(size.X * part + offset, -side * (size.Y / 2 - start)) : new(side * (size.X / 2 - start), -size.Y * part - offset);
        }
    }
}
