using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>Makes the themes of the player's own. What is mixed is in use at once.</summary>
public sealed class ThemePicker(MainMenu menu)
{
    int custom = 1;

    /// <summary>What was in use before a new theme was begun. None once something is mixed.</summary>
    int? before;

    /// <summary>The background is being mixed, not the obstacles.</summary>
    public bool IsGround { get; private set; } = true;

    /// <summary>The colour being mixed.</summary>
    public Colour Mixed
    {
        get => Colour.Of(channel => Settings.GetFloat(Key(channel)));
        set
        {
            before = null;
            // At once: whoever leads a friend's room may be called into the race, or sent out, in the middle of it.
            Theme.SetMade(custom);
            foreach (var (channel, part) in Colour.Channels.Zip([value.R, value.G, value.B]))
                Settings.Set(Key(channel), part / 255f);
        }
    }

    string Key(string channel) => Theme.Key(custom, IsGround ? "BG" : "Obs", channel);

    /// <summary>Takes a theme, and opens it for mixing if it hasn't been made yet.</summary>
    public void Choose(int number)
    {
        if (Theme.IsMade(number) || Player.currenttheme == Theme.Customs.NumberOf(number))
            Player.currenttheme.Value = Theme.Customs.NumberOf(number);
        else
        {
            int current = Player.currenttheme;
            Reset(number);
            Open(number);
            before = current;
        }
    }

    public void Open(int number)
    {
        (custom, IsGround, before) = (number, true, null);
        Player.currenttheme.Value = Theme.Customs.NumberOf(number);
        menu.Page = Page.ColorPicker;
    }

    public void ChangeTarget() => IsGround = !IsGround;

    /// <summary>Whoever goes straight back has made nothing.</summary>
    public void Back()
    {
        Leave();
        menu.ThemeClick();
    }

    /// <summary>Something else takes the player away. Whoever has mixed nothing gets the theme from before.</summary>
    public void Leave()
    {
        // A theme that was lent is gone already.
        if (menu.Page != Page.ColorPicker || Player.currenttheme != Theme.Customs.NumberOf(custom))
            return;
        if (before is { } theme && !Theme.IsMade(custom))
            Player.currenttheme.Value = theme;
    }

    public void Exit()
    {
        Theme.SetMade(custom);
        menu.ThemeClick();
    }

    public static void Remove(int number)
    {
        Theme.SetMade(number, false);
        Player.currenttheme.Value = 1;
        Reset(number);
    }

    /// <summary>White obstacles before a black background.</summary>
    static void Reset(int number)
    {
        foreach (var channel in Colour.Channels)
        {
            Settings.Set(Theme.Key(number, "BG", channel), 0f);
            Settings.Set(Theme.Key(number, "Obs", channel), 1f);
        }
    }
}
