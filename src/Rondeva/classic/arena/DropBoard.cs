using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Arena;

/// <summary>What stands in a player's column, and goes when the player is out.</summary>
static class DropBoard
{
    public static Node Build(ArenaPlan plan, Seat seat, Colour colour, IReadOnlyList<Prize> specials, MultiplyOrRelease game)
    {
        var board = Scenes.Copy(TrackLibrary.Load(plan.Board)!, seat.Targets);
        ObstacleColors.TintAll(board, colour);
        foreach (var part in board.Children)
            part.Parts.Add(new Pegs(colour) { Layer = 1 });
        var x = -ArenaPlan.Column;
        foreach (var (prize, width) in Target.Row(specials))
        {
            var target = Target.New(prize, width, game);
            target.At = new(x + width / 2, -ArenaPlan.Target / 2);
            board.Children.Add(target);
            x += width;
        }
        return board;
    }

    /// <summary>Every disc of a body as a small shaded ball.</summary>
    sealed class Pegs(Colour colour) : Visual
    {
        /// <summary>Their light edge lies around what marbles meet.</summary>
        const float Larger = 1.35f;

        public override void Draw(Painter painter)
        {
            foreach (var shape in Node.Body!.Shapes)
                if (shape is Circle peg)
                    painter.Draw("ball", Pose.Position + peg.Centre, new(2 * peg.Radius * Larger), 0, colour.Lighter(0.2f));
        }
    }
}
