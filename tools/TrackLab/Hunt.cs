using Rondeva.Classic;
using Rondeva.Classic.Zombie;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>Finds how long the zombies must wait on a track to catch a part of the field, and never all of it.</summary>
static class Hunt
{
    const float Least = 2, Most = 18, Step = 0.5f, Patience = 180;

    /// <summary>A zombie is to catch so many of a hundred.</summary>
    const float Wanted = 33;

    public static void Run(int track, int marbles, int runs, int seed)
    {
        var (soon, late) = (Least, Most);
        while (late - soon > Step)
        {
            var middle = MathF.Round((soon + late) / 2 / Step) * Step;
            if (Lost(track, middle, marbles, runs, seed).Share > Wanted)
                soon = middle;
            else
                late = middle;
        }
        var (share, none) = Lost(track, late, marbles, runs, seed + runs);
        Console.WriteLine($"{track,4} {TrackLibrary.NameOf(track),-22} {late,4:0.0} s: {share,3:0} of 100 are caught; all of them in {none} of {runs} races");
    }

    static (float Share, int None) Lost(int track, float hold, int marbles, int runs, int seed)
    {
        Holds.Seconds[track - TrackLibrary.FirstClassic] = hold;
        var (through, none) = (0, 0);
        for (var run = 0; run < runs; run++)
        {
            Chance.Seed(seed + run);
            var setup = new Setup(Edition.Colors[Kind.Zombie])
            {
                Field = [.. Enumerable.Range(1, marbles).Select(number => new Racer(number, Looks.Plain, Looks.NoEyes, Colour.White))],
                Marbles = marbles, Rule = 1, Levels = [[track]], IsWatched = true, HasTrails = false, Theme = Theme.Of(1),
            };
            Scenes.Register("Hunt", scene => ZombieScene.Build(scene, setup));
            Scenes.Load("Hunt");
            Game.Frame(Clock.StepLength);
            var hunt = Scenes.Current.Find<ZombieCommand>()!;
            for (var time = 0f; time < Patience && hunt.Controls.View != View.End; time += Clock.StepLength)
                Game.Frame(Clock.StepLength);
            through += hunt.Through;
            none += hunt.Through == 0 ? 1 : 0;
        }
        return (100 - 100f * through / runs / marbles, none);
    }
}
