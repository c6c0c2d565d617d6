using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using Rondeva.Engine;

namespace Play;

/// <summary>Presses at random whatever can be pressed, and notices what no player should ever see.</summary>
sealed partial class Monkey(float seconds, int seed)
{
    const float LongestWayBack = 180;

    readonly Random random = new(seed);
    readonly List<string> done = [];
    readonly HashSet<string> seen = [];

    public bool Play()
    {
        Chance.Seed(seed);
        try
        {
            Game.Begin(UserFolders.Data);
            Hand.Wait(0.5);
            var first = Scenes.Name;
            while (Hand.Time < seconds)
                Act();
            GoBack(first);
            Console.WriteLine($"{done.Count} deeds in {string.Join(", ", seen)} with seed {seed}, and nothing broke.");
            return true;
        }
        catch (Exception fault)
        {
            var last = string.Join("\n  ", done.TakeLast(12));
            Console.Error.WriteLine($"seed {seed}, after {Hand.Time:0} s in {Scenes.Name}: {(fault is Failure ? fault.Message : fault)}\nThe last deeds:\n  {last}");
            return false;
        }
    }

    void Act()
    {
        var chance = random.Next(100);
        var pressable = Screen.Pressable.ToList();
        if (chance < 75 && pressable.Count > 0)
            Use(pressable[random.Next(pressable.Count)]);
        else if (chance < 85)
            Do("drag", () => Hand.Drag(Anywhere(), Anywhere(), random.NextSingle()));
        else
        {
            var time = random.NextSingle() * (chance < 98 ? 1 : 15);
            Do(string.Create(CultureInfo.InvariantCulture, $"wait {time:0.0}"), () => Hand.Wait(time));
        }
    }

    void Use(Control control)
    {
        var name = Screen.NameOf(control);
        if (control is TextField field)
        {
            string[] texts = ["", "0", "7", "99999999999", "Žofia Øst", "-5", "a very long name for a marble"];
            var text = texts[random.Next(texts.Length)];
            Do($"type {name} {text}", () => Hand.Type(field, text));
        }
        else if (control is Slider slider)
        {
            var value = slider.Minimum + (slider.Maximum - slider.Minimum) * random.Next(5) / 4;
            Do(string.Create(CultureInfo.InvariantCulture, $"slide {name} {value}"), () => Hand.Slide(slider, value));
        }
        else
            Do($"press {name}", () => Hand.Press(control));
    }

    Vector2 Anywhere() => (new Vector2(random.NextSingle(), random.NextSingle()) - new Vector2(0.5f)) * Scenes.Current.CanvasSize;

    void Do(string deed, Action act)
    {
        done.Add(deed);
        act();
        seen.Add(Scenes.Name);
        if (Settings.GetFloat("gemsCount") < 0)
            throw new Failure($"the balance is {Settings.GetFloat("gemsCount")}");
        foreach (var node in Screen.All)
            if (node is Label { Visible: true } or Button { Visible: true } && Nonsense().Match(Screen.OwnText(node)) is { Success: true } found)
                throw new Failure($"{Screen.NameOf(node)} shows \"{found.Value}\"");
    }

    /// <summary>Presses whatever leads back, and anything else only where nothing does.</summary>
    void GoBack(string first)
    {
        for (var end = Hand.Time + LongestWayBack; Hand.Time < end; Hand.Wait(0.5))
        {
            var pressable = Screen.Pressable.ToList();
            var ways = pressable.FindAll(control => WayBack().IsMatch(control.Name));
            if (Scenes.Name == first && ways.Count == 0)
                return;
            if (ways.Count == 0)
                ways = pressable;
            if (ways.Count > 0)
                Use(ways[random.Next(ways.Count)]);
        }
        throw new Failure("there is no way back to the first screen");
    }

    // Keys are written like thisOne, this_one or {this}.
    [GeneratedRegex(@"NaN|Infinity|∞|\{\w*\}|\b[a-z]+[A-Z]\w*|\w+_\w+")]
    private static partial Regex Nonsense();

    [GeneratedRegex("Back(?!ground)|Close|Home(Button|Click)|Menu(Button|Click|AfterWin)|Exit|Leave")]
    private static partial Regex WayBack();
}
