using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Tests.Races;

public sealed class TrackFiles : IDisposable
{
    readonly TempFolder folder = new();

    public void Dispose()
    {
        TrackLibrary.Folder = TrackLibrary.OwnFolder;
        folder.Dispose();
    }

    void Write(string track)
    {
        TrackLibrary.Folder = folder.Path;
        File.WriteAllText(Path.Combine(folder.Path, "pieces.txt"), "piece post size=0.1\n  peg 0,0 size");
        File.WriteAllText(TrackLibrary.FileOf(1), track);
    }

    /// <summary>Nothing but this track, and something that stands on it.</summary>
    void Open(string track, params Node[] others)
    {
        Write(track);
        Scenes.Register("Trial", scene =>
        {
            Scenes.Copy(TrackLibrary.Load(1)!);
            scene.World.Children.AddRange(others);
        });
        Game.Begin(folder.Path, "Trial");
    }

    [Fact]
    public void Every_track_of_the_game_can_be_read_and_has_a_name()
    {
        // Levels keep their tracks by number, so none may go.
        Assert.Equal(Enumerable.Range(1, Math.Max(50, TrackLibrary.All.Count)), TrackLibrary.All);
        var tracks = TrackLibrary.All.Concat(Enumerable.Range(TrackLibrary.FirstClassic, TrackLibrary.Classics)).ToList();

        foreach (var track in tracks)
            TrackLibrary.Check(track);

        Assert.All(tracks, track => Assert.NotEqual("", TrackLibrary.NameOf(track)));
    }

    [Fact]
    public void The_rails_of_every_track_stand_out_from_the_ground_in_every_theme_and_no_less_when_it_gets_later()
    {
        static float Seen(int track, Theme theme)
        {
            var (rails, light) = (TrackColours.Rails(track, theme).Brightness, TrackColours.Light(track, theme));
            var lit = theme.Ground.Mix(light with { A = 255 }, light.A / 255f);
            return Math.Min(Math.Abs(rails - theme.Ground.Brightness), Math.Abs(rails - lit.Brightness));
        }

        foreach (var (name, theme) in Theme.BuiltIn)
            foreach (var track in TrackLibrary.All)
            {
                Assert.True(Seen(track, theme) > 0.12f, $"{name}, track {track}");
                Assert.All(Enumerable.Range(1, 6), race => Assert.True(Seen(track, theme.At(race)) >= Seen(track, theme), $"{name}, track {track}, race {race}"));
            }
    }

    [Fact]
    public void Every_form_of_every_track_is_filled_to_its_edge_and_no_further()
    {
        static float Area(Vector2[] outline) => Enumerable.Range(0, outline.Length).Sum(i => Vector2.Cross(outline[i], outline[(i + 1) % outline.Length])) / 2;
        static IEnumerable<Form> Forms(Node node) => [.. node.Parts.OfType<Form>(), .. node.Children.SelectMany(Forms)];

        foreach (var track in TrackLibrary.All.Concat(Enumerable.Range(TrackLibrary.FirstClassic, TrackLibrary.Classics)))
            foreach (var outline in Forms(Scenes.Copy(TrackLibrary.Load(track)!)).SelectMany(form => form.Shapes).SelectMany(shape => new[] { shape.Outline(false), shape.Outline(true) })
                .Where(outline => outline.IsFilled))
                Assert.True(Math.Abs(outline.Inside.Select(corner => outline.Points[corner]).Chunk(4).Sum(Area) / Area(outline.Points) - 1) < 0.01f, $"Track {track}, around {outline.Centre}");
    }

    [Theory]
    [InlineData("peg 0,0\npge 0,-1", 2, "pge")]
    [InlineData("peg 0,0\n\n# a comment\nline 0,0 1", 4, "1")]
    [InlineData("repeat 3\n  peg j,0", 2, "j")]
    [InlineData("post 0,0 sizze 1", 1, "sizze")]
    [InlineData("spin 0,0 90\n  spin 0,0 90\n    peg 0,0", 2, "moves")]
    [InlineData("spin 0,0 90\n  toss\n    peg 0,0", 2, "moves")]
    [InlineData("peg 0,0 bounce", 1, "bounce")]
    [InlineData("piece loop\n  loop 0,0\nloop 0,0", 2, "deep")]
    public void A_broken_file_says_which_line_is_wrong(string track, int line, string word)
    {
        Write(track);

        var fault = Assert.Throws<TrackFault>(() => TrackLibrary.Check(1));

        Assert.StartsWith($"01.txt, line {line}:", fault.Message);
        Assert.Contains(word, fault.Message);
        Assert.Null(TrackLibrary.Load(1));
    }

    [Theory]
    [InlineData("line -2.5,-3 -0.8,-3.3 0.5,-3.7 1.2,-4.2 smooth", 0.3f)]
    [InlineData("fill -2.5,-3 -1,-3.2 0,-3.5 1,-3.9 0,-4.5 -1,-4.2 -2.5,-5 smooth", 0.3f)]
    [InlineData("hang 0,-3.5 12\n  line -1.2,-0.1 0,0 1.2,-0.1\n  peg 0,0 0.1", 0.5f)]
    public void A_marble_put_down_anywhere_on_a_gentle_slope_rolls_off(string track, float above)
    {
        for (var x = -1.1f; x < 1; x += 0.1f)
        {
            Open(track, new Node("Marble1") { At = new(x, -3.5f + above), Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic } } });
            Track.Run(10);

            Assert.True(Track.Marble(1).At.Y < -6, $"The marble put down at {x} lies at {Track.Marble(1).At}.");
        }
    }

    [Fact]
    public void A_marble_that_balances_on_a_peg_falls_off_while_it_races()
    {
        var marble = MarbleScript.New(new(1, Looks.Plain, Looks.NoEyes, Colour.White));
        marble.At = new(0.00001f, -2.775f);
        Open("peg 0,-3", marble);

        marble.Get<MarbleScript>()!.Place = 1;
        Track.Run(5);
        Assert.True(marble.At.Y > -3, "A finisher should have fallen asleep.");

        marble.Get<MarbleScript>()!.Place = 0;
        Track.Run(5);
        Assert.True(marble.At.Y < -3, $"It lies at {marble.At}.");
    }

    [Theory]
    [InlineData("fill -1,-1 1,-1 1,-2 -1,-2 paint belt 0.2,0")]
    [InlineData("slide 0,0 0,-0.1 1\n  peg 2,0 0.1\n  fill -1,-1 1,-1 1,-2 -1,-2 paint belt 0.2,0")]
    public void A_wind_pushes_those_that_fall_through_it(string track)
    {
        Open(track, MarbleScript.New(new(1, Looks.Plain, Looks.NoEyes, Colour.White)));

        Track.Run(1);

        Assert.InRange(Track.Marble(1).At.Y, -5.5f, -4);
        Assert.InRange(Track.Marble(1).At.X, 0.5f, 2.3f);
    }

    [Theory]
    [InlineData(new[] { 0, 0, 30, 90 }, 0.5f, 90)]
    [InlineData(new[] { 0, 0, 30, 90 }, 0.74f, 262.8f)]
    [InlineData(new[] { 0, 0, 60, 360 }, 1.5f, 180)]
    [InlineData(new[] { 0, 0, 60, 45, 120, 0 }, 1.5f, 22.5f)]
    public void A_turning_obstacle_goes_on_from_where_its_round_ended(int[] keys, float seconds, float angle)
    {
        var wheel = new Node("Wheel")
        {
            Parts =
            {
                new Body(new Circle(1)),
                new ObstacleAnimation { Angles = [.. keys.Chunk(2).Select(key => new Key<float>(key[0] / 60f, key[1]))] },
            },
        };
        Scenes.Register("Trial", scene => scene.World.Children.Add(wheel));
        Game.Begin(folder.Path, "Trial");

        Track.Run(seconds - 0.001f);

        Assert.Equal(0, MathF.IEEERemainder(wheel.Rotation - angle, 360), 0.1f);
    }

    [Theory]
    [InlineData(0.5f, -7, 315)]
    [InlineData(1.5f, -1, 45)]
    [InlineData(2.5f, -3, 135)]
    [InlineData(5.5f, -1, 45)]
    public void A_round_begun_late_jumps_where_it_ends(float seconds, float height, float angle)
    {
        Open("move 0,0 phase 0.75\n  path 0 0,0 4 0,-8\n  angle 0 0 4 360\n  peg 0,0");

        Track.Run(seconds - 0.001f);

        var obstacle = Scenes.Current.FindAll<ObstacleAnimation>().Single().Node;
        Assert.Equal(height, obstacle.At.Y, 0.1f);
        Assert.Equal(0, MathF.IEEERemainder(obstacle.Rotation - angle, 360), 3f);
    }

    [Theory]
    [InlineData("lever 0,-3 60 200 300\n  line 0,0 1,0", 0, 60)]
    [InlineData("lever 0,-3 -60 200 300\n  line 0,0 1,0", -60, 0)]
    [InlineData("flip\n  lever 0,-3 60 200 300\n    line 0,0 1,0", -60, 0)]
    [InlineData("flip\n  lever 0,-3 -60 200 300 wait 0.2\n    line 0,0 1,0", 0, 60)]
    public void A_lever_goes_there_and_back_on_its_own_side(string track, float least, float most)
    {
        Open(track);
        Track.Run(Clock.StepLength);
        var lever = Scenes.Current.Find<Shuttle>()!.Node;

        for (var round = 0; round < 2; round++)
        {
            List<float> angles = [];
            for (var step = 0; step < 60; step++)
            {
                Track.Run(Clock.StepLength);
                angles.Add(MathF.IEEERemainder(lever.Rotation, 360));
            }

            Assert.Equal(least, angles.Min(), 6f);
            Assert.Equal(most, angles.Max(), 6f);
        }
    }

    [Fact]
    public void A_varied_round_takes_another_time_each_time_for_all_that_it_moves()
    {
        Open("move 0,0 vary 0.5\n  path 0 0,0 1 0,-2 2 0,0\n  angle 0 0 1 90 2 0\n  peg 0,0");
        Track.Run(Clock.StepLength);
        var obstacle = Scenes.Current.Find<ObstacleAnimation>()!.Node;

        List<float> rounds = [];
        var (before, since) = (0f, 0f);
        for (var time = 0f; time < 60; time += Clock.StepLength)
        {
            Track.Run(Clock.StepLength);
            Assert.Equal(obstacle.At.Y * -45, obstacle.Rotation, 0.1f);
            if (before < -1 && obstacle.At.Y >= -1)
            {
                rounds.Add(time - since);
                since = time;
            }
            before = obstacle.At.Y;
        }

        Assert.All(rounds.Skip(1), round => Assert.InRange(round, 1.3f, 4.1f));
        Assert.True(rounds.Max() > rounds.Skip(1).Min() * 1.5f);
    }

    [Fact]
    public void What_is_drawn_anew_differs_from_race_to_race_and_is_alike_for_one_draw()
    {
        Write("spin 0,-3 90 vary 0.5 anew\n  line 0,0 1,0\nmove 0,-6\n  sweep 0 0 1 90 2 0\n  line 0,0 1,0");
        (float Angle, float Sweep, int Way) Race(int seed)
        {
            Scenes.Register("Trial", _ => Scenes.Copy(TrackLibrary.Load(1, new(seed))!));
            Game.Begin(folder.Path, "Trial");
            Track.Run(Clock.StepLength);
            var (wheel, arm) = (Scenes.Current.FindAll<ObstacleAnimation>().First().Node, Scenes.Current.FindAll<ObstacleAnimation>().Last().Node);
            var before = wheel.Rotation;
            Track.Run(0.2f);
            return (MathF.Round(wheel.Rotation, 2), MathF.Round(arm.Rotation, 2), MathF.Sign(MathF.IEEERemainder(wheel.Rotation - before, 360)));
        }

        var races = Enumerable.Range(1, 12).Select(Race).ToList();

        Assert.Equal(races, Enumerable.Range(1, 12).Select(Race));
        Assert.Equal(12, races.DistinctBy(race => race.Angle).Count());
        Assert.Equal([-1, 1], races.Select(race => race.Way).Distinct().Order());
    }

    [Fact]
    public void A_toss_puts_all_that_it_holds_on_one_side_and_leaves_nothing_on_the_other()
    {
        List<int> sides = [];
        for (var seed = 1; seed <= 12; seed++)
        {
            Chance.Seed(seed);
            Node Marble(int side) => new("Marble" + (side + 2)) { At = new(side, -2), Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic } } };
            Open("toss\n  line 0.5,-3 1,-3.2 1.5,-3\n  spin 1,-6 90\n    line 0,0 0.2,0", Marble(-1), Marble(1));
            Track.Run(2);

            var side = MathF.Sign(Scenes.Current.Find<ObstacleAnimation>()!.Node.At.X);
            Assert.Single(Scenes.Current.FindAll<ObstacleAnimation>());
            Assert.InRange(Track.Marble(side + 2).At.Y, -3.2f, -2.8f);
            Assert.True(Track.Marble(2 - side).At.Y < -8);
            sides.Add(side);
        }

        Assert.Equal([-1, 1], sides.Distinct().Order());
    }

    [Fact]
    public void What_moves_together_stays_together_though_each_race_finds_it_at_another_moment_and_pace()
    {
        var races = Enumerable.Range(1, 12).Select(seed =>
        {
            Chance.Seed(seed);
            Open("together 0.4\n  repeat 2\n    move 0,0 phase i/2\n      path 0 0,0 1 0,-2 2 0,0\n      peg 0,0");
            Track.Run(Clock.StepLength);
            var parts = Scenes.Current.FindAll<ObstacleAnimation>().Select(part => part.Node).ToArray();
            var first = parts[0].At.Y;
            for (var second = 0; second < 60; second++)
            {
                Track.Run(1);
                Assert.Equal(-2, parts[0].At.Y + parts[1].At.Y, 0.05f);
            }
            return (MathF.Round(first, 2), MathF.Round(parts[0].At.Y, 2));
        }).ToList();

        Assert.True(races.Distinct().Count() > 8);
    }

    [Fact]
    public void A_door_told_to_begin_soon_is_never_found_further_on()
    {
        var spots = Enumerable.Range(1, 12).Select(seed =>
        {
            Chance.Seed(seed);
            Open("together 0 0.5\n  move 1,0\n    path 0 0,0 10 0,-10 20 0,0\n    peg 0,0");
            Track.Run(Clock.StepLength);
            return Scenes.Current.Find<ObstacleAnimation>()!.Node.At.Y;
        }).ToList();

        Assert.All(spots, spot => Assert.InRange(spot, -0.55f, 0));
        Assert.True(spots.Distinct().Count() > 1);
    }

    [Fact]
    public void What_passes_comes_in_again_from_the_right()
    {
        Write("pass 0,-4.325\n  peg 0,0");
        Scenes.Register("Trial", _ => Scenes.Copy(TrackLibrary.Load(1)!, new(0, -17)));
        Game.Begin(folder.Path, "Trial");
        Track.Run(4);

        var box = Scenes.Current.Find<BoxScript>()!.Node;
        Assert.InRange(box.At.X, 8, 10.85f);
        Assert.Equal(-4.325f, box.At.Y, 0.001f);
    }

    /// <summary>A snake of many parts would fall apart.</summary>
    [Fact]
    public void Parts_of_one_round_stay_together_for_as_long_as_a_race_lasts()
    {
        static Node Part(params int[] frames) => new()
        {
            Parts =
            {
                new Body(new Circle(0.1f)),
                new ObstacleAnimation { Path = [.. frames.Select(frame => new Key<Vector2>(frame / 60f, new(0, Math.Min(frame, 181 - frame))))] },
            },
        };
        // The same way up and down, with more keys on one of them.
        var (plain, rich) = (Part(0, 90, 91, 181), Part(0, 13, 37, 50, 90, 91, 101, 128, 131, 181));
        Scenes.Register("Trial", scene => scene.World.Children.AddRange([plain, rich]));
        Game.Begin(folder.Path, "Trial");

        for (var second = 0; second < 200; second++)
        {
            Track.Run(1);
            Assert.Equal(plain.At.Y, rich.At.Y, 0.01f);
        }
    }

    /// <summary>Swept back at once, it would throw marbles about.</summary>
    [Fact]
    public void A_spinner_of_the_pitch_never_leaps()
    {
        var spinner = new Node
        {
            Parts =
            {
                new Body(new Circle(1)),
                new ObstacleAnimation { Sweeps = [new(0, 0), new(2, 200)] },
            },
        };
        Scenes.Register("Trial", scene => scene.World.Children.Add(spinner));
        Game.Begin(folder.Path, "Trial");
        Track.Run(0.1f);

        for (var step = 0; step < 2000; step++)
        {
            var before = spinner.Rotation;
            Track.Run(0.02f);
            Assert.InRange(Math.Abs(MathF.IEEERemainder(spinner.Rotation - before, 360)), 0.1f, 3.2f);
        }
    }
}
