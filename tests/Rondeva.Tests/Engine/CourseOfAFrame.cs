using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

/// <summary>What everything else relies on: when things are called, and what is gone when it is gone.</summary>
public sealed class CourseOfAFrame : IDisposable
{
    readonly TempFolder folder = new();
    readonly List<string> told = [];

    public void Dispose() => folder.Dispose();

    void Open(Action<Scene> build)
    {
        Scenes.Register("Trial", build);
        Game.Begin(folder.Path, "Trial");
        Game.Frame(0);
    }

    [Fact]
    public void A_pause_set_inside_a_step_stops_the_solver_and_the_second_step_of_the_frame()
    {
        var ball = new Node("Ball") { Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic } } };
        Open(scene => scene.World.Children.AddRange([ball, new Node { Parts = { new Watcher { OnStep = () => { told.Add("step"); Clock.Scale = 0; } } } }]));
        Clock.Scale = 2;

        Game.Frame(0.0201f);
        Game.Frame(0.0201f);

        Assert.Equal(["step"], told);
        Assert.Equal(Vector2.Zero, ball.Position);
    }

    [Fact]
    public void Double_speed_means_twice_as_many_steps_of_the_same_length()
    {
        Open(scene => scene.World.Children.Add(new Node { Parts = { new Watcher { OnStep = () => told.Add(Clock.Delta.ToString("0.00")) } } }));
        Clock.Scale = 2;

        Game.Frame(0.0201f);

        Assert.Equal(["0.02", "0.02"], told);
    }

    [Fact]
    public void A_scene_asked_for_in_a_handler_opens_once_after_it_and_before_the_next_step()
    {
        Scenes.Register("Next", scene => told.Add("built"));
        Open(scene => scene.World.Children.Add(new Node
        {
            Parts = { new Watcher { OnStep = () => { Scenes.Load("Next"); Scenes.Load("Next"); told.Add(Scenes.Name); } } },
        }));

        Game.Frame(0.1f);
        Game.Frame(0.1f);

        Assert.Equal(["Trial", "built"], told);
        Assert.Equal("Next", Scenes.Name);
    }

    [Fact]
    public void All_nodes_stand_before_the_first_is_created_and_all_are_created_before_the_first_starts()
    {
        Open(scene => scene.World.Children.AddRange([
            new Node("One") { Parts = { Reporter("one", () => scene.Find("Two") is not null) } },
            new Node("Two") { Parts = { Reporter("two", () => scene.Find("One") is not null), Reporter("two again", () => true) } }]));

        Game.Frame(0.01f);

        Assert.Equal(["one created True", "two created True", "two again created True", "one started", "two started", "two again started"], told);
    }

    [Fact]
    public void A_copy_starts_only_after_its_maker_has_set_it_up()
    {
        var template = new Template("Marble", () => new Node { Parts = { new Watcher { OnStarted = node => told.Add(node.Name) } } });
        Open(scene => scene.World.Children.Add(new Node
        {
            Parts = { new Watcher { OnFrame = () => { if (told.Count == 0) { var copy = Scenes.Copy(template); told.Add(copy.Name); copy.Name = "Marble7"; } } } },
        }));

        Game.Frame(0.01f);

        Assert.Equal(["Marble(Clone)", "Marble7"], told);
    }

    [Fact]
    public void A_copy_made_in_a_step_has_started_before_it_touches_anything()
    {
        var template = new Template("Ball", () => new Node
        {
            Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic }, new Watcher { OnStarted = _ => told.Add("started"), OnTouched = _ => told.Add("touched") } },
        });
        Open(scene => scene.World.Children.AddRange([
            new Node { Parts = { new Body(Polygon.Box(4, 1)) } },
            new Node { Parts = { new Watcher { OnStep = () => { if (told.Count == 0) Scenes.Copy(template, new(0, 0.6f)); } } } }]));

        for (var i = 0; i < 10; i++)
            Game.Frame(0.02f);

        Assert.Equal(["started", "touched"], told);
    }

    [Fact]
    public void A_removed_node_is_gone_from_searches_contacts_and_references_at_once()
    {
        Node? floor = null, ball = null;
        Open(scene =>
        {
            floor = new Node("Floor") { Tag = "Ground", Parts = { new Body(Polygon.Box(4, 1)) } };
            ball = new Node("Ball")
            {
                At = new(0, 0.7f),
                Parts =
                {
                    new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic },
                    new Watcher { OnTouched = other => { told.Add("first"); other.Remove(); other.Tag = "Hit"; } },
                    new Watcher { OnTouched = _ => told.Add("second"), OnTouching = _ => told.Add("touching") },
                },
            };
            scene.World.Children.AddRange([floor, ball]);
        });

        for (var i = 0; i < 60; i++)
            Game.Frame(0.02f);

        Assert.Equal(["first"], told);
        Assert.False(floor.Exists());
        Assert.False(floor!.Body.Exists());
        Assert.Null(Scenes.Find("Floor"));
        Assert.Empty(Scenes.Current.Tagged("Ground"));
        Assert.Empty(Scenes.Current.Tagged("Hit"));
        Assert.True(ball!.Position.Y < -3);
    }

    [Fact]
    public void What_is_removed_while_its_scene_is_built_leaves_nothing_behind()
    {
        Open(scene =>
        {
            var block = new Node { Parts = { new Body(Polygon.Box(4, 1)) } };
            scene.World.Children.Add(block);
            block.Remove();
        });

        Assert.Empty(Scenes.Current.Bodies.World.BodyList);
    }

    [Fact]
    public void A_hidden_node_rests_until_it_is_shown()
    {
        var node = new Node { Shown = false, Parts = { new Watcher { OnStarted = _ => told.Add("started"), OnFrame = () => told.Add("frame") } } };
        Open(scene => scene.World.Children.Add(node));
        Game.Frame(0.01f);
        Assert.Empty(told);

        node.Shown = true;
        Game.Frame(0.01f);

        Assert.Equal(["started", "frame"], told);
    }

    [Theory]
    [InlineData(5, "opened")]
    [InlineData(30, "opened", "bought")]
    public void A_double_click_presses_nothing_that_its_first_click_has_brought(int frames, params string[] expected)
    {
        var offer = new Button("Offer") { At = new(60, 0), Shown = false, Pressed = { () => told.Add("bought") } };
        var door = new Button("Door");
        door.Pressed.Add(() => { told.Add("opened"); (door.Shown, offer.Shown) = (false, true); });
        Open(scene => scene.Canvas.Children.AddRange([door, offer]));

        for (var press = 0; press < 2; press++)
            for (var frame = 0; frame < frames; frame++)
            {
                Pointer.Report(default, frame == 0);
                Game.Frame(0.02f);
            }

        Assert.Equal(expected, told);
    }

    Watcher Reporter(string name, Func<bool> seesOther) => new()
    {
        OnCreated = () => told.Add($"{name} created {seesOther()}"),
        OnStarted = _ => told.Add($"{name} started"),
    };
}

sealed class Watcher : Component
{
    public Action? OnCreated, OnStep, OnFrame;
    public Action<Node>? OnStarted, OnTouched, OnTouching;

    public override void Created() => OnCreated?.Invoke();
    public override void Started() => OnStarted?.Invoke(Node);
    public override void Step() => OnStep?.Invoke();
    public override void Frame() => OnFrame?.Invoke();
    public override void Touched(Node other) => OnTouched?.Invoke(other);
    public override void Touching(Node other) => OnTouching?.Invoke(other);
}
