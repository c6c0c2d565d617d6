using System.Globalization;
using System.Numerics;
using Rondeva.Engine;

namespace Play;

/// <summary>What a player finds on the screen.</summary>
static class Screen
{
    public static List<Node> All => [.. Below(Scenes.Current.Canvas), .. Below(Scenes.Current.World)];

    static List<Node> Below(Node node)
    {
        var found = new List<Node>();
        Gather(node);
        return found;

        void Gather(Node above)
        {
            foreach (var child in above.Children)
            {
                found.Add(child);
                Gather(child);
            }
        }
    }

    /// <summary>Every node that NAME, PARENT/NAME or NAME#3 means, in drawing order.</summary>
    static List<Node> Named(string name)
    {
        var found = All.Where(node => node.Name == name).ToList();
        if (found.Count > 0)
            return found;
        var mark = name.LastIndexOf('#');
        var number = mark > 0 && int.TryParse(name[(mark + 1)..], out var given) ? given : 0;
        var path = (number > 0 ? name[..mark] : name).Split('/');
        found = [.. All.Where(node => Fits(node, path))];
        return number == 0 ? found : [.. found.Skip(number - 1).Take(1)];
    }

    static bool Fits(Node node, string[] path)
    {
        if (node.Name != path[^1])
            return false;
        var above = node.Parent;
        foreach (var name in path[..^1].Reverse())
        {
            while (above is not null && above.Name != name)
                above = above.Parent;
            if (above is null)
                return false;
            above = above.Parent;
        }
        return true;
    }

    /// <summary>The one control that a player would take the name for.</summary>
    public static Control Control(string name)
    {
        var found = Named(name).OfType<Control>().ToList();
        if (found.Count == 0)
            throw new Failure($"there is no control \"{name}\" in {Scenes.Name}");
        if (found.Count > 1 && found.Where(control => control.Visible).ToList() is { Count: > 0 } visible)
            found = visible;
        if (found.Count > 1 && found.Where(control => Obstacle(control, control.Position) is null).ToList() is { Count: > 0 } free)
            found = free;
        if (found.Count == 1)
            return found[0];
        var first = found.Take(6).Select(control => $"{NameOf(control)} {Obstacle(control, control.Position) ?? "can be pressed"}");
        throw new Failure($"there are {found.Count} of {name}: {string.Join("; ", first)}");
    }

    public static bool CanPress(string name) => Named(name).OfType<Control>().Any(control => Obstacle(control, control.Position) is null);

    /// <summary>What keeps a player from pressing the control there.</summary>
    public static string? Obstacle(Control control, Vector2 point)
    {
        if (WhyHidden(control) is { } reason)
            return reason;
        if (!control.Enabled)
            return "is switched off";
        var reach = Scenes.Current.CanvasSize / 2 + new Vector2(Scenes.Current.Beside, 0);
        if (Math.Abs(point.X) > reach.X || Math.Abs(point.Y) > reach.Y)
            return string.Create(CultureInfo.InvariantCulture, $"lies outside the screen, at {point.X:0} {point.Y:0}");
        var top = Scenes.Current.Controls.At(point);
        return top == control || !control.TakesPointer && IsOn(control, top) ? null : top is null || !control.TakesPointer ? "is nothing that can be pressed" : $"is covered by {NameOf(top)}";
    }

    /// <summary>Whoever presses a picture or a text on a button presses the button.</summary>
    static bool IsOn(Node part, Control? pressed)
    {
        while (part.Parent is { } above)
            if ((part = above) == pressed)
                return pressed is not (Panel or Shade);
        return false;
    }

    public static string? WhyHidden(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
            if (!above.Shown || above is Control { Cover: < 0.05f })
                return above == node ? "is hidden" : $"is hidden with {NameOf(above)}";
        return null;
    }

    /// <summary>None when one of that name can be seen.</summary>
    public static string? WhyNotShown(string name)
    {
        var found = Named(name);
        return found.Count == 0 ? $"there is no \"{name}\" in {Scenes.Name}"
            : found.Exists(node => WhyHidden(node) is null) ? null : $"{name} {WhyHidden(found[0])}";
    }

    public static string? WhyNotText(string name, string part)
    {
        if (WhyNotShown(name) is { } reason)
            return reason;
        var texts = Named(name).Where(node => WhyHidden(node) is null).Select(TextOf).ToList();
        return texts.Exists(text => part == "" ? text == "" : text.Contains(part, StringComparison.Ordinal)) ? null : $"{name} says \"{string.Join("\", \"", texts)}\"";
    }

    /// <summary>All that can be read on a control, in one line.</summary>
    public static string TextOf(Node node) => string.Join(' ', Below(node).Prepend(node)
        .Where(part => part.Visible).Select(OwnText).Where(text => text != ""));

    public static string OwnText(Node node) => (node switch
    {
        Label label => label.Text,
        Button button => button.Text,
        TextField field => field.Text,
        Control { IsHovered: true } control => control.Tip,
        _ => "",
    }).Replace('\n', ' ');

    /// <summary>Everything that a press would reach now.</summary>
    public static IEnumerable<Control> Pressable => Below(Scenes.Current.Canvas).OfType<Control>()
        .Where(control => control is { TakesPointer: true, Visible: true } and not (Panel or Shade or Label or Image or Group) && Obstacle(control, control.Position) is null);

    /// <summary>The shortest name that a script can use for the control.</summary>
    public static string NameOf(Node node)
    {
        if (node.Name == "")
            return node.Parent is { } parent ? $"a {node.GetType().Name} without a name in {NameOf(parent)}" : "";
        if (Named(node.Name).Count == 1)
            return node.Name;
        var path = $"{node.Parent?.Name}/{node.Name}";
        if (node.Parent?.Name is { Length: > 0 } && Named(path).Count == 1)
            return path;
        return $"{node.Name}#{All.Where(other => other.Name == node.Name).ToList().IndexOf(node) + 1}";
    }
}
