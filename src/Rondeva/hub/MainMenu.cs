using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Hub;

/// <summary>What fills the screen of the hub.</summary>
public enum Page
{
    Home,
    Information,
    Welcome,
    Ready,
    Skins,
    Mode,
    Properties,
    Marbles,
    Tracks,
    Segments,
    Theme,
    ColorPicker,

    /// <summary>Whatever the open annex shows.</summary>
    Annex,
}

/// <summary>The hub: the first screen, and the one that every race returns to.</summary>
public sealed partial class MainMenu : Component
{
    /// <summary>Where the wardrobe leads back to.</summary>
    Page dressedFrom;

    /// <summary>In the order of their buttons.</summary>
    public static readonly List<Annex> Annexes = [];

    Annex? enteredFrom;

    /// <summary>The one whose pages are open, or which has lent its mode to the pages here.</summary>
    public Annex? Annex
    {
        get;
        private set
        {
            var before = field;
            field = value;
            if (before is not null && before != value)
                Left?.Invoke(before);
        }
    }

    /// <summary>Told of an annex that the player has left, from whatever page.</summary>
    public event Action<Annex>? Left;

    /// <summary>Told in every frame. Annexes stand still while another page hides theirs.</summary>
    public event Action? Framed;

    /// <summary>The one page that is seen. The pages look here, so none is ever left open behind another.</summary>
    public Page Page { get; set; }

    /// <summary>The mode that the pages work on.</summary>
    public Mode Mode { get; private set; } = Mode.Elimination;

    /// <summary>The marble that stands for the player. In the World Cup, where a nation plays, it is the one of the first mode.</summary>
    public Slot Own => Mode.Own ?? Mode.Elimination.Own!;

    /// <summary>All marbles of the player look like the nation that was chosen.</summary>
    public bool IsNation => Mode.Entrants == Entrants.Nations;

    internal MainSkins Skins => Node.Get<MainSkins>()!;

    internal SegmentPicker Segments { get; }

    internal MarblesScreen LineUp { get; }

    internal ThemePicker Themes { get; }

    public Removal Removal { get; } = new();

    public MainMenu() => (Segments, LineUp, Themes) = (new(this), new(this), new(this));

    public override void Started()
    {
        HomeClick();
        FirstRun.Keep();
        ShowTutorialCheck();
    }

    public override void Frame() => Framed?.Invoke();

    /// <summary>The carousel has turned.</summary>
    public void Choose(Mode mode)
    {
        Mode = mode;
        Settings.Set("modeIndex", mode.Index);
        PrepareRace();
    }

    void PrepareRace() => TrackLibrary.Prepare(Mode.Levels.FirstOrDefault([]));

    public void HomeClick()
    {
        Annex = null;
        Mode = Mode.Of(Settings.GetInt("modeIndex")) ?? Mode.Elimination;
        Page = Page.Home;
    }

    /// <summary>Opens the carousel, and leads back to it from the pages behind it; or to the annex whose mode they work on.</summary>
    public void PlayClick()
    {
        Opponents.Dress();
        PrepareRace();
        Page = Annex is null ? Page.Mode : Page.Annex;
    }

    public void Enter(Annex annex) => (enteredFrom, Annex, Page) = (Annex, annex, Page.Annex);

    /// <summary>Something else takes the player to another page. What is still asked, held or begun on this one ends with it.</summary>
    public void Interrupt(Page page)
    {
        Themes.Leave();
        Removal.Keep();
        Scene.LetGo();
        Page = page;
    }

    /// <summary>Back to the annex that led to this one, or to the first screen.</summary>
    public void LeaveClick()
    {
        if (enteredFrom is not { } annex)
            HomeClick();
        else
            (enteredFrom, Annex, Page) = (null, annex, Page.Annex);
    }

    /// <summary>An annex lets the pages for rules, marbles, tracks and themes work on a mode of its own.</summary>
    public void Lend(Mode mode) => Mode = mode;

    public void Information() => Page = Page.Information;

    public void PropertiesClick()
    {
        Mode.Keep();
        Page = Page.Properties;
    }

    public void MarblesClick()
    {
        LineUp.Current = 1;
        Page = Page.Marbles;
    }

    public void TracksClick() => Page = Page.Tracks;

    public void ThemeClick() => Page = Page.Theme;

    /// <summary>Takes a marble of a line-up to the wardrobe.</summary>
    public void MarbleID(Slot slot) => Dress(slot);

    /// <summary>Takes the player's marble there, and with it all team mates who look the same.</summary>
    public void DressClick() => Dress([Own, .. Mode.LineUp!.Slots.Where(mate => mate.IsOwn && mate != Own && mate.Looked == Own.Looked)]);

    void Dress(params Slot[] slots)
    {
        (dressedFrom, Page) = (Page, Page.Skins);
        Skins.Open(slots);
    }

    public void BackMarble() => Page = dressedFrom;

    public void RandomClick() => Opponents.ShuffleSkins(Mode.LineUp!);

    public void RandomEyesClick() => Opponents.ShuffleEyes(Mode.LineUp!);

    public void SpectatorClick() => Mode.Spectator.Flip();

    public void RaceClick() => Scenes.Load(Mode.Scene);
}
