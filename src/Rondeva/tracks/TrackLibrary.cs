using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>The built-in tracks: one text file each, assets/tracks/01.txt and on, and the classic levels in the folder beside them.</summary>
public static class TrackLibrary
{
    /// <summary>The numbers from here on are the classic levels.</summary>
    public const int FirstClassic = 2001;

    static readonly Dictionary<string, TrackReader?> read = [];
    static List<Statement>? shared;
    static int[]? all;

    public static readonly string OwnFolder = Path.Combine(AppContext.BaseDirectory, "assets", "tracks");

    /// <summary>How many there are: every file counts.</summary>
    public static readonly int Classics = Directory.GetFiles(Path.Combine(OwnFolder, "classic"), "*.txt").Length;

    public static string Folder
    {
        get;
        set
        {
            lock (read)
            {
                field = value;
                (shared, all) = (null, null);
                read.Clear();
            }
        }
    } = OwnFolder;

    /// <summary>The numbers of the built-in tracks: every file counts.</summary>
    public static IReadOnlyList<int> All => all ??=
        [.. Directory.EnumerateFiles(Folder, "*.txt").Select(file => int.TryParse(Path.GetFileNameWithoutExtension(file), out var number) ? number : 0)
            .Where(number => number > 0).Order()];

    /// <summary>A segment whose node holds the whole track in its own space; none when there is no such track or its file is broken.</summary>
    public static Template? Load(int number, Random? luck = null) => Load(FileOf(number), luck);

    /// <summary>Anything else that is written in the track language, by its file in the folder of the tracks.</summary>
    public static Template? Load(string file, Random? luck = null) =>
        Known(file) is { } track ? new("track" + Path.GetFileNameWithoutExtension(file), () => TrackNodes.Build(track.Groups, luck ?? Chance.Apart())) : null;

    public static string NameOf(int number) => Known(FileOf(number))?.Name ?? "";

    /// <summary>Reads tracks beside the game, so that no race waits for them.</summary>
    public static void Prepare(IEnumerable<int> tracks)
    {
        int[] asked = [.. tracks];
        Task.Run(() =>
        {
            foreach (var track in asked)
                foreach (var piece in Known(FileOf(track))?.Groups.SelectMany(group => group.Pieces) ?? [])
                    foreach (var shape in piece.Solid.Concat(piece.Seen))
                        shape.Prepare();
        });
    }

    static TrackReader? Known(string file)
    {
        lock (read)
        {
            if (read.TryGetValue(file, out var track))
                return track;
            try
            {
                track = Read(file);
            }
            catch (Exception fault) when (fault is TrackFault or IOException or UnauthorizedAccessException)
            {
                Log.Write(fault.Message);
            }
            return read[file] = track;
        }
    }

    public static bool IsClassic(int number) => number >= FirstClassic && number < FirstClassic + Classics;

    public static string FileOf(int number) =>
        IsClassic(number) ? Path.Combine(Folder, "classic", $"{number - FirstClassic + 1:00}.txt") : Path.Combine(Folder, $"{number:00}.txt");

    /// <summary>Throws a <see cref="TrackFault"/> for a broken file, where <see cref="Load"/> only logs it.</summary>
    public static void Check(int number) => Read(FileOf(number));

    static TrackReader? Read(string file)
    {
        var path = Path.Combine(Folder, file);
        return File.Exists(path) ? TrackReader.Read(shared ??= Lines(Path.Combine(Folder, "pieces.txt")), Lines(path)) : null;
    }

    static List<Statement> Lines(string path) => Statement.Read(Path.GetFileName(path), File.ReadAllText(path));
}
