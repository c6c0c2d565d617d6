using System.Diagnostics;
using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.TrackLab;

/// <summary>Watches whole classic games, the smallest and the largest of every mode, from the first second to the end panel.</summary>
static class Games
{
    const float Patience = 3600;

    /// <summary>False when one of them didn't end, or paid somebody who only watched.</summary>
    public static bool Run(IReadOnlyCollection<string> kinds, int runs, int seed)
    {
        App.Prepare();
        var good = true;
        var modes = Edition.All.SelectMany(edition => edition.Modes).Where(mode => mode.Kind != Kind.Levels);
        foreach (var mode in modes.Where(mode => kinds.Count == 0 || kinds.Contains($"{mode.Kind}", StringComparer.OrdinalIgnoreCase)))
            foreach (var isLarge in new[] { false, true })
            {
                foreach (var choice in mode.Rules.OfType<Choice>())
                    choice.Option.Value = isLarge ? choice.Option.Most : choice.Option.Least;
                // The editions differ only in looks: each watches races of its own.
                good &= Run(mode, runs, seed + Array.IndexOf(Edition.All, mode.Edition) * runs);
            }
        return good;
    }

    static bool Run(ClassicMode mode, int runs, int seed)
    {
        var watch = Stopwatch.StartNew();
        var (sum, longest) = (0f, 0f);
        var ends = new SortedDictionary<string, int>();
        var faults = new List<string>();
        mode.Spectator.IsOn = true;
        for (var run = seed; run < seed + runs; run++)
        {
            Chance.Seed(run);
            Player.gemsCount = 0;
            Scenes.Load(mode.Scene);
            var time = 0f;
            do
            {
                Game.Frame(Clock.StepLength);
                time += Clock.StepLength;
                // The standings of a league and the tree of a cup wait for the viewer.
                if (Scenes.Find("NextStageButton") is Button { Visible: true } next)
                    next.Press();
            }
            while (time < Patience && !IsOver);
            (sum, longest) = (sum + time, Math.Max(longest, time));
            var text = Scenes.Find("winText") is Label { Visible: true } shown ? shown.Text.Split('\n')[0] : "";
            ends[text] = ends.GetValueOrDefault(text) + 1;
            if (!IsOver || text == "" || Player.gemsCount != 0)
                faults.Add($"seed {run}: \"{text}\" after {time:0} s, paid {Player.gemsCount}");
        }
        Console.WriteLine($"{mode.Scene,-24} {string.Join(", ", mode.Rules.OfType<Choice>().Select(choice => $"{choice.Option}")),-12} {runs - faults.Count,3} of {runs} ended; " +
            $"{sum / runs,5:0} s, longest {longest,5:0} s; {string.Join(", ", ends.Select(end => $"{end.Value} x \"{end.Key}\""))}; {watch.Elapsed.TotalSeconds:0} s");
        foreach (var fault in faults)
            Console.WriteLine("    " + fault);
        return faults.Count == 0;
    }

    static bool IsOver => (Scenes.Find("MenuButton") ?? Scenes.Find("MenuAfterWin")) is { Visible: true } && Scenes.Current.Find<RaceControls>()?.View == View.End;
}
