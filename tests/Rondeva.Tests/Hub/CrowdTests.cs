using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Tests.Hub;

/// <summary>Many marbles share a page.</summary>
public sealed class CrowdTests
{
    static readonly Area room = Area.Between(810, -810, 1232);

    [Theory]
    [InlineData(2, 1, 1)]
    [InlineData(60, 7, 4)]
    [InlineData(64, 8, 8)]
    [InlineData(100, 10, 10)]
    public void Rows_are_full_where_that_costs_little(int marbles, int inFirstRow, int inLastRow)
    {
        int[] rows = [.. Crowd.Cells(marbles, room).CountBy(spot => spot.At.Y).OrderByDescending(row => row.Key).Select(row => row.Value)];

        Assert.Equal((inFirstRow, inLastRow), (rows[0], rows[^1]));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(96)]
    public void Nobody_touches_another_or_leaves_the_page(float beneath)
    {
        for (var count = 1; count <= 120; count++)
        {
            var spots = Crowd.Cells(count, room, beneath).ToArray();
            const float fault = 0.1f;
            Assert.All(spots, spot =>
            {
                Assert.InRange(Math.Abs(spot.At.X) + spot.Size.X / 2, 0, room.Size.X / 2 + fault);
                Assert.True(spot.Top <= room.Top + fault && spot.Bottom >= room.Bottom + beneath - fault);
                Assert.DoesNotContain(spots, other => other != spot && Math.Abs(other.At.X - spot.At.X) < spot.Size.X - fault && Math.Abs(other.At.Y - spot.At.Y) < spot.Size.Y + beneath - fault);
            });
        }
    }
}
