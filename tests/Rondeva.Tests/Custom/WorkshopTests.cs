using Rondeva.Classic;
using Rondeva.Custom;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Tests.Custom;

/// <summary>The page where the player's own tracks and marbles are kept.</summary>
public sealed class WorkshopTests : IDisposable
{
    readonly TempFolder folder = new();

    public WorkshopTests()
    {
        Game.Begin(folder.Path, "MainMenu");
        Settings.Set("finishedTutorial", 1);
        Open();
    }

    public void Dispose() => folder.Dispose();

    static void Open()
    {
        Scenes.Load("MainMenu");
        Game.Frame(0.05f);
        Scenes.Current.Find<MainMenu>()!.Enter(Workshop.Annex);
        Game.Frame(0.05f);
    }

    static void Give(int tracks, int marbles, int slots)
    {
        foreach (var track in Playlist.Customs.Slots)
            Settings.Set($"isMyTrack{track}", track <= tracks ? 1 : 0);
        foreach (var i in Looks.Customs.Slots)
        {
            Settings.Set($"iscustomskin{i}", i <= marbles ? 2 : 1);
            Settings.Set(Looks.SlotKey(i), i <= slots ? 2 : 0);
        }
        Game.Frame(0.05f);
    }

    static IEnumerable<CustomSlot> Seen(string name, int count) =>
        from i in Enumerable.Range(1, count) let slot = (CustomSlot)Scenes.Find(name + i)! where slot.Visible select slot;

    /// <summary>A letter takes about half its height.</summary>
    static float LetterHeight(Button button) => 2 * (button.Size.X - 64) / button.Text.Split('\n').Max(line => line.Length);

    [Fact]
    public void The_next_free_place_says_what_it_is_for_with_every_number_of_things()
    {
        for (var marbles = 0; marbles < Looks.Customs.Count; marbles++)
            foreach (var slots in new[] { marbles, marbles + 1, Looks.Customs.Count })
            {
                Give(marbles % Playlist.Customs.Count, marbles, slots);

                var next = Seen("CustomTrackClick", Playlist.Customs.Count).Concat(Seen("PickCustomSkin", Looks.Customs.Count)).Where(slot => slot.IsNext).ToList();
                Assert.Equal(2, next.Count);
                Assert.All(next, slot => Assert.InRange(LetterHeight(slot.Children.OfType<Button>().First()), 40, 1000));
            }
    }

    [Fact]
    public void Every_place_that_is_paid_for_is_seen_and_opens()
    {
        Give(0, 1, 4);
        Player.gemsCount = 5;

        Assert.Equal(4, Seen("PickCustomSkin", Looks.Customs.Count).Count());
        ((Control)Scenes.Find("BuyCustomSkin")!).Released(true);
        Game.Frame(0.05f);
        Assert.Equal((5, 0), (Seen("PickCustomSkin", Looks.Customs.Count).Count(), Player.gemsCount));
        ((Control)Scenes.Find("PickCustomSkin4")!).Released(true);
        Assert.Equal(4, MarbleEditor.numberMarble);
        MarbleEditor.Close();
    }

    /// <summary>Photographs often lie in a folder of their year, month and day.</summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("2026/12/24", true)]
    [InlineData("Camera/2026/12/24", false)]
    public void Pictures_are_found_three_folders_deep(string path, bool isFound)
    {
        var pictures = UserFolders.Pictures;
        UserFolders.Pictures = Path.Combine(folder.Path, "Pictures");
        Directory.CreateDirectory(Path.Combine(UserFolders.Pictures, path));
        File.WriteAllBytes(Path.Combine(UserFolders.Pictures, path, "cat.JPG"), []);

        PictureChooser.Open(new Panel(), _ => { });
        Game.Frame(0.02f);

        UserFolders.Pictures = pictures;
        Assert.Equal(isFound, Scenes.Find("cat.JPG") is not null);
    }

    /// <summary>The settings were lost, the pictures weren't.</summary>
    [Fact]
    public void A_picture_that_is_there_is_worn_again_and_never_written_over()
    {
        File.WriteAllBytes(Looks.CustomFile(3), []);
        Open();

        Assert.True(Looks.IsMade(3));
        Assert.Equal(1, Settings.GetInt("mymarbleamount"));
        Looks.SetMade(3, false);
        Open();
        Assert.False(Looks.IsMade(3));
    }

    static void Remove(int track)
    {
        foreach (var button in new[] { $"CustomTrackRemove{track}", "RemoveClick" })
        {
            Game.Frame(0.05f);
            ((Button)Scenes.Find(button)!).Press();
        }
    }

    [Fact]
    public void A_track_is_gone_from_the_settings_on_disk_before_its_files_go()
    {
        Settings.Set("isMyTrack2", 1);
        Settings.Set("eliminationLevel1_1", Playlist.Customs.NumberOf(2));
        Settings.Save();
        Remove(2);

        var stored = File.ReadAllLines(Path.Combine(folder.Path, "settings.txt"));
        Assert.Contains("int\tisMyTrack2\t0", stored);
        Assert.Contains("int\teliminationLevel1_1\t1", stored);
    }

    [Theory]
    [InlineData(1, "")]
    [InlineData(1002, "In your levels, the first track takes its place.")]
    public void Whoever_throws_a_track_away_is_told_what_else_changes(int track, string told)
    {
        Settings.Set("isMyTrack2", 1);
        Settings.Set("battleLevel2_1", track);
        Game.Frame(0.05f);
        ((Button)Scenes.Find("CustomTrackRemove2")!).Press();

        Assert.Equal(told, ((Label)Scenes.Find("RemoveResult")!).Text);
    }

    [Fact]
    public void A_track_that_can_t_be_deleted_stays_wherever_it_was_chosen()
    {
        var track = Playlist.Customs.NumberOf(2);
        TrackPool.Flip(track);
        Settings.Set("mytrackamount", 1);
        Settings.Set("leagueLevel3_2", track);
        Directory.CreateDirectory(Path.Combine(folder.Path, "customLevel.count2"));
        Remove(2);

        Assert.Equal((track, 1), (Mode.League.Playlist![3, 2], Settings.GetInt("mytrackamount")));
        Assert.True(TrackPool.Has(track));
    }
}
