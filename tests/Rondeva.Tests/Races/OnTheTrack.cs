using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;
using static Rondeva.Tests.Races.Track;

namespace Rondeva.Tests.Races;

public sealed class OnTheTrack
{
    [Fact]
    public void A_finisher_that_gets_out_of_the_pen_neither_counts_again_nor_races_again()
    {
        using var track = new Track(Mode.Elimination, ("eliminationMarbles", 20));
        Finish(7);

        Finish(7);
        Marble(7).At = new(4, -3);
        Run(0.1f);

        Assert.Equal(1, Running.Through);
        Assert.True(Marble(7).At.Y < Running.Level.Finish);
    }

    [Theory]
    [InlineData(0, 0.5f)]
    [InlineData(1, -16.5f)]
    public void A_lost_marble_comes_back_at_the_top_or_at_its_checkpoint(int checkpoints, float height)
    {
        using var track = new Track(Mode.Elimination, ("trackCheckpointElimination", checkpoints), ("eliminationLevel1_1", 1001), ("eliminationLevel1_2", 1002));
        var marble = Marble(9);
        marble.At = new(0, -16.5f);
        Run(0.04f);

        marble.At = new(3, -20);
        Run(0.02f);

        Assert.InRange(marble.At.Y, height - 0.2f, height);
        Assert.InRange(marble.At.X, -0.5f, 0.5f);
    }

    [Fact]
    public void A_boost_lifts_the_limit_of_a_scene_for_its_time_and_gives_it_back()
    {
        Scenes.Register("Trial", scene =>
        {
            scene.Bodies.Gravity = default;
            scene.World.Children.Add(new Node { Parts = { new Pitch() } });
            scene.World.Children.Add(MarbleScript.New(new(1, Looks.Plain, Looks.NoEyes, Colour.White)));
            scene.World.Children.Add(new Node
            {
                At = new(0, -0.3f), Tag = "VelocityEnter",
                Parts = { new Body(Polygon.Box(1, 0.2f)), new ObstacleVelocity(new(0, 100), 0.5f) },
            });
        });
        using var folder = new TempFolder();
        Game.Begin(folder.Path, "Trial");
        Run(0.04f);
        var body = Marble(1).Body!;

        body.Velocity = new(0, -8);
        Run(0.2f);
        Assert.True(body.Velocity.Length() > 25);
        Run(0.6f);

        Assert.Equal(20, body.Velocity.Length(), 2);
    }

    sealed class Pitch() : Contest(new(Mode.Football))
    {
        public override float SpeedCap => 20;
    }

    /// <summary>In a wide window it stands nearer.</summary>
    [Theory]
    [InlineData(562, 1)]
    [InlineData(1920, 1.66f)]
    public void The_camera_keeps_a_boosted_marble_in_sight_and_stops_at_the_finish(int width, float nearness)
    {
        Scenes.Window = new(width, 1000);
        using var track = new Track(Mode.Elimination, ("eliminationLevel1_1", 1001), ("eliminationLevel1_2", 1002), ("eliminationLevel1_3", 1003));
        Scenes.Window = default;
        var (finish, camera) = (Running.Level.Finish, Scenes.Current.Camera);
        Assert.Equal(Camera.HalfHeight / nearness, camera.Reach, 2);
        Assert.Equal(Camera.HalfHeight, camera.At.Y + camera.Reach, 3);
        Scenes.Current.Find<Starter>()!.Die();
        Run(0.5f);

        for (var height = -1f; height > finish + 0.5f; height -= 1.2f)
        {
            Drop(1, height);
            Run(0.02f);
            Assert.InRange(height - camera.At.Y, -camera.Reach, camera.Reach);
        }

        Assert.InRange(camera.At.Y - camera.Reach, finish, finish + 1);
    }

    [Fact]
    public void A_near_view_shows_the_whole_gate_until_it_opens_and_then_what_comes()
    {
        Scenes.Window = new(1920, 1000);
        using var track = new Track(Mode.Elimination);
        Scenes.Window = default;
        var camera = Scenes.Current.Camera;
        (Marble(1).Body!.Kind, Marble(1).At) = (BodyKind.Fixed, new(0, 2.7f));
        Run(0.5f);
        Assert.Equal(Camera.HalfHeight, camera.At.Y + camera.Reach, 3);

        Scenes.Current.Find<Starter>()!.Die();
        Run(0.3f);
        Assert.InRange(camera.At.Y + camera.Reach, 4, 4.7f);
        Marble(1).At = new(0, 1);
        Run(1);

        Assert.InRange(camera.At.Y - camera.Reach, -4.5f, -3.5f);
    }

    [Fact]
    public void A_window_made_wide_before_the_start_shows_watchers_the_whole_gate()
    {
        using var track = new Track(Mode.Elimination, ("spectatorElimination", 1));
        var camera = Scenes.Current.Camera;

        Scenes.Window = new(1920, 1000);
        Scenes.Current.Fit();
        Scenes.Window = default;
        Run(2);

        Assert.Equal(Camera.HalfHeight, camera.At.Y + camera.Reach, 1);
    }

    [Theory]
    [InlineData(1, 6)]
    [InlineData(8, 30)]
    public void Marbles_that_are_freed_and_stuck_again_at_once_are_helped_again_soon(float freed, float seconds)
    {
        using var track = new Track(Mode.Elimination, ("eliminationMarbles", 5));
        Scenes.Current.Find<Starter>()!.Die();
        foreach (var marble in Scenes.Current.FindAll<MarbleScript>())
            (marble.Node.Body!.Kind, marble.Node.At) = (BodyKind.Fixed, new(0, -marble.Number));
        Run(31);
        Assert.True(Running.IsStuck);

        Marble(5).At -= new Vector2(0, freed);
        Run(seconds - 3);
        Assert.False(Running.IsStuck);
        Run(6);

        Assert.True(Running.IsStuck);
    }

    [Fact]
    public void A_watcher_takes_the_view_by_dragging_and_not_by_a_tap()
    {
        using var track = new Track(Mode.Elimination, ("spectatorElimination", 1), ("eliminationLevel1_1", 1001), ("eliminationLevel1_2", 1002));
        Drop(5, -6);
        Run(0.3f);

        Pointer.Report(new(0, -600), true);
        Run(0.1f);
        Tap();
        Run(1);
        Assert.InRange(Scenes.Current.Camera.At.Y - Marble(5).At.Y, 0, Camera.HalfHeight);
        Pointer.Report(default, true);
        Run(0.02f);
        Drag(new(0, -600), new(0, -600));
        var height = Scenes.Current.Camera.At.Y;
        Run(1);

        Assert.Equal(height, Scenes.Current.Camera.At.Y, 3);
    }

    [Fact]
    public void A_race_can_be_the_first_thing_that_is_ever_started()
    {
        using var folder = new TempFolder();
        Game.Begin(folder.Path, "Elimination");
        Run(0.1f);

        Assert.True(Scenes.Current.FindAll<MarbleScript>().DistinctBy(marble => marble.Racer.Skin).Count() > 100);
    }

    /// <summary>More places than marbles would keep it running for ever.</summary>
    [Fact]
    public void A_race_can_end_whatever_is_stored()
    {
        using var track = new Track(Mode.Elimination, ("eliminationMarbles", 500));

        Assert.Equal(110, Running.Wanted);
    }

    /// <summary>In half seconds, give or take a little. Nobody can time a nudge by the clock alone.</summary>
    [Theory]
    [InlineData(1, 0.4f, 0.9f)]
    [InlineData(6, 2.5f, 3.5f)]
    [InlineData(12, 5.5f, 6.5f)]
    public void The_gate_opens_about_when_the_player_wants_it(int setting, float soonest, float latest)
    {
        using var track = new Track(Mode.Elimination, ("countdownTime", setting));
        var time = 0.1f;
        for (; Scenes.Current.Find<Starter>() is not null && time < 10; time += 0.02f)
            Run(0.02f);
        Assert.InRange(time, soonest, latest + 0.1f);
    }

    [Fact]
    public void The_player_always_sees_who_is_ahead_and_as_which_one_the_own_marble_lies()
    {
        using var track = new Track(Mode.Elimination, ("eliminationMarbles", 5), ("eliminationEliminations", 3));
        Assert.False(IsSeen("FirstPlace"));
        Scenes.Current.Find<Starter>()!.Die();
        foreach (var marble in Scenes.Current.FindAll<MarbleScript>())
            (marble.Node.Body!.Kind, marble.Node.At) = (BodyKind.Fixed, new(0, -marble.Number));
        Run(0.5f);
        Assert.Equal(("#1", "#5"), (Text("FirstPlace"), Text("OwnPlace")));

        Marble(1).At = new(1, -8);
        Run(0.5f);

        Assert.Equal(("", "#1"), (Text("FirstPlace"), Text("OwnPlace")));

        // So close, the crown stays, and nobody is second with it.
        Marble(2).At = new(0, -8.2f);
        Run(0.5f);
        Assert.Equal(("", "#1"), (Text("FirstPlace"), Text("OwnPlace")));

        Marble(2).At = new(0, -9);
        Run(0.5f);
        Assert.Equal(("#1", "#2"), (Text("FirstPlace"), Text("OwnPlace")));
    }

    /// <summary>In a narrow window, one with some room beside the stage, and one with much.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(100)]
    [InlineData(1600)]
    public void Places_hide_no_marble_at_the_wall(float beside)
    {
        using var track = new Track(Mode.Elimination);
        Scenes.Current.Find<Starter>()!.Die();
        Scenes.Current.Beside = beside;
        Run(2);

        var wall = Scenes.Current.OnCanvas(new(-Walls.Inner, Scenes.Current.Camera.At.Y)).At.X;
        foreach (var place in new[] { "FirstPlace", "OwnPlace" })
        {
            var plate = (Panel)Scenes.Find(place)!.Parent!;
            Assert.True(plate.Position.X + plate.Size.X * plate.Scale.X / 2 < wall + 3);
        }
    }

    [Fact]
    public void A_nudge_takes_a_full_bar()
    {
        using var track = new Track(Mode.Elimination);
        var marble = Drop(1, -5);
        Running.Steered!.manaAmount = 99;
        Keys.Arrows("Up");
        Run(0.02f);
        Assert.True(marble.Velocity.Y < 0);

        Running.Steered!.manaAmount = MoveOnSwipe.manaMax;
        Keys.Arrows("Up");
        Run(0.04f);

        Assert.True(marble.Velocity.Y > 3);
        Assert.True(Running.Steered!.manaAmount < 5);
    }

    [Fact]
    public void Only_a_double_tap_of_a_watcher_throws_the_marbles_up()
    {
        using var track = new Track(Mode.Elimination, ("spectatorElimination", 1), ("eliminationMarbles", 5));
        var marble = Drop(5, -5);

        Tap();
        Run(0.4f);
        Tap();
        var falling = marble.Velocity.Y;
        Assert.True(falling < -4);
        Tap();
        Run(0.02f);

        Assert.True(marble.Velocity.Y > falling + 3);
    }

    [Fact]
    public void A_pause_keeps_the_chosen_speed()
    {
        using var track = new Track(Mode.Battle, ("spectatorBattle", 1));

        Press("SpeedButton");
        Press("PauseClick");
        Assert.Equal(0, Clock.Scale);
        Press("ResumeClick");

        Assert.Equal(2, Clock.Scale);
    }

    /// <summary>The buttons can still be pressed in the frame in which the last one comes through.</summary>
    [Fact]
    public void A_pause_in_the_moment_of_the_finish_doesnt_keep_the_race_from_ending()
    {
        using var track = new Track(Mode.Battle);
        var controls = Scenes.Current.Find<RaceControls>()!;
        Drop(2, Running.Level.Finish + 0.15f);
        while (controls.View == View.Race)
            Run(0.02f);

        controls.PauseClick();
        controls.SpeedClick();
        Assert.Equal(0, Clock.Scale);
        Run(1);

        Assert.True(IsSeen("NextStageButton"));
    }

    [Fact]
    public void Back_to_the_start_leaves_finishers_and_a_pause_as_they_are()
    {
        using var track = new Track(Mode.Elimination, ("spectatorElimination", 1), ("eliminationLevel1_1", 1001), ("eliminationLevel1_2", 1002));
        Finish(3);
        Drop(5, -20);
        Run(0.5f);

        Press("PauseClick");
        Press("RestartClick");

        Assert.True(IsSeen("PauseUI"));
        Assert.Contains("again", ((Button)Scenes.Find("RestartClick")!).Text);
        Assert.True(Marble(5).At.Y > 0.9f && Marble(3).At.Y < Running.Level.LowestView.Y);
        Assert.Equal(0, Scenes.Current.Camera.At.Y);
    }

    [Fact]
    public void The_wheel_moves_the_view_of_a_race_that_is_watched()
    {
        using var track = new Track(Mode.Elimination, ("spectatorElimination", 1), ("eliminationLevel1_1", 1001), ("eliminationLevel1_2", 1002));
        Pointer.Report(new(0, -600), false);
        Run(0.1f);

        Pointer.Roll(-4);
        Run(1);

        Assert.InRange(Scenes.Current.Camera.At.Y, -7, -5);
    }

    [Theory]
    [InlineData(1, new[] { 1, 2, 3, 1, 2 })]
    [InlineData(0, new[] { 1, 2, 3, 3, 3 })]
    public void Levels_follow_each_other_and_start_again_or_stay(int loop, int[] levels)
    {
        using var track = new Track(Mode.League, ("leagueRounds", 5), ("leagueLevelsAmount", 3), ("trackLoopLeague", loop), ("spectatorLeague", 1),
            ("leagueLevel1_1", 1001), ("leagueLevel2_1", 1002), ("leagueLevel3_1", 1003));

        foreach (var level in levels)
        {
            Assert.True(IsSeen($"customTrack{level}(Clone)"));
            Press("RandomButton");
            if (IsSeen("NextStageButton"))
                Press("NextStageButton");
        }
    }
}
