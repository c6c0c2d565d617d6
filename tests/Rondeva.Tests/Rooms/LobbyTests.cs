using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Online;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>The player's own game in this process, and a friend who does as the test says.</summary>
public sealed class LobbyTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly Friends friends = new(1, null);
    readonly MainMenu menu;
    readonly Launcher launcher;

    public LobbyTests()
    {
        Game.Begin(folder.Path, "MainMenu");
        Settings.Set("finishedTutorial", 1);
        Settings.Set("skincountry30bought", 1);
        Settings.Set(Connection.AddressKey, $"127.0.0.1:{friends.Port}");
        Game.Frame(0.02f);
        (menu, launcher) = (Scenes.Current.Find<MainMenu>()!, Scenes.Current.Find<Launcher>()!);
        menu.Enter(OnlineScene.Annex);
        Until(() => launcher.Client is not null);
    }

    RoomClient Friend => friends[0].Client;

    public void Dispose()
    {
        Connection.Close();
        folder.Dispose();
        friends.Dispose();
    }

    void Until(Func<bool> so) => friends.Until(() =>
    {
        Game.Frame(1 / 60f);
        return so();
    });

    [Theory]
    [InlineData(Page.Annex)]
    [InlineData(Page.Properties)]
    [InlineData(Page.Skins)]
    public void Home_leaves_the_room_from_every_page(Page page)
    {
        Launcher.RoomName = "Home";
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Join("Home");
        Until(() => Friend.Players.Count == 2);

        menu.Page = page;
        Game.Frame(0.02f);
        menu.HomeClick();

        Until(() => Friend.IsMaster);
        Assert.Equal((Page.Home, null), (menu.Page, Connection.Client));
    }

    [Fact]
    public void A_room_is_named_and_opened_from_the_keyboard()
    {
        launcher.GoCreateRoom();
        Game.Frame(0.02f);
        foreach (var key in new[] { "D", "e", "n", Keys.Enter })
            Keys.Type(key);

        Until(() => launcher.Panel == Lobby.Room);
        Assert.Equal("Den", launcher.Client!.RoomName);
    }

    /// <summary>A newer one takes its place in the list at that moment.</summary>
    [Fact]
    public void A_press_leads_into_the_room_that_the_player_has_read()
    {
        Friend.Open("Home");
        launcher.GoFindRoom();
        Until(() => launcher.Client!.Rooms.Count == 1);
        friends.Add("Stranger").Client.Open("Newer");
        friends.Until(() =>
        {
            launcher.Client!.Poll();
            return launcher.Client.Rooms.Count == 2;
        });

        ((Button)Scenes.Find("RoomListItem")!).Press();

        Until(() => launcher.Panel == Lobby.Room);
        Assert.Equal("Home", launcher.Client!.RoomName);
    }

    /// <summary>All move up when somebody leaves, and the host is still pressing.</summary>
    [Fact]
    public void Nobody_is_sent_out_in_place_of_another()
    {
        Launcher.RoomName = "Home";
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Join("Home");
        Until(() => Friend.Stage == Stage.Room);
        var late = friends.Add("Late").Client;
        late.Join("Home");
        Until(() => late.Stage == Stage.Room);
        int Press()
        {
            ((Control)Scenes.Current.FindAll("PlayerItem")[1]).Released(true);
            return launcher.Marked;
        }
        void Wait(double seconds)
        {
            var start = Clock.RealNow;
            Until(() => Clock.RealNow - start > seconds);
        }

        Wait(1);
        Friend.Leave();
        Until(() => launcher.Client!.Players.Count == 2);
        Wait(0.1);
        Assert.Equal(0, Press());
        Wait(1);
        Assert.Equal(late.Own, Press());
    }

    /// <summary>Others don't have the pictures that the player has made, and classic races are for classic marbles, where the player has one.</summary>
    [Theory]
    [InlineData(0, 204, 30, 1)]
    [InlineData(1, 204, 204, Looks.NoEyes)]
    [InlineData(1, 0, 30, Looks.NoEyes)]
    public void The_player_brings_a_marble_that_all_can_see(int isClassic, int classicSkin, int skin, int eyes)
    {
        Settings.Set("multiplayermarbleid", Looks.Customs.First);
        Settings.Set("multiplayereyesid", 1);
        Settings.Set("colororcountry", 1);
        Settings.Set("selectedcountry", classicSkin);
        menu.HomeClick();
        menu.Enter(OnlineScene.Annex);
        Friend.Create("Home", [], new() { ["isClassic"] = isClassic });
        Until(() => launcher.Client?.Rooms.Count == 1);

        launcher.JoinRoom("Home");

        Until(() => Friend.Players.Count == 2 && RoomRules.Race(Friend).Field[^1] is { } seen && (seen.Skin, seen.Eyes) == (skin, eyes));
    }

    /// <summary>The race may begin while players are still in the wardrobe, or set up the room.</summary>
    [Fact]
    public void Friends_see_what_a_player_changes_on_other_pages_at_once()
    {
        Launcher.RoomName = "Home";
        launcher.GoCreateRoom();
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Join("Home");
        Until(() => Friend.Stage == Stage.Room && Friend.Players.First().Properties.Count > 0);
        launcher.PlayerClick(launcher.Client!.Own);
        Until(() => !launcher.Node.Visible);

        launcher.Own.Skin = 14;
        Until(() => Friend.Players.First().Properties.Int("skinNumber") == 14);

        launcher.PropertiesClick();
        Mode.Online.Rules[0].Option.Value = 9;
        Until(() => Friend.Properties.Int("battlePoints") == 9);
    }

    /// <summary>Whoever leads may start the race in the next moment.</summary>
    [Fact]
    public void A_marble_is_told_in_the_frame_in_which_it_is_chosen()
    {
        Friend.Open("Home");
        Until(() => Friend.Stage == Stage.Room);
        launcher.JoinRoom("Home");
        Until(() => Friend.Players.LastOrDefault()?.Properties.Count > 0);
        for (var i = 0; i < 25; i++)
            Game.Frame(0.01f);

        launcher.Own.Skin = 14;
        Game.Frame(0.01f);

        friends.Until(() => Friend.Players.Last().Properties.Int("skinNumber") == 14);
    }

    /// <summary>A host who moves a slider changes them five times a second.</summary>
    [Fact]
    public void A_guest_can_press_a_button_while_the_host_changes_the_rules()
    {
        Friend.Open("Home");
        Until(() => Friend.Stage == Stage.Room);
        launcher.JoinRoom("Home");
        Until(() => launcher.Panel == Lobby.Room);
        var way = (Control)Scenes.Find("LeaveRoom")!;
        Pointer.Report(way.Position, true);
        Game.Frame(0.02f);
        Friend.SetRoom(new() { ["battlePoints"] = 7 });
        Until(() => launcher.Client!.Properties.Int("battlePoints") == 7);

        Pointer.Report(way.Position, false);

        Until(() => launcher.Client!.Stage == Stage.Lobby);
    }

    /// <summary>It starts a moment after the press, for those who have just come in.</summary>
    [Fact]
    public void Whoever_begins_a_theme_as_the_race_starts_keeps_the_one_from_before()
    {
        Player.currenttheme.Value = 4;
        Launcher.RoomName = "Home";
        launcher.GoCreateRoom();
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Join("Home");
        Until(() => launcher.Client!.Players.Count == 2);

        launcher.StartRaceClick();
        launcher.ThemeClick();
        menu.Themes.Choose(1);
        Until(() => Scenes.Name == Mode.Online.Scene);

        Assert.Equal(4, Player.currenttheme.Value);
    }

    /// <summary>Others don't have them.</summary>
    [Fact]
    public void Tracks_of_the_players_own_are_not_offered_for_a_room()
    {
        Settings.Set("isMyTrack3", 1);
        Settings.Set("multiplayerLevel1_1", 1003);
        Scenes.Load("MainMenu");
        Game.Frame(0.02f);
        var menu = Scenes.Current.Find<MainMenu>()!;

        Assert.True(menu.Segments.IsThere(1003));
        menu.Lend(Mode.Online);
        Assert.False(menu.Segments.IsThere(1003));
        Assert.Equal(1, Mode.Online.Playlist![1, 1]);
    }

    [Fact]
    public void Whoever_takes_a_room_over_changes_its_rules_one_by_one_and_keeps_the_own_ones()
    {
        var (points, start) = (Mode.Online.Rules[0].Option, Mode.Online.Rules[1].Option);
        int[] Rules() => [points, start, Mode.Online.Playlist!.Amount, Player.currenttheme];
        (points.Value, start.Value) = (9, 9);
        Friend.Create("Home", [], new() { ["battlePoints"] = 3, ["countdownTime"] = 2, ["levelsAmount"] = int.MaxValue, ["roomColorTheme"] = 4 });
        Until(() => Friend.Stage == Stage.Room);
        launcher.JoinRoom("Home");
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Leave();
        Until(() => launcher.IsMaster);

        Assert.Equal([3, 2, 10, 4], Rules());
        points.Value = 7;
        Until(() => launcher.Client!.Properties.Int("battlePoints") == 7);
        Assert.Equal(2, launcher.Client!.Properties.Int("countdownTime"));

        // What is set there once the host is back reaches nobody, and later the next press would change the own rules.
        menu.PropertiesClick();
        Friend.Join("Home");
        Until(() => menu.Page == Page.Annex && Friend.IsMaster);
        Friend.SendOut(launcher.Client.Own);
        Until(() => launcher.Panel == Lobby.Error);
        Assert.Equal([9, 9, 1, 1], Rules());
    }

    /// <summary>The room's theme lies over one of the player's own, and the question would now be about that one.</summary>
    [Fact]
    public void Whoever_is_sent_out_while_asked_about_a_theme_throws_none_away()
    {
        Settings.Set(Theme.MadeKey(1), 1);
        Friend.Create("Home", [], new() { ["roomColorTheme"] = 101 });
        Until(() => Friend.Stage == Stage.Room);
        launcher.JoinRoom("Home");
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Leave();
        Until(() => launcher.IsMaster && Friend.Stage == Stage.Lobby);
        menu.ThemeClick();
        Until(() => Scenes.Find("Custom1Remove") is Button { Visible: true });
        (Scenes.Find("Custom1Remove") as Button)!.Press();
        Until(() => menu.Removal.Card.Shown);

        Friend.Join("Home");
        Until(() => Friend.IsMaster);
        Friend.SendOut(launcher.Client!.Own);
        Until(() => menu.Page == Page.Annex);

        Assert.False(menu.Removal.Card.Shown);
        Assert.True(Theme.IsMade(1));
    }

    /// <summary>The room's own page was open, where a new theme is in use at once.</summary>
    [Theory]
    [InlineData(false, 4, false)]
    [InlineData(true, 101, true)]
    public void Whoever_loses_the_line_while_mixing_a_theme_keeps_what_was_mixed_or_there_before(bool hasMixed, int theme, bool isMade)
    {
        Player.currenttheme.Value = 4;
        Launcher.RoomName = "Home";
        launcher.GoCreateRoom();
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        launcher.ThemeClick();
        menu.Themes.Choose(1);
        if (hasMixed)
            menu.Themes.Mixed = Colour.Of(0.5f, 0, 0);

        friends.CloseRooms();
        Until(() => menu.Page == Page.Annex);

        Assert.Equal((theme, isMade), (Player.currenttheme.Value, Theme.IsMade(1)));
    }

    /// <summary>Another's room may have the same rules, and the name under which the player opened one before.</summary>
    [Theory]
    [InlineData(true, "Home", 7)]
    [InlineData(false, "", 3)]
    [InlineData(false, "Home", 3)]
    public void What_a_host_sets_after_a_moment_outside_is_kept_only_from_the_own_room(bool isOwn, string last, int kept)
    {
        var points = Mode.Online.Rules[0].Option;
        points.Value = 3;
        Launcher.RoomName = last;
        if (isOwn)
        {
            launcher.GoCreateRoom();
            launcher.CreateRoom();
            Until(() => launcher.Panel == Lobby.Room);
            Friend.Join("Home");
        }
        else
            Friend.Create("Home", [], RoomRules.Mine());
        Until(() => Friend.Stage == Stage.Room);
        if (isOwn)
            launcher.LeaveRoom();
        Until(() => Friend.IsMaster && launcher.Panel == Lobby.Title);
        launcher.GoFindRoom();
        launcher.JoinRoom("Home");
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Leave();
        Until(() => launcher.IsMaster && Friend.Stage == Stage.Lobby);

        points.Value = 7;
        launcher.LeaveRoom();
        Until(() => launcher.Panel == Lobby.Title);
        Assert.Equal(kept, points.Value);
    }

    /// <summary>Whoever led meanwhile has set others, which would end up among the host's own.</summary>
    [Fact]
    public void A_host_who_comes_back_brings_the_own_rules_and_theme()
    {
        var (points, red) = (Mode.Online.Rules[0].Option, Theme.Key(1, "BG", "Red"));
        (points.Value, Player.currenttheme.Value) = (3, 101);
        Settings.Set(Theme.MadeKey(1), 1);
        Settings.Set(red, 0.5f);
        Launcher.RoomName = "Home";
        launcher.GoCreateRoom();
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Join("Home");
        Until(() => Friend.Stage == Stage.Room);
        launcher.LeaveRoom();
        Until(() => Friend.IsMaster && launcher.Panel == Lobby.Title);
        Friend.SetRoom(new() { ["battlePoints"] = 10, ["roomBGcolorRed"] = 1f });
        Until(() => Friend.Properties.Int("battlePoints") == 10);
        launcher.GoFindRoom();
        launcher.JoinRoom("Home");
        Until(() => launcher.IsMaster);

        Until(() => Friend.Properties.Int("battlePoints") == 3 && Friend.Properties.Float("roomBGcolorRed") == 0.5f);
        launcher.PropertiesClick();
        launcher.LeaveRoom();
        Until(() => launcher.Panel == Lobby.Title);
        Assert.Equal((3, 0.5f), (points.Value, Settings.GetFloat(red)));
    }

    /// <summary>It was begun in the place of a friend's theme, which lay over the player's own.</summary>
    [Fact]
    public void Whoever_is_sent_out_while_beginning_a_theme_keeps_the_own_one()
    {
        foreach (var slot in Theme.Customs.Slots)
            Settings.Set(Theme.MadeKey(slot), 1);
        Player.currenttheme.Value = 102;
        Friend.Create("Home", [], new() { ["roomColorTheme"] = 102 });
        Until(() => Friend.Stage == Stage.Room);
        launcher.JoinRoom("Home");
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Leave();
        Until(() => launcher.IsMaster && Friend.Stage == Stage.Lobby);
        launcher.ThemeClick();
        ThemePicker.Remove(2);
        menu.Themes.Choose(2);

        Friend.Join("Home");
        Until(() => Friend.IsMaster);
        Friend.SendOut(launcher.Client!.Own);
        Until(() => launcher.Panel == Lobby.Error);

        Assert.Equal(102, Player.currenttheme.Value);
    }

    /// <summary>Both reach the player in the same frame.</summary>
    [Fact]
    public void Whoever_leaves_a_room_as_its_race_starts_can_go_online_again()
    {
        Friend.Open("Home");
        Until(() => Friend.Stage == Stage.Room);
        launcher.JoinRoom("Home");
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Load();
        friends.Until(() =>
        {
            launcher.Client!.Poll();
            return launcher.Client.IsLoading;
        });
        launcher.LeaveRoom();

        Until(() => Scenes.Name == Mode.Online.Scene);
        Until(() => Scenes.Name == "MainMenu");
        Scenes.Current.Find<MainMenu>()!.Enter(OnlineScene.Annex);
        Until(() => Scenes.Current.Find<Launcher>()!.Panel == Lobby.Title);
    }
}
