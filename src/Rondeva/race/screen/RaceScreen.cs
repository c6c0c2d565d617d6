using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Race;

/// <summary>What every race and match shows over its marbles, on upright and on lying screens.</summary>
public static class RaceScreen
{
    /// <summary>From the screen's edges to the middle of the buttons in its corner.</summary>
    const float Edge = 80;

    /// <summary>Puts a contest into its scene. A mode adds what only it shows.</summary>
    public static void Build(Scene scene, Contest contest, params Control[] more) => Build(scene, contest, new(110, scene.CanvasSize.Y / 2 - Edge), more);

    /// <summary>A race in which nothing but the place counts.</summary>
    public static void BuildChase(Scene scene, StagedRace race, params Control[] more) => Build(scene, race, [new Chase(race), .. more]);

    /// <param name="mana">Where the mana bar stands.</param>
    public static void Build(Scene scene, Contest contest, Vector2 mana, params Control[] more)
    {
        var controls = new RaceControls(contest);
        var reward = new RewardCommand { Reward = () => contest.Reward };
        scene.Camera.Background = Look.Ground = contest.Setup.Theme.Ground;
        if (contest.Cameraman() is { } cameraman)
        {
            scene.Camera.Parts.Add(cameraman);
            // Into the room that scores and buttons leave on both sides.
            scene.Approach = 1.25f;
        }
        scene.World.Children.Add(new Node(contest.GetType().Name) { Parts = { controls, reward, contest } });
        scene.Canvas.Children.AddRange(
        [
            AtTop(
                // Not larger in a wide window: a near gate leaves less room below it.
                new Label("countdownText") { At = new(0, scene.Lying ? 0 : -215), Shown = false, IsRaised = true, Colour = Look.Gold }
                    .Follows(it => it.Height = 620 / scene.Zoom)),
            // Between the gate and the countdown.
            new Label { Height = Look.Heading, OverWorld = true }
                .Follows(it => (it.Text, it.At) = (controls.View == View.Race ? contest.Announcement : "", scene.OnCanvas(new(0, 0.45f)).At)),
            Race(scene, controls, contest, mana),
            Pause(controls, contest),
            EndPanel.New(controls),
            .. more,
        ]);
    }

    /// <summary>Keeps things as far below the upper edge as they are in an upright window.</summary>
    public static Group AtTop(params Control[] things)
    {
        var group = new Group();
        group.Children.AddRange(things);
        return group.Follows(it => it.At = new(0, it.Scene!.CanvasSize.Y * (1 - it.Scene.Zoom) / 2));
    }

    /// <summary>Where there is room beside an upright stage, things go there, and hide no marble.</summary>
    /// <param name="way">To their place there.</param>
    /// <param name="left">Their left end. With less room they shrink towards it, as small as scores are. None for buttons, which keep their size.</param>
    /// <param name="things">All that go together.</param>
    public static Group OffTrack(Vector2 way, Vector2? left, params Control[] things)
    {
        var group = new Group();
        group.Children.AddRange(things);
        return group.Follows(it =>
        {
            var room = it.Scene!.Lying ? 0 : ScoreBar.Room(it.Scene);
            var size = room > 0 && left is not null ? room : 1;
            (it.Scale, it.At) = (new(size), room > 0 ? way + (1 - size) * (left ?? default) : default);
        });
    }

    static bool HasSides(Scene scene) => !scene.Lying && ScoreBar.HasRoom(scene);

    /// <summary>Stands at the lower edge while there is something to say.</summary>
    public static Panel Hint(string name, Func<string> text)
    {
        var label = new Label { Height = Look.Small, Wraps = true };
        return new Panel(name) { TakesPointer = false, Children = { label } }.Follows(it =>
        {
            var (x, size) = HasSides(it.Scene!) ? (-ScoreBar.Middle(it.Scene!), new Vector2(ScoreBar.Wide - 40, 180)) : (0, new(1300, 110));
            (it.At, it.Size, label.Width) = (new(x, 55 + (size.Y - it.Scene!.CanvasSize.Y) / 2), size, size.X - 60);
            (label.Text, it.Shown) = (text(), text() != "");
        });
    }

    static Group Race(Scene scene, RaceControls controls, Contest contest, Vector2 mana)
    {
        var corner = scene.CanvasSize / 2 - new Vector2(Edge);
        var quota = corner with { X = 130 - scene.CanvasSize.X / 2 };
        // Along the edge that has room: beside a track, or above a field.
        var next = scene.Lying ? new Vector2(140, 0) : new Vector2(0, 140);
        Button Small(int index, string name, string icon, Action pressed, bool isWayOut = false, string tip = "") =>
            new(name, icon: icon) { Tip = tip, IsWayOut = isWayOut, At = corner - next * index, Size = new(Look.Touch), Pressed = { pressed } };
        return new Group("RaceUI")
        {
            Children =
            {
                AtTop(
                    OffTrack(new(230, 0), null,
                        Small(0, "PauseClick", "icon_pause", controls.PauseClick, true),
                        Small(1, "SpeedButton", "new_2x", controls.SpeedClick).Follows(it =>
                        {
                            it.Shown = contest.CanHurry;
                            it.Icon = controls.Speed == 1 ? "new_2x" : "new_1x";
                        }),
                        Small(2, "RandomButton", "icon_flag", contest.RandomClick, tip: $"To the end of this {contest.Mode.RaceWord}")
                            .Follows(it => it.Shown = contest.CanHurry || contest.IsStuck)),
                    // Below them, where a race that is only watched has its other buttons.
                    OffTrack(new(1013, -140), mana - new Vector2(ManaBar.Width / 2, 0), ManaBar.New(contest, mana)),
                    OffTrack(new(1560, 0), quota, new QuotaCounter(contest, quota).Panel)),
                new PlayerPointer.Above(),
                Hint("StuckHint", () => contest.IsStuck ? "The marbles are stuck. Double click to toss them, or let the flag decide." : ""),
            },
        }.Follows(it => it.Shown = controls.View == View.Race);
    }

    static Group Pause(RaceControls controls, Contest contest)
    {
        // The marbles go back behind the card, where hardly anybody sees it.
        var restarted = double.NegativeInfinity;
        Control[] rows =
        [
            new Label { Height = Look.Title, Size = new(740, 130) }.Follows(it => it.Text = contest.NoPause ?? "Paused"),
            new Button("ResumeClick", "Resume", "icon_play")
            {
                IsWayOut = true, Size = new(740, 176), Colour = Look.Emerald, Pressed = { controls.ResumeClick },
            },
            new Button("RestartClick") { Size = new(740, 150), Pressed = { contest.RestartClick, () => restarted = Clock.RealNow } }
                .Follows(it => (it.Text, it.Icon) = Clock.RealNow - restarted < 2.5 ? ("At the start again", "icon_check") : ("Back to the start", "icon_restart")),
            new Button("MenuClick", "Menu", "icon_home") { Size = new(740, 150), Pressed = { controls.MenuClick } },
        ];
        var card = new Panel("PauseCard") { At = new(0, -80), Size = new(940, 0), Corner = 72 };
        // The player's marble waits on the card, as at the end.
        var own = new Marble { Size = new(400), IsAlive = true };
        card.Children.AddRange([.. rows, own]);
        // Before a race there is nothing to start again. Among friends the card stays as it is while races end and begin below it.
        card.Follows(_ =>
        {
            rows[2].Shown = controls.Paused == View.Race || contest.NoPause is not null;
            card.Stack(rows.Where(row => row.Shown));
            own.Wear(contest.Steered?.Node.Get<MarbleScript>()?.Racer);
            own.At = new(0, card.Size.Y / 2 + 130);
        });
        return new Group("PauseUI") { Children = { new Shade(), card } }.Follows(it => it.Shown = controls.View == View.Pause);
    }
}
