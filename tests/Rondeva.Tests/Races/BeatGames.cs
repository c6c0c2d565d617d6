using Rondeva.Engine;
using Rondeva.Race;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class BeatGames
{
    /// <summary>The own marble is number 1. After a draw the next goal decides, and only a win of the player's pays.</summary>
    [Theory]
    [InlineData(0, new[] { 2, 3, 2 }, "You lost!\nThe winner is", null, 0, "", 0)]
    [InlineData(0, new[] { 1 }, "Congratulations!\nYou won!", null, 0, "", 0.0375f)]
    [InlineData(0, new[] { 2, 3 }, "You lost!", "ContinueWatchingButton", 3, "The winner is", 0)]
    [InlineData(0, new[] { 2, 1 }, "", "NextStageButton", 1, "Congratulations!\nYou won!", 0.0375f)]
    [InlineData(1, new[] { 2, 1 }, "", "NextStageButton", 1, "The winner is", 0)]
    [InlineData(0, new int[0], "", "NextStageButton", 3, "You lost!\nThe winner is", 0)]
    public void The_best_one_wins_when_the_time_is_up_and_a_draw_goes_on_to_the_next_goal(int watched, int[] goals, string text, string? way, int golden, string end, float reward)
    {
        using var pitch = new Track(Mode.Beat, ("spectatorBeat", watched), ("beatMarbles", 3), ("beatDuration", 1));
        Scenes.Current.Find<Starter>()!.Die();
        foreach (var marble in Scenes.Current.FindAll<MarbleScript>())
            marble.Node.Body!.Kind = BodyKind.Fixed;

        foreach (var number in goals)
            Score(number);
        Run(15);
        Assert.Equal(text, Text("winText"));
        if (way is not null)
        {
            Press(way);
            Run(0.1f);
            Score(golden);
            Assert.Equal(end, Text("winText"));
        }

        Assert.True(IsSeen("MenuButton"));
        Assert.Equal(reward, Settings.GetFloat("gemsCount"), 5);
    }

    internal static void Score(int number)
    {
        var marble = Marble(number);
        marble.Body!.Kind = BodyKind.Dynamic;
        marble.At = new(8.3f, 0);
        Run(0.06f);
        if (marble.Exists())
            marble.Body.Kind = BodyKind.Fixed;
    }
}
