using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Classic.Arena;

/// <summary>What stands in a player's column, and goes when the player is out.</summary>
static class DropBoard
{
    public static Node New(ArenaPlan plan, Seat seat, IReadOnlyList<Prize> specials, MultiplyOrRelease game)
    {
        var board = TrackLibrary.Load(plan.Board)!.Build();
        board.At = seat.Targets;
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
}
