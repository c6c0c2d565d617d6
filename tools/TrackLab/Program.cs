using System.Globalization;
using Rondeva.Engine;
using Rondeva.TrackLab;
using Rondeva.Tracks;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Log.ToScreen = false;
var words = args.TakeWhile(arg => !arg.StartsWith("--")).ToArray();
float Option(string name, float otherwise)
{
    var i = Array.IndexOf(args, name);
    return i < 0 || i + 1 == args.Length ? otherwise : float.Parse(args[i + 1], CultureInfo.InvariantCulture);
}

var marbles = (int)Option("--marbles", 120);
var runs = (int)Option("--runs", 10);
var jobs = (int)Option("--jobs", 1);
var seed = (int)Option("--seed", 1);
var seconds = Option("--at", 6);
if (Environment.GetEnvironmentVariable("TRACKS") is { } folder)
    TrackLibrary.Folder = Path.GetFullPath(folder);
Field.Checkpoints = args.Contains("--checkpoints");

// Numbers and ranges: 3 7-9 for tracks, c3 c7-9 for classic levels. None means all tracks.
int[] Checked(IEnumerable<string> from)
{
    var named = from.SelectMany(word =>
    {
        var ends = word.TrimStart('c').Split('-').Select(int.Parse).ToArray();
        return Enumerable.Range(ends[0] + (word[0] == 'c' ? TrackLibrary.FirstClassic - 1 : 0), ends[^1] - ends[0] + 1);
    }).ToArray();
    int[] tracks = [.. named.Length > 0 ? named.Where(number => File.Exists(TrackLibrary.FileOf(number))) : TrackLibrary.All];
    foreach (var track in tracks)
        TrackLibrary.Check(track);
    return tracks;
}

// One track after the other, or several at once. False when one of them found a fault.
int Each(Action head, Func<int, bool> run)
{
    var tracks = Checked(words.Skip(1));
    if (!args.Contains("--bare"))
        head();
    var isGood = jobs > 1 && tracks.Length > 1 ? Jobs.Run(tracks, args, jobs) : tracks.Select(run).ToArray().All(good => good);
    return isGood ? 0 : 1;
}

var data = Directory.CreateTempSubdirectory("tracklab").FullName;
try
{
    Scenes.Register("Nothing", _ => { });
    Game.Begin(data, "Nothing");
    switch (words.FirstOrDefault())
    {
        case "trial":
            return Each(Trial.Head, track => Trial.Run(track, marbles, runs, seed, args.Contains("--stack")));
        case "lively":
            return Each(Liveliness.Head, track => Liveliness.Run(track, marbles, runs, seed));
        case "rain":
            return Each(Rain.Head, track => Rain.Run(track, marbles, runs, seed));
        case "player":
            return Each(Placing.Head, track =>
            {
                Placing.Run(track, runs, seed, args.Contains("--sensible"));
                return true;
            });
        case "zombies":
            int[] fields = Option("--marbles", 0) is > 0 and var field ? [(int)field] : [10, 32, 64], packs = Option("--zombies", 0) is > 0 and var pack ? [(int)pack] : [1, 2, 3];
            if (Option("--races", 1) is > 1 and var races)
            {
                Hunt.Games(Checked(words.Skip(1)), fields, packs, (int)races, args.Contains("--more"), runs, seed);
                return 0;
            }
            return Each(Hunt.Head, track =>
            {
                Hunt.Check(track, fields, packs, runs, seed);
                return true;
            });
        case "own":
            return OwnRaces.Run(seed, runs) ? 0 : 1;
        case "levels":
            return Trial.Levels(Checked(words.Skip(1)), marbles, runs, seed) ? 0 : 1;
        case "gate":
            var fielded = (int)Option("--marbles", 15);
            // Teams of the same size, each in its quarter.
            int[] taken = [.. Enumerable.Range(0, (int)Option("--teams", 1)).SelectMany(team => Enumerable.Range(12 * team, fielded))];
            Leaving.Run(words.ElementAtOrDefault(1) ?? "few", taken, (int)Option("--left", taken.Length), runs, seed);
            return 0;
        case "games":
            return Games.Run(words[1..], runs, seed) ? 0 : 1;
        case "football":
            Pitches.Football((int)Option("--marbles", 11), runs, seed, args.Contains("--nudge"));
            return 0;
        case "beat":
            Pitches.Beat((int)Option("--marbles", 8), runs, seed, args.Contains("--nudge"), args.Contains("--classic"));
            return 0;
        case "cups":
            Pitches.Cups((int)Option("--marbles", 11), runs, seed);
            return 0;
        case "shot":
            TrackPictures.Sheet(Checked(words.Skip(2)), words[1], 60, 6, seconds, marbles, seed);
            return 0;
        case "film":
            TrackPictures.Film(Checked(words.Skip(2))[0], words[1], seconds, Option("--every", 0.3f), marbles, seed);
            return 0;
        case "sheet":
            TrackPictures.Sheet(Checked(words.Skip(2)), words[1], 28, 13, 0, 0, 1);
            return 0;
        case "pictures":
            TrackPictures.Icons(Checked(words.Skip(2)), words[1]);
            return 0;
        default:
            Console.WriteLine("""
                trial [N ...] [--marbles 120] [--runs 10] [--seed 1] [--stack] [--checkpoints] [--jobs 4]
                lively [N ...] [--marbles 120] [--runs 10] [--seed 1] [--jobs 4]
                rain [N ...] [--marbles 120] [--runs 10] [--seed 1] [--jobs 4]
                player [N ...] [--runs 10] [--seed 1] [--sensible] [--jobs 4]
                levels [N ...] [--marbles 120] [--runs 10] [--seed 1] [--checkpoints]
                zombies [cN ...] [--marbles 10] [--zombies 1] [--runs 10] [--seed 1] [--jobs 4]
                zombies [cN ...] --races 8 [--marbles 10] [--zombies 1] [--more] [--runs 10] [--seed 1]
                gate [few | many | teams] [--marbles 15] [--teams 1] [--left 15] [--runs 10] [--seed 1]
                games [elimination ...] [--runs 10] [--seed 1]
                own [--runs 10] [--seed 1]
                football | beat | cups [--marbles 11] [--runs 10] [--seed 1] [--nudge] [--classic]
                shot FILE [N ...] [--at SECONDS] [--marbles 120]
                film FILE N [--at SECONDS] [--every 0.3] [--marbles 120]
                sheet FILE [N ...]
                pictures FOLDER [N ...]
                """);
            return 2;
    }
}
catch (TrackFault fault)
{
    Console.Error.WriteLine(fault.Message);
    return 1;
}
finally
{
    Game.End();
    Directory.Delete(data, true);
}
