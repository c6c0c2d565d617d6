using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Rondeva.Engine;

/// <summary>How a write went. Where another game has written too, also what is stored now.</summary>
readonly record struct Saved(bool IsDone, Dictionary<string, object>? Joined = null);

/// <summary>
/// The settings on disk: a line for each, and a checksum as the last line. A new file takes the place of the old one
/// in one go and the old one stays as the backup, so a whole file is there at every moment.
/// </summary>
sealed class SettingsFile(string folder)
{
    readonly string current = Path.Combine(folder, "settings.txt");
    readonly string backup = Path.Combine(folder, "settings.backup.txt");
    readonly string next = Path.Combine(folder, "settings.next.txt");
    readonly string turn = Path.Combine(folder, "settings.lock");
    bool failed;

    /// <summary>Hundreds of times what a game stores.</summary>
    const int LargestFile = 16 << 20;

    /// <summary>What this game read or wrote last, and the line that the file ended with.</summary>
    readonly List<KeyValuePair<string, object>> known = [];
    string knownSum = "";

    /// <summary>None when something is there but can't be read: writing could destroy it.</summary>
    public Dictionary<string, object>? Read()
    {
        using var mine = TakeTurn(insists: false);
        try
        {
            return Patience.Try(() =>
            {
                var (wasThere, whole) = (File.Exists(current), ReadWhole(current));
                var values = whole ?? ReadWhole(backup) ?? [];
                if (wasThere && whole is null)
                    Notice.Show(values.Count > 0 ? "What you had saved was damaged. An older copy is used, so your last steps may be missing."
                        : $"What you had saved is damaged, and the game starts over. The damaged file is still there, in {folder}.");
                knownSum = LastLine();
                known.AddRange(values);
                return values;
            });
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Notice.Show($"What you had saved can't be read, and nothing will be saved now. {error.Message}");
            return null;
        }
    }

    /// <summary>Writes what was changed here over what is stored. What failed should be tried again.</summary>
    public Saved Write(IEnumerable<KeyValuePair<string, object>> values)
    {
        Dictionary<string, object>? joined = null;
        try
        {
            using var mine = TakeTurn(insists: true);
            if (Patience.Try(LastLine) != knownSum && ReadWhole(current) is { } stored)
                values = joined = Join(values, known, stored);
            string sum;
            using (var stream = File.Create(next))
            {
                sum = Encode(values, stream);
                stream.Flush(flushToDisk: true);
            }
            Patience.Try(() =>
            {
                if (File.Exists(current))
                    File.Replace(next, current, backup);
                else
                    File.Move(next, current);
            });
            known.Clear();
            known.AddRange(values);
            (knownSum, failed) = (sum, false);
            Settle();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (!failed)
            {
                Log.Write(error.Message);
                Notice.Show("What you do can't be saved. Is the disk full, or the game's folder locked?");
            }
            (joined, failed) = (null, true);
        }
        return new(!failed, joined);
    }

    /// <summary>The new name reaches the disk seconds later, and a power cut would bring the old file back. Whatever fails here, the new one is there.</summary>
    void Settle()
    {
        try
        {
            Patience.Try(() =>
            {
                using var named = File.OpenWrite(current);
                named.Flush(flushToDisk: true);
            });
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Write(error.Message);
        }
    }

    /// <summary>What somebody has made of earlier values, over what is stored now.</summary>
    public static Dictionary<string, object> Join(IEnumerable<KeyValuePair<string, object>> mine, IEnumerable<KeyValuePair<string, object>> earlier,
        Dictionary<string, object> stored)
    {
        Dictionary<string, object> now = new(mine), before = new(earlier), joined = new(stored);
        foreach (var key in now.Keys.Union(before.Keys))
        {
            var (value, old) = (now.GetValueOrDefault(key), before.GetValueOrDefault(key));
            if (Equals(value, old))
                continue;
            if (value is null)
                joined.Remove(key);
            else if (Settings.Balances.Contains(key) && (value, old, stored.GetValueOrDefault(key)) is (float balance, float start, float other)
                && other != start)
                joined[key] = other + balance - start;
            else
                joined[key] = value;
        }
        return joined;
    }

    /// <summary>It tells whether somebody else has written, without reading the rest.</summary>
    string LastLine()
    {
        if (!File.Exists(current))
            return "";
        using var stream = File.OpenRead(current);
        var line = new byte[SumLine(new byte[SHA256.HashSizeInBytes]).Length];
        stream.Position = Math.Max(0, stream.Length - line.Length);
        return Encoding.UTF8.GetString(line.AsSpan(0, stream.ReadAtLeast(line, line.Length, false)));
    }

    /// <summary>
    /// Two games on one folder read and write one after the other. The system lets go of the lock when a game dies.
    /// Where there can be no lock, nobody else writes either, and the game goes on without.
    /// </summary>
    FileStream? TakeTurn(bool insists)
    {
        for (var tries = 0; ; tries++)
        {
            try
            {
                Directory.CreateDirectory(folder);
                // Only read, so that a game that may not write here still finds what is stored.
                return new FileStream(turn, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
            }
            catch (IOException) when (tries < 250 && File.Exists(turn))
            {
                Thread.Sleep(20);
            }
            catch (Exception error) when (error is UnauthorizedAccessException || error is IOException && !insists)
            {
                return null;
            }
        }
    }

    /// <summary>None when there is no file, or a damaged one. That is put aside.</summary>
    static Dictionary<string, object>? ReadWhole(string path)
    {
        if (!File.Exists(path))
            return null;
        if (new FileInfo(path).Length <= LargestFile && Decode(File.ReadAllBytes(path)) is { } values)
            return values;

        var aside = Path.ChangeExtension(path, $"damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}.txt");
        Log.Write($"Settings were damaged: {path} is kept as {Path.GetFileName(aside)}");
        File.Move(path, aside, overwrite: true);
        return null;
    }

    /// <summary>Gives the last line. One by one: a text of the whole file would be a large object, and those stop the game when they are collected.</summary>
    static string Encode(IEnumerable<KeyValuePair<string, object>> values, Stream stream)
    {
        using var sum = SHA256.Create();
        // Half a letter is stored as a question mark. The usual encoding would refuse the whole file for it.
        using (var lines = new StreamWriter(new CryptoStream(stream, sum, CryptoStreamMode.Write, leaveOpen: true), new UTF8Encoding(false)))
        {
            foreach (var (key, value) in values)
            {
                var (kind, written) = value switch
                {
                    int number => ("int", number.ToString(CultureInfo.InvariantCulture)),
                    float number => ("float", number.ToString(CultureInfo.InvariantCulture)),
                    _ => ("text", Escape((string)value)),
                };
                lines.Write($"{kind}\t{Escape(key)}\t{written}\n");
            }
        }
        var last = SumLine(sum.Hash!);
        stream.Write(Encoding.UTF8.GetBytes(last));
        return last;
    }

    static Dictionary<string, object>? Decode(byte[] bytes)
    {
        var end = bytes.AsSpan().LastIndexOf("sum "u8);
        if (end < 0 || Encoding.UTF8.GetString(bytes.AsSpan(end)) != SumLine(SHA256.HashData(bytes.AsSpan(0, end))))
            return null;

        var values = new Dictionary<string, object>();
        foreach (var line in Encoding.UTF8.GetString(bytes.AsSpan(0, end)).Split('\n', StringSplitOptions.RemoveEmptyEntries))
            if (line.Split('\t') is [var kind, var key, var written] && Value(kind, written) is { } value)
                values[Unescape(key)] = value;
        return values;
    }

    /// <summary>None for a number too large to be one.</summary>
    static object? Value(string kind, string written) => kind switch
    {
        "int" => int.TryParse(written, CultureInfo.InvariantCulture, out var number) ? number : null,
        "float" => float.TryParse(written, CultureInfo.InvariantCulture, out var number) ? number : null,
        _ => Unescape(written),
    };

    static string SumLine(byte[] hash) => $"sum {Convert.ToHexString(hash)}\n";

    static string Escape(string text) => text.Replace("\\", "\\\\").Replace("\n", "\\n").Replace("\t", "\\t");

    static string Unescape(string text)
    {
        if (!text.Contains('\\'))
            return text;
        var plain = new StringBuilder();
        for (var i = 0; i < text.Length; i++)
            plain.Append(text[i] != '\\' ? text[i] : text[++i] switch { 'n' => '\n', 't' => '\t', var same => same });
        return plain.ToString();
    }
}
