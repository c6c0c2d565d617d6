using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic;

/// <summary>One level, one race. The first three places win a medal.</summary>
public sealed class LevelsCommand(Setup setup) : StagedRace(setup)
{
    int Number => Setup.Rule;

    protected override IReadOnlyList<Vector2> Grid => Venue.SmallGrid;

    /// <summary>The player's own place counts, whoever comes in after it.</summary>
    protected override bool IsDecided => OwnPlace > 0 || base.IsDecided;

    public override void Started()
    {
        base.Started();
        Wanted = Medals.Places;
        StartRace(Setup.Field);
    }

    protected override void EndRace()
    {
        if (OwnPlace == 0 || OwnPlace > Medals.Places)
        {
            var own = Runner(Own)!;
            End(new("You lost the level!", Onward("Replay", "Replay", "icon_restart", Open)) { Face = own.Racer, Note = HowFar(own) });
            return;
        }
        var skin = Medals.Skin(Medals.For(OwnPlace));
        var medal = new Racer(0, skin, Looks.NoEyes, Looks.TrailOf(skin));
        Button[] ways = Number < TrackPool.Count ? [Onward("NextLevel", "Next level", "icon_next", NextLevelClick)] : [];
        End(new("You completed the level!", ways)
        {
            Winner = medal, Note = $"Your place #{OwnPlace}", Reward = Medals.Award(Number, OwnPlace), TellsReward = true, IsMerry = true,
        });
    }

    void NextLevelClick()
    {
        Mode.Rule.Value = Number + 1;
        Open();
    }

    /// <summary>The level begins anew, against others.</summary>
    void Open() => Scenes.Load(Mode.Scene);
}
