using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>The tree of a cup: the first round on both sides, and the winner's place in the middle.</summary>
public sealed class Bracket(Func<Knockout?> cup, Func<int, Racer> racerOf) : Control("Bracket")
{
    /// <summary>The further they come, the larger they are.</summary>
    const float Growth = 0.12f;

    /// <summary>From one marble of a heat to the next, and from one round to the next: parts of a marble.</summary>
    const float Pitch = 1.1f, Gap = 0.42f;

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
                    painter.Draw("ui_circle", Position + tree.Place(round, seat), new(wide * 0.9f), 0, Look.Field.Lighter(0.1f));
                    continue;
                }
                var cover = painter.Cover;
                painter.Cover *= shown.Rounds.ElementAtOrDefault(round + 1)?.Contains(known[seat]) == false ? 0.35f : 1;
                DrawMarble(painter, known[seat], Position + tree.Place(round, seat), wide, known[seat] == shown.Own ? Look.Gold : null);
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
        painter.Draw("crown", middle + new Vector2(0, throne * 0.72f), new(throne * 0.7f));
    }

    void DrawMarble(Painter painter, int number, Vector2 at, float wide, Colour? ring)
    {
        if (ring is { } colour)
            painter.Draw("ui_circle", at, new(wide * 1.12f), 0, colour);
        var racer = racerOf(number);
        painter.Marble(racer.Skin, racer.Eyes, at, wide);
    }

    /// <summary>Those who play together lie on one ground. A way leads from it to the places of those who go on.</summary>
    void DrawHeat(Painter painter, Tree tree, int round, int seat, bool isOwn)
    {
        var (wide, together) = (tree.Wide(round), tree.Together(round));
        var at = Position + (tree.Place(round, seat) + tree.Place(round, seat + together - 1)) / 2;
        var next = Position + (round + 1 == tree.Rounds ? default : (tree.Place(round + 1, seat / 2) + tree.Place(round + 1, (seat + together - 1) / 2)) / 2);
        var colour = isOwn ? Look.Emerald.Darker(0.3f) : Look.Field;
        var bend = at with { X = at.X + MathF.CopySign(wide * 0.6f + tree.Gap / 2, next.X - at.X) };
        foreach (var (from, to) in new[] { (at, bend), (bend, bend with { Y = next.Y }), (bend with { Y = next.Y }, next) })
            painter.Line(from, to, 10, colour);
        painter.Round(at, new(wide * 1.2f, wide * (Pitch * (together - 1) + 1.2f)), wide * 0.6f, colour);
    }

    /// <summary>Where everything stands.</summary>
    readonly struct Tree
    {
        readonly int first;
        readonly int heat;
        readonly float cell;
        readonly Vector2 size;

        public Tree(int first, int heat, Vector2 size)
        {
            (this.first, this.heat, this.size) = (first, heat, size);
            Rounds = BitOperations.Log2((uint)(first / heat)) + 1;
            var units = 2 * Enumerable.Range(0, Rounds).Sum(Part) + Part(Rounds);
            cell = Math.Min(size.X / (units + 2 * Rounds * Bracket.Gap), size.Y / (first / 2 * Pitch + first / 2f / Together(0) * 0.25f));
            Gap = (size.X - units * cell) / (2 * Rounds);
        }

        /// <summary>Until one is left.</summary>
        public int Rounds { get; }

        public float Gap { get; }

        /// <summary>The winner is the largest by far.</summary>
        float Part(int round) => (1 + Growth * round) * (round == Rounds ? 1.5f : 1);

        public float Wide(int round) => cell * Part(round);

        public int Seats(int round) => first >> round;

        /// <summary>So many stand together on one side. The final has half of its heat on each.</summary>
        public int Together(int round) => Math.Min(heat, Seats(round) / 2);

        public Vector2 Place(int round, int seat)
        {
            var (half, together) = (Seats(round) / 2, Together(round));
            var x = Gap * round + Wide(round) / 2;
            for (var before = 0; before < round; before++)
                x += Wide(before);
            var y = size.Y * (0.5f - (seat % half / together + 0.5f) / (half / together)) + ((together - 1) / 2f - seat % together) * Pitch * Wide(round);
            // Those of the second half stand on the right.
            return new((size.X / 2 - x) * (seat < half ? -1 : 1), y);
        }
    }
}
