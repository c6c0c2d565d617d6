using System.Numerics;
using Rondeva.Classic;
using Rondeva.Classic.Pages;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Tests.Hub;

/// <summary>In a wide window, pages lie open like a book.</summary>
public sealed class OpenPages : IDisposable
{
    /// <summary>Of windows: upright, wide, with a taskbar, very wide, and about as wide as high.</summary>
    public static TheoryData<int, int> Shapes => new() { { 562, 1000 }, { 1920, 1080 }, { 1920, 980 }, { 3440, 1440 }, { 1400, 1000 }, { 1000, 1000 } };

    readonly TempFolder folder = new();

    public void Dispose()
    {
        Scenes.Window = default;
        folder.Dispose();
    }

    /// <summary>The hub of a player who knows the game.</summary>
    MainMenu Open(int width, int height)
    {
        Scenes.Window = new(width, height);
        Game.Begin(folder.Path, "MainMenu");
        foreach (var lesson in new[] { "finishedTutorial", "FirstTime" })
            Settings.Set(lesson, 1);
        Scenes.Load("MainMenu");
        Game.Frame(0.05f);
        return Scenes.Current.Find<MainMenu>()!;
    }

    [Theory]
    [MemberData(nameof(Shapes))]
    public void All_that_can_be_pressed_is_seen_and_pressed_where_it_is_seen(int width, int height)
    {
        var (menu, scene) = (Open(width, height), Scenes.Current);
        var opened = 0;

        foreach (var mode in Mode.All)
            foreach (var page in new[] { Page.Home, Page.Information, Page.Mode, Page.Properties, Page.Marbles, Page.Tracks, Page.Segments, Page.Theme, Page.ColorPicker, Page.Skins })
            {
                menu.Choose(mode);
                menu.Page = page;
                Game.Frame(0.05f);
                Game.Frame(0.05f);
                opened += ((Book)scene.Find("NewUI")!).IsOpen ? 1 : 0;
                LookAtControls($"{page} of {mode.Title}");
            }
        Assert.Equal(scene.HasTwoPages, opened > 30);
    }

    [Theory]
    [MemberData(nameof(Shapes))]
    public void So_it_is_in_the_classic_game(int width, int height)
    {
        Open(width, height).Enter(ClassicPages.Annex);
        var classic = Scenes.Current.Find<ClassicMenu>()!;

        foreach (var mode in Edition.All.SelectMany(edition => Enum.GetValues<Kind>().Select(kind => edition[kind])))
            foreach (var page in Enum.GetValues<ClassicPage>())
            {
                classic.Enter(mode.Edition);
                classic.Open(mode);
                if (page == ClassicPage.Roster && mode.LineUp is null)
                    continue;
                classic.Go(page);
                Game.Frame(0.05f);
                Game.Frame(0.05f);
                LookAtControls($"{page} of {mode.Title}");
            }
    }

    [Theory]
    [InlineData(562, 1000)]
    [InlineData(1920, 1080)]
    [InlineData(900, 330)]
    [InlineData(1000, 1000)]
    public void So_it_is_where_a_marble_is_tried(int width, int height)
    {
        Scenes.Window = new(width, height);
        Game.Begin(folder.Path, "TEST");
        Scenes.Load("TEST");
        for (var frame = 0; frame < 3; frame++)
            Game.Frame(0.05f);
        LookAtControls("TEST");
    }

    /// <summary>Each can be seen as a whole, and is pressed from corner to corner.</summary>
    static void LookAtControls(string page)
    {
        var scene = Scenes.Current;
        var room = scene.CanvasSize / 2 + new Vector2(scene.Beside, 0);
        foreach (var control in Controls(scene.Canvas))
        {
            var size = control.Size * control.WorldScale;
            var reach = Vector2.Abs(control.Position) + size / 2;
            Assert.True(reach.X <= room.X + 1 && reach.Y <= room.Y + 1, $"{control.Name} on {page} is at {control.Position}");
            foreach (var (x, y) in new[] { (0, 0), (-1, -1), (-1, 1), (1, -1), (1, 1) })
                Assert.True(IsOn(scene.Controls.At(control.Position + 0.4f * size * new Vector2(x, y)), control), $"{control.Name} on {page} is covered");
        }
    }

    static bool IsOn(Node? found, Control control) => found is not null && (found == control || IsOn(found.Parent, control));

    [Fact]
    public void The_first_level_stays_where_it_is_when_others_come_and_all_of_them_are_in_sight()
    {
        var menu = Open(1920, 1080);
        menu.TracksClick();
        Vector2? corner = null;

        for (var levels = 1; levels <= Playlist.Levels; levels++)
        {
            menu.Mode.Playlist!.Amount.Value = levels;
            Game.Frame(0.05f);
            Game.Frame(0.05f);
            Control[] cards = [.. Enumerable.Range(1, Playlist.Levels).Select(level => (Control)Scenes.Find($"Level{level}Icons")!).Where(card => card.Visible)];
            Assert.Equal(levels, cards.Length);
            var first = cards[0].Position + cards[0].Size * new Vector2(-0.5f, 0.5f);
            Assert.True(Vector2.Distance(corner ??= first, first) < 1, $"It moves from {corner} to {first} as there are {levels}");
        }
    }

    [Fact]
    public void A_window_that_is_made_upright_again_shows_each_page_as_before()
    {
        var menu = Open(562, 1000);

        foreach (var page in new[] { Page.Home, Page.Information, Page.Mode, Page.Properties, Page.Marbles, Page.Tracks, Page.Segments, Page.Theme, Page.Skins })
        {
            menu.Page = page;
            var before = Shown(562);
            foreach (var width in new[] { 1920, 1000 })
            {
                Assert.NotEqual(before, Shown(width));
                Assert.Equal(before, Shown(562));
            }
        }

        static (string, Vector2, Vector2)[] Shown(int width)
        {
            Scenes.Window = new(width, 1000);
            for (var i = 0; i < 3; i++)
                Game.Frame(0.05f);
            return [.. Controls(Scenes.Current.Canvas).Select(control => (control.Name, control.Position, control.Size))];
        }
    }

    /// <summary>The pointer stays where it is, but what comes under it may be larger than what was there.</summary>
    [Theory]
    [InlineData(562, 1000)]
    [InlineData(1920, 1080)]
    [InlineData(1366, 768)]
    public void Who_clicks_twice_before_the_first_shop_buys_nothing(int width, int height)
    {
        Scenes.Window = new(width, height);
        Game.Begin(folder.Path, "MainMenu");
        for (var part = -0.45f; part < 0.5f; part += 0.1f)
        {
            Settings.RemoveAll();
            Scenes.Load("MainMenu");
            Game.Frame(0.05f);
            Game.Frame(0.05f);
            var (scene, button) = (Scenes.Current, (Button)Scenes.Find("FirstTimeButton1")!);
            var pixel = (button.Position + part * button.Size) * scene.Pixels;
            foreach (var isHeld in new[] { true, false, false, true, false })
            {
                Pointer.Report(pixel / scene.Pixels, isHeld);
                Game.Frame(0.05f);
            }

            Assert.Equal(Page.Skins, scene.Find<MainMenu>()!.Page);
            Assert.Equal(15, Player.gemsCount);
        }
    }

    /// <summary>On both pages the button in the corner stands at the same place.</summary>
    [Fact]
    public void Who_clicks_twice_to_open_a_page_or_to_leave_it_does_so_once()
    {
        Open(562, 1000);
        Game.Frame(0.05f);
        var corner = Scenes.Find("Information")!.Position;
        foreach (var page in new[] { Page.Information, Page.Home })
        {
            foreach (var isHeld in new[] { true, false, false, true, false })
            {
                Pointer.Report(corner, isHeld);
                Game.Frame(0.05f);
            }
            Assert.Equal(page, Scenes.Current.Find<MainMenu>()!.Page);
            for (var i = 0; i < 12; i++)
                Game.Frame(0.05f);
        }
    }

    /// <summary>Marbles have other controls on them.</summary>
    static IEnumerable<Control> Controls(Node node) => !node.Visible ? []
        : node.Children.SelectMany(Controls).Concat(node is Control { Enabled: true } control and (Button or Slider or Switch or TextField or Either) ? [control] : []);
}
