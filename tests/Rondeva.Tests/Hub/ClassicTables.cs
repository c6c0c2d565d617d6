using Rondeva.Classic;
using Rondeva.Engine;

namespace Rondeva.Tests.Hub;

/// <summary>What an earlier game has stored is understood, and new choices go to the same places.</summary>
public sealed class ClassicTables : IDisposable
{
    readonly TempFolder folder = new();

    public ClassicTables() => Settings.Open(folder.Path);

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData(Kind.Elimination, "eliminationenemycolors99skin", "eliminationcolorsmarble", 100, 100)]
    [InlineData(Kind.Battle, "battleenemycolors6skin", "battlecolorsnumber", 7, 7)]
    [InlineData(Kind.Beat, "beatthekeepercolors7skin", "beatthekeepercolorsnumber", 8, 8)]
    [InlineData(Kind.Multiply, "multiplycolors3skin", "multiplycolorsnumber", 4, 4)]
    [InlineData(Kind.Teams, "teamsenemycolors36skin", "teamscolorsmarble", 12, 24)]
    [InlineData(Kind.Tournament, "tournamentenemy63", "tournamentcolorsgroups", 16, 64)]
    [InlineData(Kind.Zombie, "zombieenemy63", "zombiecolorsnumber", 64, 64)]
    [InlineData(Kind.League, "leagueenemy31", "leaguecolorsmarble", 32, 32)]
    [InlineData(Kind.Duels, "duelsenemy5", "duelscolorsmarble", 5, 6)]
    [InlineData(Kind.Duels, "duelsenemy5", "duelscolorsmarble", int.MaxValue, 6)]
    public void A_stored_roster_races(Kind kind, string lastKey, string amountKey, int amount, int racers)
    {
        Settings.Set(amountKey, amount);
        Settings.Set(lastKey, 2 + Looks.All.Count(skin => skin.Family == Family.Color));
        var mode = Edition.Colors[kind];

        var field = Setup.Of(mode).Field;

        Assert.Equal(racers, field.Count);
        Assert.All(field.SkipLast(1), racer => Assert.Equal(401, racer.Skin));
        Assert.Equal(402, mode.LineUp!.Slots[^1].Skin);
    }

    [Fact]
    public void Only_opponents_that_were_never_dressed_get_their_first_skin()
    {
        var battle = Edition.Colors[Kind.Battle].LineUp!;
        Settings.Set("battleenemycolors1skin", 1);

        Edition.Colors.Introduce(battle);

        Assert.Equal(401, battle[2].Skin);
        Assert.DoesNotContain(401, battle.Slots.Skip(2).Select(slot => slot.Skin));
    }

    [Fact]
    public void First_opponents_all_look_different_and_none_like_the_player()
    {
        var field = Edition.Colors[Kind.Elimination].LineUp!;
        Edition.Colors.Own.Skin = 401 + 3 * 37;

        Edition.Colors.Introduce(field);

        Assert.Distinct(field.Slots.Select(slot => slot.Skin));
    }

    [Fact]
    public void Opponents_in_a_level_never_wear_the_first_skin_or_the_player_s()
    {
        Assert.All(Edition.All, edition =>
        {
            edition.Own.Skin = edition.First + 7;
            var opponents = Enumerable.Range(0, 200).SelectMany(_ => Setup.Of(edition[Kind.Levels]).Field.Skip(1)).Select(racer => racer.Skin).ToHashSet();

            Assert.DoesNotContain(edition.First, opponents);
            Assert.DoesNotContain(edition.Own.Skin, opponents);
        });
    }

    [Fact]
    public void Tracks_that_were_never_touched_are_in_the_pool_and_own_ones_only_when_put_in()
    {
        Settings.Set("istrack2", 1);
        Settings.Set("istrack3", 2);
        Settings.Set("isMyTrack1", 1);
        Settings.Set("isMyTrack12", 2);

        Assert.Equal([2001, .. Enumerable.Range(2003, 38), 1012], TrackPool.Picked);
        Assert.Equal(TrackPool.Picked.Order(), Setup.Of(Edition.Countryballs[Kind.League]).Levels.Select(level => Assert.Single(level)).Order());

        TrackPool.SetAll(false);
        TrackPool.Flip(1012);
        Assert.Equal(40, Setup.Of(Edition.Countryballs[Kind.League]).Levels.Count);
    }

    [Theory]
    [InlineData(0, 1, 3, 1)]
    [InlineData(1, 1, 3, 0.75)]
    [InlineData(2, 3, 2, 0)]
    [InlineData(1, 2, 2, 0.25)]
    [InlineData(0, 4, 0, 0)]
    public void A_medal_pays_what_the_old_one_did_not(int had, int place, int has, float reward)
    {
        Settings.Set("level7completed", had);

        Assert.Equal(reward, Medals.Award(7, place));
        Assert.Equal(has, Medals.Of(7));
    }
}
