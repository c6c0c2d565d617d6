using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>What fills the screen of the hub.</summary>
public enum Page
{
    Home,
    Information,
    Welcome,
    Ready,
    Skins,
    Modes,
    Properties,
    Marbles,
    Tracks,
    Segments,
    Theme,
    ColorPicker,
}

/// <summary>The hub: the first screen, and the one that every race returns to.</summary>
public sealed partial class MainMenu : Component
{
    /// <summary>Where the wardrobe leads back to.</summary>
    Page dressedFrom;

    /// <summary>The one page that is seen. The pages look here, so none is ever left open behind another.</summary>
    public Page Page { get; set; }

    /// <summary>The mode that the pages work on.</summary>
    public static Mode Mode => Mode.Of(modeIndex) ?? Mode.Elimination;

    /// <summary>The marble that stands for the player. In the World Cup, where a nation plays, it is the one of the first mode.</summary>
    public static Slot Own => Mode.Shown ?? Mode.Elimination.Shown!;

    /// <summary>Whether the mode's race has been built yet.</summary>
    public static bool CanRace => Scenes.IsKnown(Mode.Scene);

    internal MainSkins Skins => Node.Get<MainSkins>()!;

    internal SegmentPicker Segments { get; }

    internal MarblesScreen Marbles { get; }

    internal ThemePicker Themes { get; }

    public MainMenu() => (Segments, Marbles, Themes) = (new(this), new(this), new(this));

    public override void Started()
    {
        isMultiplayer = false;
        modeIndex = Settings.GetInt("modeIndex");
        GetInfo();
        GetPlayInfo();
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
        CheckMarbles();
        Page = Page.Modes;
    }

    public void Information() => Page = Page.Information;

    public void PropertiesClick()
    {
        Mode.Rule.Fit();
        countdownTime.Fit();
        if (Mode == Mode.WorldCup)
            Mode.Marbles.Fit();
        Page = Page.Properties;
    }

    public void MarblesClick()
    {
        Marbles.Turn(1);
        Page = Page.Marbles;
    }

    public void TracksClick() => Page = Page.Tracks;

    public void ThemeClick() => Page = Page.Theme;

    /// <summary>Opens the skin screen for a place in the line-up.</summary>
    public void PickMarble()
    {
        MainSkins.firstskin = 0;
        (dressedFrom, Page) = (Page, Page.Skins);
    }

    public void BackMarble() => Page = dressedFrom;

    public void SpectatorClick() => Mode.Spectator.FlipFlag();

    public void RaceClick()
    {
        spectator = false;
        Scenes.Load(Mode.Scene);
    }
}
