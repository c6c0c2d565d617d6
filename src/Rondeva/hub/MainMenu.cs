using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>What fills the screen of the hub.</summary>
public enum Page
{
    Home,
    Information,
    FirstTime,
    Skins,
    Modes,
    Properties,
    Marbles,
    Tracks,
    Segments,
    Theme,
}

/// <summary>The hub: the first screen, and the one that every race returns to.</summary>
public sealed partial class MainMenu : Component
{
    /// <summary>The one page that is seen. The pages look here, so none is ever left open behind another.</summary>
    public Page Page { get; set; }

    /// <summary>The mode that the pages work on.</summary>
    public static Mode Mode => Mode.Of(modeIndex) ?? Mode.Elimination;

    /// <summary>Whether the mode's race has been built yet.</summary>
    public static bool CanRace => Scenes.IsKnown(Mode.Scene);

    public override void Started()
    {
        isMultiplayer = false;
        modeIndex = Settings.GetInt("modeIndex");
    }

    public void HomeClick()
    {
        Page = Page.Home;
        isMultiplayer = false;
    }

    /// <summary>Opens the carousel, and leads back to it from the pages behind it.</summary>
    public void PlayClick()
    {
        modeIndex = Settings.GetInt("modeIndex");
        Page = Page.Modes;
    }

    public void Information() => Page = Page.Information;

    public void PropertiesClick() => Page = Page.Properties;

    public void MarblesClick() => Page = Page.Marbles;

    public void TracksClick() => Page = Page.Tracks;

    public void ThemeClick() => Page = Page.Theme;

    /// <summary>Opens the skin screen for a slot of the line-up.</summary>
    public void PickMarble() => Page = Page.Skins;

    public void BackMarble() => Page = Page.Marbles;

    public void SpectatorClick() => Mode.Spectator.Value = Mode.Spectator == 1 ? 0 : 1;

    public void RaceClick()
    {
        spectator = false;
        Scenes.Load(Mode.Scene);
    }
}
