using Rondeva.Engine;

namespace Rondeva.Tests;

[Collection(nameof(Roads))]
public sealed class Roads
{
    public static TheoryData<string> All => PlayedGame.Roads(isClassic: false);

    [Theory]
    [MemberData(nameof(All))]
    public Task A_player_can_go(string road) => PlayedGame.Go(road);

    [Fact]
    public async Task The_same_seed_gives_the_same_race_with_a_window_and_without()
    {
        var road = PlayedGame.PathOf("same-race.play");

        // What is printed at the end tells to a hundredth of a second when the last marble was through.
        Assert.Equal(await PlayedGame.Play("--fast", road), await PlayedGame.Play("--height", "300", road));
    }

    [Fact]
    public async Task A_window_comes_back_from_matches_as_large_as_it_was()
    {
        var pictures = Directory.CreateTempSubdirectory("rondeva-window-").FullName;
        var (before, after, road) = (Path.Combine(pictures, "before.png"), Path.Combine(pictures, "after.png"), Path.Combine(pictures, "matches.play"));
        string[] match = ["press RaceClick", "until scene Football within 1", "wait 0.1", "press PauseClick", "press MenuClick", "wait 0.1", "press PlayClick"];
        await File.WriteAllLinesAsync(road,
        [
            "set finishedTutorial 1", "start", $"shot {before}", "press PlayClick", "until text modeText FOOTBALL pressing ModePreviousClick within 9",
            .. match, .. match, .. match, $"shot {after}",
        ]);
        await PlayedGame.Play("--height", "0", road);

        Assert.Equal(PictureHead.SizeOf(before), PictureHead.SizeOf(after));
        Directory.Delete(pictures, recursive: true);
    }

    [Theory]
    [InlineData("press PlayClick", "PlayClick is hidden with MainUI")]
    [InlineData("expect setting gemsCount 3", "gemsCount is")]
    [InlineData("until scene Battle within 2", "after 2 s the scene is MainMenu")]
    public async Task A_road_that_leads_nowhere_ends_with_its_line_and_the_reason(string line, string reason)
    {
        var road = Path.GetTempFileName();
        await File.WriteAllLinesAsync(road, ["# A new player is shown around first.", "start", line, "restart"]);

        var (status, output) = await PlayedGame.Run("--fast", road);

        File.Delete(road);
        Assert.Equal(1, status);
        Assert.StartsWith($"{road}:3: ", output);
        Assert.Contains(reason, output);
    }
}

/// <summary>In a row of their own: they take as long as all others.</summary>
[Collection(nameof(ClassicRoads))]
public sealed class ClassicRoads
{
    public static TheoryData<string> All => PlayedGame.Roads(isClassic: true);

    [Theory]
    [MemberData(nameof(All))]
    public Task A_player_can_go(string road) => PlayedGame.Go(road);
}
