using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class CuttingOutlines
{
    static float Area(Vector2[] outline) => Enumerable.Range(0, outline.Length)
        .Sum(i => outline[i].X * outline[(i + 1) % outline.Length].Y - outline[(i + 1) % outline.Length].X * outline[i].Y) / 2;

    [Fact]
    public void A_bent_outline_is_cut_into_convex_pieces_that_fill_it()
    {
        Vector2[] gear = [.. Enumerable.Range(0, 40).Select(i => (i % 4 < 2 ? 1 : 0.7f) * new Vector2(MathF.Cos(i * MathF.Tau / 40), MathF.Sin(i * MathF.Tau / 40)))];

        var pieces = Cutting.Convex([.. gear.Reverse()]);

        Assert.Equal(Area(gear), pieces.Sum(Area), 0.001);
        Assert.All(pieces, piece => Assert.InRange(piece.Length, 3, 8));
        Assert.InRange(pieces.Count, 5, 25);
    }

    [Fact]
    public void It_ends_for_every_outline_and_never_makes_a_piece_that_the_solver_refuses()
    {
        var random = new Random(5);
        for (var round = 0; round < 5000; round++)
        {
            // Half units, so that points and edges often lie on each other.
            var outline = Enumerable.Range(0, random.Next(3, 14)).Select(_ => new Vector2(random.Next(8), random.Next(8)) / 2).ToArray();
            Assert.All(new Polygon(outline).Solid(Vector2.One, 1).ToList(), shape => Assert.True(shape.MassData.Area > 0));
        }
    }
}
