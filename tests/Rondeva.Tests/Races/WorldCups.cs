using Rondeva.Engine;
using Rondeva.Modes;

namespace Rondeva.Tests.Races;

public sealed class WorldCups
{
    /// <summary>By the place in the group: whom a nation meets on the three days, and whether at home.</summary>
    [Theory]
    [InlineData(0, "+1 +2 -3")]
    [InlineData(1, "-0 -3 +2")]
    [InlineData(2, "+3 -0 -1")]
    [InlineData(3, "-2 +1 +0")]
    public void Everybody_in_a_group_meets_everybody(int index, string fixtures)
    {
        var cup = new WorldCup(4 + index);
        List<string> met = [];
        for (var day = 0; day < 3; day++)
        {
            met.Add($"{(cup.Fixture.IsHome ? "+" : "-")}{cup.Fixture.Opponent - 4}");
            cup.Book(1);
        }

        Assert.Equal(fixtures, string.Join(' ', met));
    }

    [Fact]
    public void Whoever_wins_all_matches_wins_the_cup()
    {
        for (var seed = 0; seed < 100; seed++)
        {
            Chance.Seed(seed * 7919);
            var cup = new WorldCup(seed % 32);
            for (var match = 0; match < 7; match++)
            {
                Assert.False(cup.IsOver);
                cup.Book(1);
            }

            Assert.True(cup.IsOver && cup.HasWon);
            Assert.Equal([16, 8, 4, 2, 1], cup.PlayOff!.Rounds.Select(round => round.Distinct().Count()));
            Assert.All(cup.PlayOff!.Rounds, round => Assert.Contains(seed % 32, round));
            // Nobody meets a neighbour from the own group at once.
            Assert.All(cup.PlayOff!.Rounds[0].Chunk(2), pair => Assert.NotEqual(pair[0] / 4, pair[1] / 4));
        }
    }

    /// <summary>Three draws are three points: sometimes enough, and then also in a tie.</summary>
    [Fact]
    public void The_players_nation_wins_ties_for_the_first_two_places()
    {
        var through = 0;
        for (var seed = 0; seed < 300; seed++)
        {
            Chance.Seed(seed * 7919);
            var cup = new WorldCup(seed % 32);
            for (var day = 0; day < 3; day++)
                cup.Book(0);

            var place = cup.Table.ToList().FindIndex(row => row.Nation == seed % 32);
            Assert.Equal(cup.Table.OrderByDescending(row => row.Points).Select(row => row.Points), cup.Table.Select(row => row.Points));
            Assert.Equal(cup.Table[1].Points > 3, cup.IsOver);
            Assert.Equal(cup.IsOver, place > 1);
            Assert.Equal(!cup.IsOver, cup.PlayOff!.Rounds[0].Contains(seed % 32));
            through += cup.IsOver ? 0 : 1;
        }

        Assert.InRange(through, 30, 270);
    }
}
