using System.Numerics;
using Rondeva.Custom;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Custom;

public sealed class EditorTests : IDisposable
{
    readonly TempFolder folder = new();

    public EditorTests()
    {
        Game.Begin(folder.Path, "LevelBuilder");
        Run(0.1f);
    }

    public void Dispose()
    {
        Scenes.Window = default;
        folder.Dispose();
    }

    static LevelBuilder Builder => Scenes.Current.Find<LevelBuilder>()!;

    static ObstacleData Selected => Builder.Selected!.Data;

    static void Place(int form)
    {
        Builder.Add(form);
        Run(0.02f);
    }

    /// <summary>With the pointer, as what it did before matters here.</summary>
    static void Press(string button)
    {
        var at = ((Control)Scenes.Find(button)!).Position;
        Drag(at, at);
        Run(0.04f);
    }

    [Fact]
    public void A_path_goes_along_with_its_obstacle_and_with_a_copy_only()
    {
        Place(0);
        Press("MovementAnimationButton");
        Press("MoveButton");
        var source = Selected;
        Vector2[] path = [.. source.coordinates];

        Drag(default, new(0, -256));
        Assert.Equal([.. path.Select(point => point - Vector2.UnitY)], source.coordinates);
        Press("DuplicateButton");
        Drag(new(90, -346), new(90, 0));

        Assert.NotSame(source, Selected);
        Assert.Equal([.. path.Select(point => point - Vector2.UnitY)], source.coordinates);
        Assert.Equal(Selected.position, Selected.coordinates[0]);
    }

    [Fact]
    public void The_press_that_selects_an_obstacle_moves_nothing_and_none_leaves_the_track()
    {
        Place(7);
        Drag(default, new(400, 0));
        var first = Selected;
        Place(7);

        Drag(new(400, 0), new(0, 600));
        Assert.Same(first, Selected);
        Assert.Equal(400 / 256f, first.position.X, 2);
        Drag(new(400, 0), new(700, 1200));

        Assert.Equal(ObstacleData.Highest, first.position);
    }

    [Fact]
    public void Escape_closes_the_list_of_obstacles_and_then_leads_out()
    {
        Place(0);
        Press("AddMoreButton");
        foreach (var isAsked in new[] { false, true })
        {
            Keys.Type(Keys.Escape);
            Run(0.1f);
            Assert.Equal((false, isAsked), (Builder.IsAdding, Builder.IsAsking));
        }
    }

    [Fact]
    public void The_wheel_moves_the_track()
    {
        Pointer.Report(default, false);
        Run(0.02f);
        Pointer.Roll(-2);
        Run(1);

        Assert.InRange(Scenes.Current.Camera.At.Y, -1.2f, -1);
    }

    [Fact]
    public void A_new_obstacle_never_stands_in_the_wall()
    {
        for (var placed = 0; placed < 12; placed++)
        {
            Place(7);
            Assert.InRange(Math.Abs(Selected.position.X), 0, Walls.Inner - Builder.Selected!.Size.X / 2 + 0.01f);
        }
    }

    [Fact]
    public void Where_there_is_no_room_left_every_copy_is_still_seen()
    {
        Scenes.Window = new(1280, 720);
        Run(0.04f);
        Place(12);
        for (var copies = 0; copies < 12; copies++)
        {
            Vector2[] taken = [.. Builder.Obstacles.Select(it => it.Data.position)];
            Builder.DuplicateClick();
            Assert.All(taken, other => Assert.True(Vector2.Distance(other, Selected.position) > 0.3f, $"Copy {copies} covers another one"));
        }
    }

    [Fact]
    public void A_mirrored_obstacle_stays_so_in_every_size_and_sliders_belong_to_the_selected_one()
    {
        static Slider Width() => (Slider)Scenes.Find("SliderScaleWidth")!;
        Place(0);
        Press("MirrorButton");
        Press("ScaleButton");
        Assert.Equal(new(-1, 1), Selected.scale);
        Width().Value = 2.5f;
        Assert.Equal(new(-2.5f, 1), Selected.scale);
        var mirrored = Selected;

        Place(12);
        Assert.Equal(1, Width().Value);
        Assert.Equal((new(-2.5f, 1), new(1, 1)), (mirrored.scale, Selected.scale));
    }

    /// <summary>The middle of a funnel is a hole.</summary>
    [Fact]
    public void The_whole_frame_is_a_handle_and_nothing_out_of_sight_stays_selected()
    {
        Place(18);
        Drag(default, new(0, -256));
        Assert.Equal(-1, Selected.position.Y, 2);

        Drag(new(-690, -900), new(-690, 1100));
        Run(0.04f);
        Assert.Null(Builder.Selected);
        Place(18);
        Place(18);
        Assert.Equal(3, Builder.Obstacles.Select(it => it.Data.position).Distinct().Count());
    }

    /// <summary>In a wide one, all tools stand beside the track.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(2560, 1080)]
    [InlineData(1280, 1024)]
    [InlineData(1000, 1000)]
    [InlineData(800, 1000)]
    public void In_every_window_all_is_seen_and_is_pressed_where_it_is_seen(int width, int height)
    {
        var scene = Scenes.Current;
        Builder.IsAdding = true;
        Scenes.Window = new(width, height);
        Run(0.06f);
        Place(12);
        foreach (var tool in Enum.GetValues<Tool>())
        {
            Builder.Tool = tool;
            Run(0.04f);
            var room = scene.CanvasSize / 2 + new Vector2(scene.Beside, 0);
            foreach (var control in Seen(scene.Canvas).Where(it => it is Button or Slider or Switch or Tile))
            {
                var reach = Vector2.Abs(control.Position) + control.Size / 2;
                Assert.True(reach.X <= room.X + 1 && reach.Y <= room.Y + 1, $"{control.Name} is at {control.Position}, {control.Size} with {tool}");
                foreach (var part in new[] { -0.45f, 0, 0.45f })
                    Assert.True(scene.Controls.At(control.Position + part * control.Size) == control, $"{control.Name} can't be pressed with {tool}");
            }
        }

        static IEnumerable<Control> Seen(Node node) => !node.Visible ? []
            : node.Children.SelectMany(Seen).Concat(node is Control { TakesPointer: true } control ? [control] : []);
    }

    [Fact]
    public void Beside_the_track_an_obstacle_is_placed_once_it_is_dragged_there_and_a_trial_ends()
    {
        Scenes.Window = new(1920, 1080);
        Run(0.06f);
        Press("PlayButton");
        var tile = ((Control)Scenes.Find("Item3")!).Position;

        void Point(Vector2 at, bool isHeld)
        {
            Pointer.Report(at, isHeld);
            Run(0.04f);
        }

        Point(tile, true);
        Point(tile + new Vector2(0, -300), true);
        Assert.True(Builder.IsTrying);
        Point(new(256, -128), true);
        Assert.Equal((false, Pointer.InWorld), (Builder.IsTrying, Selected.position));
        Point(tile, true);
        Point(tile, false);
        Assert.Empty(Builder.Obstacles);
    }

    [Fact]
    public void After_escape_in_the_middle_of_a_drag_the_forms_can_be_seen_again()
    {
        Press("AddButton");
        Pointer.Report(((Control)Scenes.Find("Item3")!).Position, true);
        Run(0.04f);
        Pointer.Report(new(300, 0), true);
        Run(0.04f);
        Keys.Type(Keys.Escape);
        Run(0.04f);
        Pointer.Report(default, false);
        Run(0.04f);
        Press("AddMoreButton");

        Assert.Equal(1, ((Control)Scenes.Find("AddMenu")!).Cover);
    }

    [Fact]
    public void In_a_wide_window_the_view_still_reaches_the_whole_gate_and_the_finish()
    {
        Scenes.Window = new(1920, 1080);
        Run(0.06f);
        var (camera, map) = (Scenes.Current.Camera, (Control)Scenes.Find("Overview")!);
        var end = new Vector2(0, 0.49f * map.Size.Y);

        Drag(map.Position - end, map.Position - end);
        Assert.InRange(camera.At.Y - camera.Reach, -17.5f, -15.75f);
        Drag(map.Position + end, map.Position + end);
        Assert.InRange(camera.At.Y + camera.Reach, Trial.Gate.Centre.Y + Trial.Gate.Outer, 7);
    }

    [Fact]
    public void A_trial_changes_nothing_of_what_is_saved()
    {
        Place(12);
        Press("RotateButton");
        Drag(new(100, 0), new(0, 100));
        var rotation = Selected.rotation;

        Press("PlayButton");
        Run(3.3f);
        Press("PlayButton");
        Press("SaveButton");
        Press("SaveMenuClick");

        Assert.Equal(90, rotation, 1);
        Assert.True(OwnTracks.Load(LevelBuilder.numberTrack) is [{ isRotation: true } saved] && saved.rotation == rotation);
    }

    /// <summary>Files can't be written where folders stand, which is as good as a full disk.</summary>
    [Fact]
    public void What_cannot_be_saved_is_told_and_the_editor_stays_open()
    {
        OwnTracks.Save(LevelBuilder.numberTrack, [new() { obsID = 3 }]);
        foreach (var file in new[] { "customLevel.draft1.new", "customLevel1json1.new" })
            Directory.CreateDirectory(Path.Combine(folder.Path, file));
        Place(7);
        Assert.Contains("disk full", Text("HintText"));
        Place(8);
        foreach (var button in new[] { "SaveButton", "SaveMenuClick", "MenuClick" })
            Press(button);

        Assert.Equal("LevelBuilder", Scenes.Name);
        Assert.True(Builder.IsAsking && Builder.Obstacles.Count == 2);
        Assert.Contains("lost", Text("LostText"));
        Assert.Equal([3], OwnTracks.Load(LevelBuilder.numberTrack).Select(obstacle => obstacle.obsID));
        Directory.Delete(Path.Combine(folder.Path, "customLevel.draft1.new"));
        Press("MenuClick");
        Assert.Equal([7, 8], OwnTracks.Unfinished(LevelBuilder.numberTrack).Select(obstacle => obstacle.obsID));
    }

    [Fact]
    public void Whoever_can_save_nothing_can_still_leave()
    {
        Directory.CreateDirectory(Path.Combine(folder.Path, "customLevel.draft1.new"));
        Place(7);
        Press("ExitButton");
        Press("MenuClick");
        Press("LeaveClick");

        Assert.Equal("MainMenu", Scenes.Name);
    }

    /// <summary>A backup may hold its file for a while.</summary>
    [Fact]
    public void A_track_that_cannot_be_read_is_still_there_for_whoever_only_looks()
    {
        OwnTracks.Keep(LevelBuilder.numberTrack, [new() { obsID = 3 }]);
        Settings.Set($"isProven{LevelBuilder.numberTrack}", 1);
        using (new FileStream(Path.Combine(folder.Path, "customLevel.draft1"), FileMode.Open, FileAccess.Read, FileShare.None))
        {
            Scenes.Load("LevelBuilder");
            Run(0.1f);
            Assert.Contains("can't be read", Text("HintText"));
            Press("ExitButton");
        }

        Assert.Equal([3], OwnTracks.Unfinished(LevelBuilder.numberTrack).Select(obstacle => obstacle.obsID));
        Assert.Equal(1, Settings.GetInt($"isProven{LevelBuilder.numberTrack}"));
    }

    [Fact]
    public void A_track_that_cannot_be_deleted_stays_and_the_player_is_told()
    {
        Directory.CreateDirectory(Path.Combine(folder.Path, "customLevel.count2"));
        foreach (var key in new[] { "finishedTutorial", "isMyTrack2", "mytrackamount" })
            Settings.Set(key, 1);
        Workshop.ComeBack();
        Run(0.1f);

        Press("CustomTrackRemove2");
        Press("RemoveClick");

        Assert.Contains("can't be thrown away", Text("NoticeText"));
        Assert.True(Playlist.IsSaved(2));
    }

    [Fact]
    public void A_photograph_fills_its_marble_upright()
    {
        var photo = new Pixels(300, 200);
        for (var i = 0; i < photo.All.Length; i++)
            photo.All[i] = i % 300 < 150 ? Look.Danger : i / 300 < 100 ? Look.Calm : Look.Gold;
        static string Seen(Pixels ball) => string.Concat(new[] { (60, 125), (190, 80), (190, 170), (1, 1) }.Select(at => ball.All[at.Item2 * 250 + at.Item1] switch
        {
            { A: 0 } => '-',
            { B: > 150 } => 'b',
            { G: > 120 } => 'y',
            _ => 'r',
        }));

        Assert.Equal("rby-", Seen(new MarblePicture(photo).Finish()));
        Assert.Equal("ryb-", Seen(new MarblePicture(photo) { isMirrored = true, turn = 180 }.Finish()));
    }
}
