using System.Diagnostics;

namespace Rondeva.TrackLab;

/// <summary>Several tracks at once, a process each: the engine holds one running scene.</summary>
static class Jobs
{
    public static bool Run(int[] tracks, string[] args, int atOnce)
    {
        var options = args.SkipWhile(arg => !arg.StartsWith("--")).ToList();
        var i = options.IndexOf("--jobs");
        options.RemoveRange(i, 2);
        var results = tracks.AsParallel().AsOrdered().WithDegreeOfParallelism(atOnce).WithMergeOptions(ParallelMergeOptions.NotBuffered).Select(track =>
        {
            var words = OwnProgram.Command([args[0], track.ToString(), .. options, "--bare"]);
            using var process = Process.Start(new ProcessStartInfo(words[0], words[1..]) { RedirectStandardOutput = true })!;
            var text = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            return (text, process.ExitCode);
        });
        var good = true;
        foreach (var (text, exit) in results)
        {
            Console.Write(text);
            good &= exit == 0;
        }
        return good;
    }
}
