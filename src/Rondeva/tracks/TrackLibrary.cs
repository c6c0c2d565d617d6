using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>The built-in tracks: one text file each, assets/tracks/01.txt and on, and the classic levels in the folder beside them.</summary>
public static class TrackLibrary
{
    public const int Count = 50;

    /// <summary>The numbers from here on are the classic levels.</summary>
    public const int FirstClassic = 2001;
    public const int Classics = 40;

    static readonly Dictionary<int, TrackReader?> read = [];
    static List<Statement>? shared;

    public static readonly string OwnFolder = Path.Combine(AppContext.BaseDirectory, "assets", "tracks");

    public static string Folder
    {
        get;
        set
        {
            field = value;
            shared = null;
            read.Clear();
        }
    } = OwnFolder;

    /// <summary>A segment whose node holds the whole track in its own space; none when there is no such track or its file is broken.</summary>
    public static Template? Load(int number)
    {
        if (!read.TryGetValue(number, out var track))
        {
            try
            {
                track = Read(number);
            }
            catch (Exception fault) when (fault is TrackFault or IOException or UnauthorizedAccessException)
            {
                Log.Write(fault.Message);
            }
            read[number] = track;
        }
        return track is null ? null : new Template("track" + number, () => TrackNodes.Build(track.Groups));
    }

    public static string NameOf(int number) => Load(number) is null ? "" : read[number]!.Name;

    public static bool IsClassic(int number) => number is >= FirstClassic and < FirstClassic + Classics;

    public static string FileOf(int number) => IsClassic(number) ? Path.Combine(Folder, "classic", $"{number - FirstClassic + 1:00}.txt") : Path.Combine(Folder, $"{number:00}.txt");

    /// <summary>Throws a <see cref="TrackFault"/> for a broken file, where <see cref="Load"/> only logs it.</summary>
    public static void Check(int number) => Read(number);

    static TrackReader? Read(int number)
    {
        var path = FileOf(number);
        return File.Exists(path) ? TrackReader.Read(shared ??= Lines(Path.Combine(Folder, "pieces.txt")), Lines(path)) : null;
    }

    static List<Statement> Lines(string path) => Statement.Read(Path.GetFileName(path), File.ReadAllText(path));
}
