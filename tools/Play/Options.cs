using System.Globalization;

namespace Play;

/// <summary>What the command line asks for.</summary>
sealed record Options
{
    public List<string> Files { get; } = [];
    public bool Fast { get; private set; }
    public bool Log { get; private set; }

    /// <summary>Nobody watches: long waits aren't drawn.</summary>
    public bool Shots { get; private set; }
    public int Height { get; private set; } = 1000;

    /// <summary>0 for an upright window.</summary>
    public int Width { get; private set; }
    public int? Seed { get; private set; }
    public float Monkey { get; private set; }

    /// <summary>The folder that a restarted game goes on with.</summary>
    public string? Data { get; private set; }

    /// <summary>The script's lines up to this one have been played.</summary>
    public int Played { get; private set; }

    /// <summary>The game runs already when the script goes on.</summary>
    public bool IsStarted { get; private set; }

    /// <summary>Those that every further process gets as well.</summary>
    public IEnumerable<string> Shared =>
        [.. Fast ? ["--fast"] : Array.Empty<string>(), .. Shots ? ["--shots"] : Array.Empty<string>(), .. Log ? ["--log"] : Array.Empty<string>(), "--height", $"{Height}", "--width", $"{Width}"];

    /// <summary>None for a command line that makes no sense.</summary>
    public static Options? Read(string[] arguments)
    {
        var options = new Options();
        var words = new Queue<string>(arguments);
        while (words.TryDequeue(out var word))
        {
            if (word == "--fast")
                options.Fast = true;
            else if (word == "--shots")
                options.Shots = true;
            else if (word == "--log")
                options.Log = true;
            else if (word == "--started")
                options.IsStarted = true;
            else if (word == "--data" && words.TryDequeue(out var folder))
                options.Data = folder;
            else if (word is "--height" or "--width" or "--seed" or "--monkey" or "--played")
            {
                if (!words.TryDequeue(out var given) || !float.TryParse(given, CultureInfo.InvariantCulture, out var number))
                    return null;
                if (word == "--height")
                    options.Height = (int)number;
                else if (word == "--width")
                    options.Width = (int)number;
                else if (word == "--seed")
                    options.Seed = (int)number;
                else if (word == "--monkey")
                    options.Monkey = number;
                else
                    options.Played = (int)number;
            }
            else if (word.StartsWith('-'))
                return null;
            else
                options.Files.Add(word);
        }
        // It plays either files or at random.
        return options.Files.Count > 0 != options.Monkey > 0 ? options : null;
    }
}
