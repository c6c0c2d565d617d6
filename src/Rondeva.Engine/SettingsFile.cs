using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Rondeva.Engine;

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

    /// <summary>None when something is there but can't be read: writing could destroy it.</summary>
    public Dictionary<string, object>? Read()
    {
        using var mine = TakeTurn(insists: false);
        Exception? fault = null;
        foreach (var path in new[] { current, backup })
            try
            {
                if (File.Exists(path) && ReadWhole(path) is { } values)
                    return values;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                fault ??= error;
            }
        if (fault is null)
            return [];
        Notice.Show($"What you had saved can't be read, and nothing will be saved now. {fault.Message}");
        return null;
    }

    /// <summary>False when it failed and should be tried again.</summary>
    public bool Write(IEnumerable<KeyValuePair<string, object>> values)
    {
        try
        {
            using var mine = TakeTurn(insists: true);
            using (var stream = File.Create(next))
            {
                Encode(values, stream);
                stream.Flush(flushToDisk: true);
            }
            if (File.Exists(current))
                File.Replace(next, current, backup);
            else
                File.Move(next, current);
            failed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            if (!failed)
                Notice.Show($"What you do can't be saved. {error.Message}");
            failed = true;
        }
        return !failed;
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

    /// <summary>None when the file is damaged. It is put aside then.</summary>
    static Dictionary<string, object>? ReadWhole(string path)
    {
        if (Decode(File.ReadAllBytes(path)) is { } values)
            return values;

        var aside = Path.ChangeExtension(path, $"damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}.txt");
        Log.Write($"Settings were damaged: {path} is kept as {Path.GetFileName(aside)}, the last good copy is used");
        File.Move(path, aside, overwrite: true);
        return null;
    }

    /// <summary>Line by line: a text of the whole file would be a large object, and those stop the game when they are collected.</summary>
    static void Encode(IEnumerable<KeyValuePair<string, object>> values, Stream stream)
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
        stream.Write(Encoding.UTF8.GetBytes(SumLine(sum.Hash!)));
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
