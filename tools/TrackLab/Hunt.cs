using Rondeva.Classic;
using Rondeva.Classic.Zombie;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>Finds how long the zombies must wait on a track to catch a part of any field, and never all of it.</summary>
static class Hunt
{
    const int Rounds = 10;
    const float Patience = 240;

    /// <summary>The share of a field that is to get through: less of a small one, of which nobody is caught too often.</summary>
    static float Wanted(int marbles) => marbles > 10 ? 0.6f : 0.53f;

    /// <summary>Races of all fields in turns. After each the zombies come sooner if too many got through, later if too few, by less and less.</summary>
    public static void Search(int track, int[] fields, int[] packs, int seed)
    {
        ref var wait = ref Holds.Seconds[track - TrackLibrary.FirstClassic];
        for (var round = 0; round < Rounds; round++)
            foreach (var marbles in fields)
            {
                var through = packs.Average(zombies => (float)Race([track], marbles, zombies, seed++).Through / marbles);
                var (sooner, large) = ((through - Wanted(marbles)) * 10 / (round + 2), Holds.Largeness(marbles));
                wait = (Math.Max(Holds.Least, wait.Few - sooner * (1 - large)), Math.Max(Holds.Least, wait.Many - sooner * large));
            }
    }

    public static void Head() => Console.WriteLine("   # name                     wait s  marbles zombies  through nobody caught nobody through, %");

    public static void Check(int track, int[] fields, int[] packs, int runs, int seed)
    {
        var (few, many) = Holds.Seconds[track - TrackLibrary.FirstClassic];
        foreach (var marbles in fields)
            foreach (var zombies in packs)
            {
                ZombieCommand[] races = [.. Enumerable.Range(seed, runs).Select(run => Race([track], marbles, zombies, run))];
                float Share(Func<ZombieCommand, bool> isSo) => 100f * races.Count(isSo) / runs;
                Console.WriteLine($"{track,4} {TrackLibrary.NameOf(track),-22} {few,4:0.0} {many,4:0.0} {marbles,7} {zombies,7} {100 * races.Average(race => (float)race.Through / marbles),8:0} {Share(race => race.Infected == 0),13:0} {Share(race => race.Through == 0),14:0}");
            }
    }

    /// <summary>How many of a hundred whole games have survivors.</summary>
    public static void Games(int[] tracks, int[] fields, int[] packs, int races, bool comeBack, int runs, int seed)
    {
        foreach (var marbles in fields)
            foreach (var zombies in packs)
            {
                var survived = Enumerable.Range(seed, runs).Count(run => Race(tracks, marbles, zombies, run, races, comeBack).Through > 0);
                Console.WriteLine($"{races} races, {marbles} marbles, {zombies} zombies{(comeBack ? " and the infected" : "")}: {100f * survived / runs:0} % of games have survivors");
            }
    }

    static ZombieCommand Race(int[] tracks, int marbles, int zombies, int seed, int races = 1, bool comeBack = false)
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
        for (var time = 0f; time < Patience * races && hunt.Controls.View != View.End; time += 4 * Clock.StepLength)
            Game.Frame(4 * Clock.StepLength);
        return hunt;
    }
}
