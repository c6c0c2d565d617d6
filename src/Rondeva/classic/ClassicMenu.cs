using Rondeva.Classic.Pages;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;

namespace Rondeva.Classic;

/// <summary>What fills the screen of the classic game's hub.</summary>
enum ClassicPage
{
    Editions,
    Modes,
    Levels,
    Options,
    Roster,
    Zombies,
    Tile,
    Tracks,
    Scores,
}

/// <summary>The classic game's own hub. Whoever comes back from a race finds the page where it was set up.</summary>
sealed class ClassicMenu(MainMenu menu) : Component
{
    // They outlast the scene, and the race that follows it.
    static ClassicPage left, beforeTracks;
    static Edition edition = Edition.All[0];
    static Kind kind = Kind.Elimination;

    public MainMenu Hub => menu;

    /// <summary>Emeralds are counted at the door, and where they can be spent.</summary>
    public static bool CountsEmeralds => Lesson.IsOver && left is ClassicPage.Editions or ClassicPage.Zombies;

    public ClassicPage Page
    {
        get => left;
        private set
        {
            left = value;
            if (value != ClassicPage.Options)
                return;
            Mode.Keep();
            Settle();
        }
    }

    public Edition Edition => edition;

    public ClassicMode Mode => edition[kind];

    /// <summary>The zombie being dressed, or the tile whose colour is mixed; from 1.</summary>
    public int Chosen { get; private set; } = 1;

    /// <summary>The colour that is being tried on that tile.</summary>
    public Colour Mixed { get; set; }

    public void Enter(Edition chosen) => (edition, Page) = (chosen, ClassicPage.Modes);

    public override void Created() => Settle();

    /// <summary>A hundred marbles are for one game, and gone when its page opens again.</summary>
    void Settle()
    {
        if (kind == Kind.Elimination && Mode.Marbles == 100)
            Mode.Marbles.Value = 64;
    }

    public void Open(ClassicMode mode)
    {
        kind = mode.Kind;
        Page = kind == Kind.Levels ? ClassicPage.Levels : ClassicPage.Options;
    }

    public void Go(ClassicPage page)
    {
        if (page == ClassicPage.Tracks)
            beforeTracks = Page;
        // Nobody could tell apart opponents that have never been dressed.
        if (page == ClassicPage.Roster)
            edition.Introduce(Mode.LineUp!);
        Page = page;
    }

    public void Choose(ClassicPage page, int chosen) => (Page, Chosen, Mixed) = (page, chosen, Tiles.Of(chosen));

    public void Back()
    {
        if (Page == ClassicPage.Editions)
            menu.HomeClick();
        else
            Page = Page switch
            {
                ClassicPage.Levels or ClassicPage.Options => ClassicPage.Modes,
                ClassicPage.Roster => ClassicPage.Options,
                ClassicPage.Zombies or ClassicPage.Tile => ClassicPage.Roster,
                ClassicPage.Tracks => beforeTracks,
                _ => ClassicPage.Editions,
            };
    }

    public void PlayLevel(int level)
    {
        Mode.Rule.Value = level;
        Scenes.Load(Mode.Scene);
    }

    /// <summary>Whoever has taken out all tracks is led to them first.</summary>
    public void Play(bool isWatched)
    {
        if (Mode.HasTracks && TrackPool.IsEmpty)
        {
            Go(ClassicPage.Tracks);
            return;
        }
        Mode.Spectator.IsOn = isWatched;
        Scenes.Load(Mode.Scene);
    }
}
