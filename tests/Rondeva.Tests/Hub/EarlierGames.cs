using System.Numerics;
using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Tracks;

namespace Rondeva.Tests.Hub;

/// <summary>A player's folder as an earlier game has left it, in tests/stored. Those files stay as they are: whoever has such a folder finds everything again.</summary>
public sealed class EarlierGames : IDisposable
{
    readonly TempFolder folder = new();

    public EarlierGames()
    {
        foreach (var file in Directory.GetFiles(PlayedGame.PathOf("../stored")))
            File.Copy(file, Path.Combine(folder.Path, Path.GetFileName(file)));
        Game.Begin(folder.Path, "MainMenu");
        Game.Frame(0.05f);
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public void What_the_player_owns_and_has_won_is_still_there()
    {
        Assert.Equal((Page.Home, Mode.League), (Scenes.Current.Find<MainMenu>()!.Page, Scenes.Current.Find<MainMenu>()!.Mode));
        Assert.Equal(2.35f, Player.gemsCount);
        Assert.Equal([30, 212], Looks.Owned);
        Assert.Equal((2, 4, 204), (Medals.Of(7), Zombies.Skin(1), Edition.OfPlayer.Own.Skin));
        Assert.Equal([4, 2, 1], Leaderboard.Scores("league"));
        Assert.Equal("Zoë's\ttwo\nlines \\ 球", TeamData.NameOf(1));
        Assert.Equal("UFO", TeamData.Of(Mode.Football)[1].Short);
        Assert.Equal(17, Nations.Skin.Value);
    }

    [Fact]
    public void A_race_is_as_the_player_has_set_it_up()
    {
        var league = Setup.Of(Mode.League);

        Assert.Equal((6, 4, true, true, 4.5f, false), (league.Marbles, league.Rule, league.Loops, league.HasCheckpoints, league.StartingTime, league.HasTrails));
        Assert.Equal(new Racer(1, 30, 7, new(1, 2, 3)), league.Field[0]);
        Assert.Equal(212, league.Field[1].Skin);
        Assert.Equal([[1001], [12, 7]], league.Levels);
        Assert.Equal(new Theme(Colour.Of(0, 0.25f, 0), Colour.Of(1, 0, 0)), league.Theme);
        Assert.Equal(4, Setup.Of(Edition.Colors[Kind.Battle]).Rule);
        Assert.Equal([.. Enumerable.Range(2001, 40).Except([2003]), 1001], TrackPool.Picked);
    }

    [Fact]
    public void An_own_track_is_as_it_was_built()
    {
        var obstacle = Assert.Single(OwnTracks.Load(1));

        Assert.Equal(
            new ObstacleData
            {
                obsID = 12, position = new(0.5f, -3), rotation = 30, scale = new(-1.5f, 2), isKiller = true,
                isVelocity = true, velocityHor = -2, velocityVer = 4,
                isRotation = true, rotationMode = 3, rotationSpeed = 2, rotationTime = 1.5f, rotationPause = 0.25f,
                isMovement = true, movementMode = 1, movementSpeed = 2.5f, movementPause = 1, coordinates = obstacle.coordinates,
            },
            obstacle);
        Assert.Equal([new Vector2(0.5f, -3), new(1, -4)], obstacle.coordinates);
    }
}
