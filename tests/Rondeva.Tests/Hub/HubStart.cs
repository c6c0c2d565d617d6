using System.Numerics;
using Rondeva.Classic;
using Rondeva.Classic.Pages;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Tests.Hub;

/// <summary>What the hub makes of the stored settings each time it opens.</summary>
public sealed class HubStart : IDisposable
{
    const int OwnSkin = 30;

    readonly TempFolder folder = new();

    static Slot First => Mode.Elimination.LineUp![1];

    static IEnumerable<Slot> Opponents(Mode mode) => mode.LineUp!.Slots.Where(slot => !slot.IsOwn);

    public void Dispose() => folder.Dispose();

    /// <summary>Opens the hub for a player who owns a marble and knows the game.</summary>
    MainMenu Open(params (string Key, int Value)[] stored)
    {
        Game.Begin(folder.Path, "MainMenu");
        foreach (var (key, value) in stored.Prepend(("skincountry30bought", 1)).Prepend(("finishedTutorial", 1)))
            Settings.Set(key, value);
        return Return();
    }

    /// <summary>As every race does at its end.</summary>
    static MainMenu Return()
    {
        Scenes.Load("MainMenu");
        Game.Frame(0.05f);
        return Scenes.Current.Find<MainMenu>()!;
    }

    static void Hold(string name, int frames)
    {
        Game.Frame(0.02f);
        var control = (Control)Scenes.Current.Find(name)!;
        for (var frame = 0; frame <= frames; frame++)
        {
            Pointer.Report(control.Position, frame < frames);
            Game.Frame(0.02f);
        }
    }

    [Fact]
    public void On_the_first_start_every_marble_is_dressed()
    {
        Open();

        foreach (var mode in Mode.All.Where(mode => mode.LineUp is not null))
        {
            Assert.All(mode.LineUp!.Slots.Where(slot => slot.IsOwn), slot => Assert.Equal(OwnSkin, slot.Skin));
            Assert.All(Opponents(mode), slot => Assert.True(Looks.Find(slot.Skin) is not null && slot.Skin != OwnSkin && slot.Eyes is >= 1 and <= Looks.Eyes));
        }
    }

    [Fact]
    public void Whoever_comes_from_the_classic_game_is_dressed_at_once()
    {
        var menu = Open(("finishedTutorial", 0), ("FirstTime", 1));

        Assert.Equal((Page.Home, OwnSkin, OwnSkin), (menu.Page, menu.Own.Skin, Mode.Online.Own!.Skin));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    public void Whoever_spends_the_classic_gift_elsewhere_is_led_on(int saved)
    {
        var menu = Open();
        Player.gemsCount = saved;
        menu.Enter(ClassicPages.Annex);
        var lesson = Scenes.Current.Find<Lesson>()!;
        while (Lesson.Chapter == 0)
            lesson.Next();
        menu.HomeClick();
        Player.gemsCount = 1;

        menu.Enter(ClassicPages.Annex);
        Game.Frame(0.02f);
        Game.Frame(0.02f);

        Assert.Equal((2, 1 + Lesson.Gift), (Lesson.Chapter, Player.gemsCount));
    }

    /// <summary>The second one is nearly complete: a single marble is left to buy.</summary>
    [Fact]
    public void The_classic_lesson_leads_past_a_shop_that_is_sold_out()
    {
        var last = Catalogue.States.OnPage(Catalogue.States.LastPage).Last();
        var menu = Open([.. Looks.All.Where(skin => skin.Number != last.Number && skin.Number != Edition.Colors.Own.Skin).Select(skin => (skin.ClassicKey, 1))]);
        menu.Enter(ClassicPages.Annex);
        var lesson = Scenes.Current.Find<Lesson>()!;
        while (Lesson.Chapter == 0)
            lesson.Next();

        Assert.Equal((2, 1, Page.Annex), (Lesson.Chapter, Lesson.Left, menu.Page));
        lesson.Next();
        Scenes.Current.Find<MainSkins>()!.Pick(last);
        Assert.Equal(3, Lesson.Chapter);
    }

    [Theory]
    [InlineData(1, 5, 1)]
    [InlineData(1, 30, 2)]
    [InlineData(4, 18, 3)]
    public void A_double_click_passes_no_page_that_was_not_seen_and_many_clicks_lead_on(int more, int frames, int page)
    {
        Open().Enter(ClassicPages.Annex);
        var lesson = Scenes.Current.Find<Lesson>()!;
        foreach (var pause in Enumerable.Repeat(frames, more).Prepend(30))
        {
            for (var frame = 0; frame < pause; frame++)
                Game.Frame(0.02f);
            Hold("ClassicLessonNext", 1);
        }

        Assert.Equal(page, lesson.Page);
    }

    [Fact]
    public void Whoever_goes_straight_back_has_made_no_theme()
    {
        var themes = Open().Themes;
        Player.currenttheme.Value = 4;

        themes.Choose(1);
        themes.Back();
        Assert.Equal((4, false), (Player.currenttheme.Value, Theme.IsMade(1)));

        themes.Choose(1);
        themes.Mixed = Colour.White;
        themes.Back();
        Assert.Equal((101, true), (Player.currenttheme.Value, Theme.IsMade(1)));
    }

    [Fact]
    public void The_wheel_turns_the_pages_of_a_list()
    {
        var menu = Open();
        menu.PlayClick();
        menu.MarblesClick();

        foreach (var (notches, page) in new[] { (-1, 2), (-1, 2), (1, 1) })
        {
            for (var frame = 0; frame < 10; frame++)
                Game.Frame(0.02f);
            Pointer.Roll(notches);
            Game.Frame(0.02f);
            Assert.Equal(page, menu.LineUp.Current);
        }
    }

    [Fact]
    public void Escape_leads_back_the_way_that_the_player_came()
    {
        var menu = Open();
        menu.PlayClick();
        menu.MarblesClick();
        menu.MarbleID(First);

        foreach (var page in new[] { Page.Marbles, Page.Mode, Page.Home, Page.Home })
        {
            Game.Frame(0.02f);
            Keys.Type(Keys.Escape);
            Game.Frame(0.02f);
            Assert.Equal(page, menu.Page);
        }
    }

    /// <summary>A pressed field is marked whole. Amounts are taken, and brought into their range, once the typing ends.</summary>
    [Theory]
    [InlineData("12", 12)]
    [InlineData("0", 5)]
    [InlineData("-7", 5)]
    [InlineData("999", 120)]
    [InlineData("x", 120)]
    [InlineData(Keys.Back, 120)]
    [InlineData(Keys.Back + "7", 7)]
    public void An_amount_can_be_typed(string typed, int amount)
    {
        var menu = Open();
        menu.PlayClick();
        menu.MarblesClick();

        Hold("MarblesInputField", 1);
        foreach (var key in typed)
            Keys.Type($"{key}");
        Game.Frame(0.02f);
        Assert.Equal(120, Mode.Elimination.Marbles.Value);
        Keys.Type(Keys.Enter);
        Game.Frame(0.02f);

        Assert.Equal(amount, Mode.Elimination.Marbles.Value);
    }

    /// <summary>Once for a press. Held, it goes on to the end of the range, and stays there.</summary>
    [Theory]
    [InlineData(10, 119)]
    [InlineData(600, 5)]
    public void An_amount_is_stepped_as_long_as_the_button_is_held(int frames, int amount)
    {
        var menu = Open();
        menu.PlayClick();
        menu.MarblesClick();

        Hold("MarblesMinusButton", frames);

        Assert.Equal(amount, Mode.Elimination.Marbles.Value);
    }

    [Fact]
    public void A_chosen_trail_outlives_the_races()
    {
        Open();
        Return();
        First.PickedTrail = new(1, 2, 3);
        Return();

        Assert.Equal(new Colour(1, 2, 3), First.Trail);
    }

    /// <summary>Line-ups have grown since: the new places are dressed first.</summary>
    [Fact]
    public void A_line_up_of_an_earlier_game_gets_the_trails_of_its_skins()
    {
        Open();
        Settings.Set("newexpansion120", 0);
        Mode.Teams.LineUp![17].Skin = 0;
        Return();
        Assert.Equal(Looks.TrailOf(OwnSkin), Mode.Teams.LineUp![17].Trail);
    }

    [Fact]
    public void A_single_own_marble_that_lacks_a_skin_gets_one()
    {
        Open();
        Mode.Teams.LineUp![17].Skin = 0;
        Return();

        Assert.Equal(OwnSkin, Mode.Teams.LineUp![17].Skin);
    }

    [Fact]
    public void Skins_of_the_classic_game_are_taken_over_and_none_is_ever_taken_away()
    {
        Open(("SkinCountry12Bought", 1), ("SkinState250Bought", 1), ("Skin7Bought", 1));
        Settings.Set("transfernew", 0);
        Return();

        Assert.All(new[] { OwnSkin, 12, 250, 407 }, skin => Assert.Equal(1, Settings.GetInt(Looks.Find(skin)!.BoughtKey)));
    }

    [Fact]
    public void A_nations_place_follows_from_it_and_one_that_doesnt_play_is_chosen_anew()
    {
        Open();
        Nations.Choose(12);
        Return();
        Assert.Equal((17, 3, 4), (Nations.Skin.Value, Nations.Group.Value, Nations.Position.Value));

        // A place that contradicts the country would lead to the wrong opponents.
        Settings.Set(Nations.Position.Key, 2);
        Return();
        Assert.Equal((17, 3, 4), (Nations.Skin.Value, Nations.Group.Value, Nations.Position.Value));

        Settings.Set(Nations.Skin.Key, 8);
        Return();
        Assert.Equal((Nations.All[0], 1, 1), (Nations.Skin.Value, Nations.Group.Value, Nations.Position.Value));
    }

    [Theory]
    [InlineData("teamsTeams", 1, 12)]
    [InlineData("teamsTeams", 13, 12)]
    [InlineData("teamsTeams", 7, 7)]
    [InlineData("teamsMarbles", 61, 10)]
    [InlineData("eliminationMarbles", 3, 3)]
    [InlineData("eliminationMarbles", -3, 120)]
    public void A_number_that_no_race_can_have_is_mended(string key, int stored, int mended)
    {
        Open((key, stored));

        Assert.Equal(mended, Settings.GetInt(key));
    }

    [Fact]
    public void With_one_family_on_all_its_skins_are_dealt_before_one_comes_again()
    {
        var menu = Open((Player.randomCountries.Key, 1), (Player.randomColors.Key, 1));
        menu.Choose(Mode.Elimination);
        menu.RandomClick();

        var dealt = Opponents(Mode.Elimination).Select(slot => slot.Skin).ToList();
        int[] states = [.. from skin in Looks.All where skin.Family == Family.State select skin.Number];
        Assert.Equal(states, dealt.Distinct().Order());
        Assert.Equal(OwnSkin, First.Skin);

        // One that wears the same as another changes, while all skins of the family are worn.
        var slot = Opponents(Mode.Elimination).GroupBy(slot => slot.Skin).First(alike => alike.Count() > 1).First();
        slot.Skin = Looks.Customs.First;
        menu.PlayClick();
        Assert.Contains(slot.Skin, states);
    }

    [Fact]
    public void Nobody_keeps_a_picture_that_was_thrown_away()
    {
        var menu = Open(("iscustomskin5", 2), ("iscustomskin6", 1));
        (First.Skin, Mode.Elimination.LineUp![2].Skin, Mode.Elimination.LineUp![3].Skin) = (606, 606, 605);
        menu.PlayClick();

        Assert.Equal(OwnSkin, First.Skin);
        Assert.InRange(Mode.Elimination.LineUp![2].Skin, 1, 550);
        Assert.Equal(605, Mode.Elimination.LineUp![3].Skin);
    }

    [Fact]
    public void The_online_marble_waits_for_the_first_skin()
    {
        Open((Mode.Elimination.LineUp![1].Key("marble"), 0));
        Return();

        Assert.Equal((First.Skin, First.Trail), (Mode.Online.Own!.Skin, Mode.Online.Own.Trail));
        Assert.Equal(1, Mode.Online.Playlist!.Amount.Value);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(11, 10)]
    [InlineData(4, 4)]
    public void A_playlist_has_one_to_ten_levels(int asked, int levels)
    {
        Open();
        Mode.League.Playlist!.Amount.Value = asked;

        Assert.Equal(levels, Mode.League.Playlist!.Amount.Value);
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(1, 2, 0)]
    [InlineData(2, 3, 2)]
    [InlineData(5, 5, 5)]
    public void A_level_shows_its_tracks_and_a_place_for_the_next_and_the_last_one_can_go(int tracks, int icons, int removable)
    {
        var menu = Open([("eliminationLevelsAmount", 1), .. Enumerable.Range(1, Playlist.Segments).Select(segment => ($"eliminationLevel1_{segment}", segment <= tracks ? 7 : 0))]);
        menu.PlayClick();
        menu.TracksClick();
        Game.Frame(0.05f);

        var seen = Scenes.Find("Level1Icons")!.Children.Where(child => child.Name == "ClickLevel" && child.Visible).ToList();
        Assert.Equal(icons, seen.Count);
        Assert.Equal(removable, 1 + seen.FindIndex(icon => icon.Find("LevelRemove")!.Visible));
    }

    [Fact]
    public void Levels_and_their_tracks_keep_out_of_each_others_way()
    {
        for (var tracks = 0; tracks <= Playlist.Segments; tracks++)
            for (var levels = 1; levels <= Playlist.Levels; levels++)
            {
                var menu = Open([("eliminationLevelsAmount", levels), .. from level in Enumerable.Range(1, levels)
                                                                        from segment in Enumerable.Range(1, Playlist.Segments)
                                                                        select ($"eliminationLevel{level}_{segment}", segment <= tracks ? 7 : 0)]);
                menu.PlayClick();
                menu.TracksClick();
                Game.Frame(0.05f);

                Control[] cards = [.. Enumerable.Range(1, Playlist.Levels).Select(level => (Control)Scenes.Find($"Level{level}Icons")!).Where(card => card.Visible)];
                Control[] icons = [.. cards.SelectMany(card => card.Children).OfType<Control>().Where(icon => icon.Name == "ClickLevel" && icon.Visible)];
                Assert.Equal(Math.Min(levels, SegmentPicker.LevelsOnPage) * Math.Min(tracks + 1, Playlist.Segments), icons.Length);
                Assert.All(icons, icon => Assert.Contains(cards, card => Shared(icon, card) == icon.Size));
                foreach (var alike in new[] { cards, icons })
                    Assert.DoesNotContain(alike, one => alike.Any(other => other != one && Shared(one, other) is { X: > 0, Y: > 0 }));
            }

        // How far two reach into each other.
        static Vector2 Shared(Control one, Control other) =>
            Vector2.Min(one.Size, (one.Size + other.Size) / 2 - Vector2.Abs(one.Position - other.Position) + new Vector2(0.01f));
    }
}
