using System.Diagnostics;

namespace Rondeva.Engine;

/// <summary>What the game remembers from one day to the next. Held in memory; a writer in the background keeps the file up to date.</summary>
public static class Settings
{
    static readonly TimeSpan pause = TimeSpan.FromSeconds(0.5);

    // int, float or string, none of which can change: a flat copy is enough for the writer.
    static readonly Dictionary<string, object> values = [];
    static readonly List<KeyValuePair<string, object>> snapshot = [];
    static SettingsFile? file;
    static Task<Saved> writing = Task.FromResult(new Saved(true));
    static long lastWrite;
    static bool changed;

    /// <summary>Keys of fractions that games on the same folder add to and take from. Of all others, what was set last counts.</summary>
    public static HashSet<string> Balances { get; } = [];

    // They lie over the player's own for a while, and are never written.
    static readonly Dictionary<string, object> borrowed = [];
    static bool borrows;

    /// <summary>What is set here hides the player's own values until they are given back, and so does what is set later under the same keys.</summary>
    public static void Borrow(Action set)
    {
        GiveBack();
        borrows = true;
        try
        {
            set();
        }
        finally
        {
            borrows = false;
        }
    }

    public static void GiveBack() => borrowed.Clear();

    /// <summary>Reads the settings kept in a folder, which is made when missing. Those of the folder before are written first.</summary>
    public static void Open(string folder)
    {
        Close();
        var opened = new SettingsFile(folder);
        if (opened.Read() is not { } stored)
            return;
        file = opened;
        foreach (var (key, value) in stored)
            values[key] = value;
    }

    public static int GetInt(string key) => Find(key) switch
    {
        int number => number,
        float number => (int)number,
        _ => 0,
    };

    public static float GetFloat(string key) => Find(key) switch
    {
        int number => number,
        float number => number,
        _ => 0,
    };

    public static string GetText(string key) => Find(key) as string ?? "";

    public static void Set(string key, int value) => Put(key, value);
    public static void Set(string key, float value) => Put(key, value);
    public static void Set(string key, string value) => Put(key, value);

    /// <summary>The value as it was stored: int, float or string.</summary>
    internal static object? Find(string key) => borrowed.GetValueOrDefault(key) ?? values.GetValueOrDefault(key);

    public static bool Has(string key) => Find(key) is not null;

    public static void Remove(string key) => changed |= values.Remove(key);

    public static void RemoveAll()
    {
        changed |= values.Count > 0;
        values.Clear();
    }

    /// <summary>Once a frame: has the changes written when the last time was long enough ago.</summary>
    public static void Frame()
    {
        if (Stopwatch.GetElapsedTime(lastWrite) > pause)
            Flush();
    }

    /// <summary>Has the changes written now, without waiting for it. While a write still runs, the next frames see to it.</summary>
    public static void Flush()
    {
        if (file is null || !writing.IsCompleted)
            return;
        changed |= !writing.Result.IsDone;
        Learn();
        if (!changed)
            return;

        var target = file;
        snapshot.Clear();
        snapshot.AddRange(values);
        changed = false;
        lastWrite = Stopwatch.GetTimestamp();
        writing = Task.Run(() => target.Write(snapshot));
    }

    /// <summary>Another game on the same folder has bought, built or won something meanwhile: it is there in this one too.</summary>
    static void Learn()
    {
        if (writing.Result.Joined is not { } joined)
            return;
        var all = SettingsFile.Join(values, snapshot, joined);
        values.Clear();
        foreach (var (key, value) in all)
            values[key] = value;
        writing = Task.FromResult(new Saved(true));
    }

    /// <summary>Has the changes written and waits for it: for what must be stored before something else happens.</summary>
    public static void Save()
    {
        writing.Wait();
        Flush();
        writing.Wait();
    }

    /// <summary>Writes what is left, waits for it, and forgets everything.</summary>
    public static void Close()
    {
        Save();
        writing = Task.FromResult(new Saved(true));
        file = null;
        values.Clear();
        borrowed.Clear();
        changed = false;
        lastWrite = 0;
    }

    static void Put(string key, object value)
    {
        if (borrows || borrowed.ContainsKey(key))
        {
            borrowed[key] = value;
            return;
        }
        if (values.TryGetValue(key, out var old) && old.Equals(value))
            return;
        values[key] = value;
        changed = true;
    }
}
