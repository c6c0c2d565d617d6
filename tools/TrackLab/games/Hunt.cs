using Rondeva.Classic;
using Rondeva.Classic.Zombie;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>Tells whether zombies are fair: they should catch a part of any field on any track, and never all of it.</summary>
static class Hunt
{
    const float Patience = 240;

    public static void Head() => Console.WriteLine("   # name                   marbles zombies  through, %   races in which nobody was caught   nobody came through, %");

    public static void Check(int track, int[] fields, int[] packs, int runs, int seed)
    {
        foreach (var marbles in fields)
            foreach (var zombies in packs)
            {
                (int Through, bool HasBitten)[] races = [.. Enumerable.Range(seed, runs).Select(run => Play([track], marbles, zombies, run))];
                Console.WriteLine($"{track,4} {TrackLibrary.NameOf(track),-22} {marbles,7} {zombies,7} {100 * races.Average(race => (float)race.Through / marbles),11:0} " +
                    $"{Share(races, race => !race.HasBitten),34:0} {Share(races, race => race.Through == 0),24:0}");
            }
    }

    public static void Games(int[] tracks, int[] fields, int[] packs, int races, bool comeBack, int runs, int seed)
    {
        foreach (var marbles in fields)
            foreach (var zombies in packs)
            {
                (int Through, bool HasBitten)[] games = [.. Enumerable.Range(seed, runs).Select(run => Play(tracks, marbles, zombies, run, races, comeBack))];
                Console.WriteLine($"{races} races, {marbles} marbles, {zombies} zombies{(comeBack ? " and the infected" : "")}: " +
                    $"{Share(games, game => game.Through > 0):0} % of games have survivors, {games.Average(game => game.Through):0.0} of them; " +
                    $"in {Share(games, game => game.HasBitten):0} % somebody was caught");
            }
    }

    static float Share<T>(T[] all, Func<T, bool> isSo) => 100f * all.Count(isSo) / all.Length;

    static (int Through, bool HasBitten) Play(int[] tracks, int marbles, int zombies, int seed, int races = 1, bool comeBack = false)
    {
        Chance.Seed(seed);
        var setup = new Setup(Edition.Colors[Kind.Zombie])
        {
            Field = [.. Enumerable.Range(1, marbles).Select(number => new Racer(number, Looks.Plain, Looks.NoEyes, Colour.White))],
            Marbles = marbles, Rule = races, Zombies = [.. Enumerable.Range(1, zombies)], HasMoreZombies = comeBack,
            Levels = [.. tracks.Select(track => new[] { track })], IsWatched = true, HasTrails = false, Theme = Theme.Of(1),
        };
        Scenes.Register("Hunt", scene => ZombieScene.Build(scene, setup));
        Scenes.Load("Hunt");
        Game.Frame(Clock.StepLength);
        var hunt = Scenes.Current.Find<ZombieCommand>()!;
        var hasBitten = false;
        for (var time = 0f; time < Patience * races && hunt.Controls.View != View.End; time += 4 * Clock.StepLength)
        {
            Game.Frame(4 * Clock.StepLength);
            hasBitten |= hunt.Infected > 0;
        }
        return (hunt.Through, hasBitten);
    }
}
