using Rondeva.Classic.Arena;
using Rondeva.Classic.Tournament;
using Rondeva.Classic.Zombie;
using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Classic;

/// <summary>The scenes of the classic races. Most are those of the newer modes, set up by a classic one.</summary>
public static class ClassicRaces
{
    public static readonly IReadOnlyDictionary<Kind, Action<Scene, Setup>> All = new Dictionary<Kind, Action<Scene, Setup>>
    {
        [Kind.Levels] = (scene, setup) => RaceScreen.BuildChase(scene, new LevelsCommand(setup)),
        [Kind.Elimination] = (scene, setup) => RaceScreen.BuildChase(scene, new EliminationCommand(setup)),
        [Kind.Battle] = BattleScene.Build,
        [Kind.League] = LeagueScene.Build,
        [Kind.Duels] = BuildDuels,
        [Kind.Teams] = TeamsScene.Build,
        [Kind.Tournament] = TournamentScene.Build,
        [Kind.Zombie] = ZombieScene.Build,
        [Kind.Beat] = BuildBeat,
        [Kind.Multiply] = ArenaScene.Build,
    };

    /// <summary>The gate opens at once.</summary>
    static void BuildBeat(Scene scene, Setup setup) =>
        BeatScene.Build(scene, new BeatCommand(setup with { StartingTime = 1.2f, HasCountdown = false }, BeatArena.Classic), BeatArena.Classic);

    static void BuildDuels(Scene scene, Setup setup)
    {
        var race = new DuelsCommand(setup);
        var scores = new ScoreBar(setup.Field.Select(racer => racer == race.First
            ? new Scorer("Score1Text", () => race.FirstScore) { Face = () => racer, IsOwn = !setup.IsWatched, Text = () => $"{race.FirstScore}/{setup.Rule}" }
            : new Scorer("Score2Text", () => race.OpponentScore)
            {
                Face = () => racer, IsIn = () => race.Opponent == racer, Text = () => $"{race.OpponentScore}/{setup.Rule}",
            }));
        RaceScreen.Build(scene, race, new Group("InfoUI") { Parts = { scores } });
    }
}
