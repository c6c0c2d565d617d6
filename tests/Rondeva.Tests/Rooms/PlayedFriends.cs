using Play;

namespace Rondeva.Tests.Rooms;

/// <summary>Whole games of friends who meet online.</summary>
[Collection(nameof(PlayedFriends))]
public sealed class PlayedFriends
{
    [Theory]
    [InlineData("host")]
    [InlineData("classic-host")]
    public async Task Two_friends_race_online_and_agree_on_the_winner(string host)
    {
        var port = Ports.Free();
        var logs = await Task.WhenAll(PlayedGame.Friend(host, port), PlayedGame.Friend("guest", port));
        Assert.Contains("Score is : 1", logs[0]);
        Assert.Equal(PlayedGame.Scores(logs[0]), PlayedGame.Scores(logs[1]));
    }
}

/// <summary>In a row of their own, as they take as long as everything else.</summary>
[Collection(nameof(LeavingHosts))]
public sealed class LeavingHosts
{
    [Fact]
    public Task A_room_keeps_its_rules_when_the_host_leaves_it()
    {
        var port = Ports.Free();
        return Task.WhenAll(PlayedGame.Friend("going-host", port), PlayedGame.Friend("heir", port));
    }

    /// <summary>One of those who stay has a bad line.</summary>
    [Fact]
    public async Task When_the_host_leaves_the_others_race_on_and_agree()
    {
        var port = Ports.Free();
        using var link = new Link(port) { Delay = 0.05, Loss = 0.05 };
        var logs = await Task.WhenAll(PlayedGame.Friend("staying-guest", port), PlayedGame.Friend("staying-guest", link.Port), PlayedGame.Friend("leaving-host", port));
        Assert.Contains("Score is : 1", logs[0]);
        Assert.Equal(PlayedGame.Scores(logs[0]), PlayedGame.Scores(logs[1]));
    }
}
