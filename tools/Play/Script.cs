using System.Globalization;
using System.Numerics;
using Rondeva.Engine;

namespace Play;

/// <summary>Plays a file, one command a line, and stops at the first line that can't be done or isn't so.</summary>
sealed class Script(Options options, DataFolder data)
{
    int? seed = options.Seed;
    int number;
    bool isRunning;

    /// <summary>The arguments for the process that plays the rest, after a restart.</summary>
    public IEnumerable<string>? Continuation { get; private set; }

    public bool Play()
    {
        var file = options.Files[0];
        try
        {
            var lines = File.ReadAllLines(file);
            if (options.IsStarted)
                Start("");
            for (number = options.Played + 1; number <= lines.Length && Continuation is null; number++)
                if (lines[number - 1].Trim() is { Length: > 0 } line && line[0] != '#')
                    Do(new Words(line));
            if (Continuation is null)
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{file}: all as it should be, {Hand.Time:0.00} s after the last start"));
            return true;
        }
        catch (Failure failure)
        {
            Console.Error.WriteLine($"{file}:{number}: {failure.Message}");
        }
        catch (Exception fault)
        {
            Console.Error.WriteLine($"{file}:{number}: {fault}");
        }
        return false;
    }

    void Do(Words words)
    {
        var command = words.Next("COMMAND");
        if (!isRunning && command is not ("data" or "pictures" or "seed" or "intime" or "set" or "remove" or "start" or "expect"))
            throw new Failure($"\"{command}\" needs a running game: \"start\" comes first");
        switch (command)
        {
            case "data":
                Data(words.Rest("fresh or DIR"));
                break;
            case "pictures":
                UserFolders.Pictures = Path.Combine(Path.GetDirectoryName(Path.GetFullPath(options.Files[0]))!, words.Rest("DIR"));
                break;
            case "seed":
                Chance.Seed((seed = (int)words.Number("N")).Value);
                break;
            case "set":
                Set(words.Next("KEY"), words.IsQuoted, words.Rest());
                break;
            case "remove":
                Settings.Remove(words.Rest("KEY"));
                break;
            case "start":
                Start(words.Rest());
                break;
            case "restart":
                GoOn(UserFolders.Data, true);
                break;
            case "press":
                Hand.Press(Screen.Control(words.Rest("NAME")));
                break;
            case "drag":
                Hand.Drag(Point(words), Point(words), words.Number("SECONDS"));
                break;
            case "swipe":
                Hand.Swipe(words.Next("DIRECTION"));
                break;
            case "type":
                Hand.Type(Screen.Control(words.Next("NAME")), words.Rest());
                break;
            case "slide":
                Hand.Slide(Screen.Control(words.Next("NAME")), words.Number("VALUE"));
                break;
            case "intime":
                Hand.IsInTime = true;
                break;
            case "wait":
                Hand.Wait(words.Number("SECONDS"));
                break;
            case "until":
                Until(words.Within(), words.Pressing(), Condition(words));
                break;
            case "expect":
                if (Condition(words)() is { } reason)
                    throw new Failure(reason);
                break;
            case "shot":
                Shoot(words.Rest("FILE"));
                break;
            case "list":
                foreach (var control in Screen.Pressable)
                    Console.WriteLine(string.Create(CultureInfo.InvariantCulture,
                        $"{Screen.NameOf(control),-32} {control.Position.X,5:0} {control.Position.Y,5:0}  {Screen.TextOf(control)}").TrimEnd());
                break;
            default:
                throw new Failure($"there is no command \"{command}\"");
        }
        if (words.AnyLeft)
            throw new Failure($"nobody asked for \"{words.Rest()}\"");
    }

    static Vector2 Point(Words words) => new(words.Number("X"), words.Number("Y"));

    void Data(string folder)
    {
        var given = folder == "fresh" ? null : folder;
        if (isRunning)
            GoOn(given, false);
        else
            data.Use(given);
    }

    /// <summary>Leaves the rest of the script to a new process, as class-level state lasts as long as one.</summary>
    void GoOn(string? folder, bool start) => Continuation =
    [
        .. options.Shared, "--played", $"{number}",
        .. start ? ["--started"] : Array.Empty<string>(),
        .. folder is null ? Array.Empty<string>() : ["--data", folder],
        .. seed is null ? Array.Empty<string>() : ["--seed", $"{seed}"],
        options.Files[0],
    ];

    void Start(string scene)
    {
        if (scene != "" && !Scenes.IsKnown(scene))
            throw new Failure($"there is no scene \"{scene}\"");
        if (!isRunning)
            Game.Begin(UserFolders.Data, scene == "" ? null : scene);
        else if (scene == "")
            Scenes.LoadFirst();
        else
            Scenes.Load(scene);
        isRunning = true;
        Hand.Frame();
        Hand.Frame();
    }

    /// <summary>A number is stored as one, unless the setting holds a text already or the value stands in quotes.</summary>
    static void Set(string key, bool isText, string value)
    {
        isText |= Settings.Find(key) is string;
        if (!isText && int.TryParse(value, CultureInfo.InvariantCulture, out var whole))
            Settings.Set(key, whole);
        else if (!isText && float.TryParse(value, CultureInfo.InvariantCulture, out var number))
            Settings.Set(key, number);
        else
            Settings.Set(key, value);
    }

    /// <summary>Meanwhile those buttons are pressed whenever they are there: whoever has lost tries again.</summary>
    static void Until(float seconds, string[] buttons, Func<string?> condition)
    {
        var end = Hand.Time + seconds;
        while (condition() is { } reason)
        {
            if (Hand.Time >= end)
                throw new Failure(string.Create(CultureInfo.InvariantCulture, $"after {seconds} s {reason}"));
            if (Array.Find(buttons, Screen.CanPress) is { } button)
                Hand.Press(Screen.Control(button));
            else
                Hand.Frame(isPassedOver: true);
        }
    }

    /// <summary>Something that gives the reason why it isn't so, or none.</summary>
    static Func<string?> Condition(Words words)
    {
        var kind = words.Next("what to look for");
        switch (kind)
        {
            case "shown":
                var shown = words.Rest("NAME");
                return () => Screen.WhyNotShown(shown);
            case "hidden":
                var hidden = words.Rest("NAME");
                return () => Screen.WhyNotShown(hidden) is null ? $"{hidden} is shown" : null;
            case "text":
                var (name, part) = (words.Next("NAME"), words.Rest("CONTAINS"));
                return () => Screen.WhyNotText(name, part);
            case "scene":
                var scene = words.Rest("NAME");
                return () => Scenes.Name == scene ? null : $"the scene is {Scenes.Name}";
            case "setting":
                var (key, value) = (words.Next("KEY"), words.Rest());
                return () => IsStored(key, value) ? null : $"{key} is \"{Stored(key)}\"";
            case "count":
                var (tag, count) = (words.Next("TAG"), (int)words.Number("N"));
                return () => Scenes.Current.Tagged(tag).Count is var there && there == count ? null : $"there are {there} with the tag {tag}";
            default:
                throw new Failure($"nothing can be expected of \"{kind}\"");
        }
    }

    /// <summary>Missing settings read as 0 or as no text. A sum of fractions needn't be right to its last digit.</summary>
    static bool IsStored(string key, string value) => Stored(key) == value
        || Settings.Find(key) is not string && float.TryParse(value, CultureInfo.InvariantCulture, out var number)
            && Math.Abs(Settings.GetFloat(key) - number) <= (Settings.Find(key) is float ? 0.0001f : 0);

    static string Stored(string key) => Convert.ToString(Settings.Find(key), CultureInfo.InvariantCulture) ?? "";

    static void Shoot(string file)
    {
        if (!Window.IsOpen)
        {
            Console.WriteLine($"There is no window, so there is no picture {file}.");
            return;
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
        Window.Shoot(file);
        if (!File.Exists(file))
            throw new Failure($"{file} could not be written");
    }
}
