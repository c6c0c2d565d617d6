using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;
using Group = Rondeva.Engine.Group;

namespace Rondeva.Custom;

/// <summary>The track editor: the stretch with its gate and finish, and the tools around it.</summary>
static class LevelBuilderScene
{
    const float Top = 1195;

    public static void Build(Scene scene)
    {
        var setup = Setup.Of(Mode.Elimination);
        var trial = new Trial(setup, Playlist.Customs.NumberOf(LevelBuilder.numberTrack));
        var builder = new LevelBuilder(trial);
        var hand = new Hand(builder, trial);
        Look.Ground = setup.Theme.Ground;
        scene.Approach = 1;
        scene.Camera.Background = TrackColours.Ground(Playlist.Customs.NumberOf(LevelBuilder.numberTrack), setup.Theme);
        scene.World.Children.Add(new Node("LevelBuilder")
        {
            Parts = { trial, builder, hand, new Guides(builder) { Layer = -4 }, new Handles(builder) { Layer = 30 } },
        });
        var menu = new EditMenu(builder);
        var hint = Hint(builder, hand, trial);
        scene.Canvas.Children.AddRange(
        [
            AddMenu.Build(builder),
            new Group
            {
                Children =
                {
                    new Panel("Toolbar").Follows(it =>
                    {
                        var low = Top - (hint.Shown ? 182 : 92);
                        (it.At, it.Size) = Desk.IsBeside ? Desk.Ground(Desk.Right) : Area.Between(1400, low, 1480);
                    }),
                    new Button("ExitButton", icon: "icon_back") { At = new(-630, Top), Size = new(128), Pressed = { builder.ExitClick } }
                        .Beside(() => Desk.Row(Desk.Left, 0, Desk.Head, 0, Desk.Corner))
                        // The list of obstacles has one of its own.
                        .Follows(it => it.IsWayOut = !builder.IsAdding),
                    new Button("CameraButton", icon: "level_camera") { At = new(-474, Top), Size = new(128), Pressed = { hand.CameraClick } }
                        .Beside(() => Desk.Row(Desk.Right, 176, 130, 1 - Desk.Corner))
                        .Follows(it => (it.IsSelected, it.Shown) = (hand.OnlyLooks, !Desk.IsBeside || !builder.IsTrying)),
                    new Button("PlayButton", "Try it") { At = new(-102, Top), Size = new(560, 128), Pressed = { builder.PlayClick } }
                        .Beside(() => Desk.Row(Desk.Right, 0, 160))
                        .Follows(it =>
                        {
                            (it.Text, it.Icon, it.Colour) = builder.IsTrying
                                ? ("Go on building", "icon_edit", Look.Emerald)
                                : ("Try it", "icon_play", Look.Calm);
                        }),
                    new Button("RestartButton", icon: "icon_restart") { At = new(270, Top), Size = new(128), Pressed = { trial.Reset } }
                        .Beside(() => Desk.Row(Desk.Right, 176, 130, 1 - Desk.Corner))
                        .Follows(it => it.Shown = builder.IsTrying),
                    new Button("AddMoreButton", icon: "icon_plus")
                    {
                        At = new(270, Top), Size = new(128), Colour = Look.Emerald, Pressed = { () => builder.IsAdding = true },
                    }.Follows(it => it.Shown = !builder.IsTrying && !Desk.IsBeside),
                    new Button("SaveButton", "Save", "icon_save") { At = new(528, Top), Size = new(332, 128), Pressed = { builder.SaveClick } }
                        .Beside(() => Desk.Row(Desk.Right, 176, 130, 0, 1 - Desk.Corner)),
                },
            }.Follows(it => it.Shown = !builder.IsAsking || Desk.IsBeside),
            hint,
            new Button("AddButton", "Add an obstacle", "icon_plus")
            {
                At = new(0, -1170), Size = new(900, 170), Colour = Look.Emerald, TextHeight = Look.Heading, Pressed = { () => builder.IsAdding = true },
            }
                .Follows(it => it.Shown = !builder.IsAsking && !builder.IsTrying && !builder.IsAdding && builder.Selected is null && !Desk.IsBeside),
            menu.Build(),
            new Overview(builder, hand, trial, menu),
            Asking(builder),
        ]);
    }

    /// <summary>Says in a line what can be done now.</summary>
    static Control Hint(LevelBuilder builder, Hand hand, Trial trial)
    {
        var text = new Label("HintText") { Height = Look.Small, Width = 1300 };
        return new Panel("Hint") { At = new(0, Top - 124), Size = new(1390, 78), HasShadow = false, TakesPointer = false, Children = { text } }.Beside(() => Desk.Row(Desk.Right, 322, EditMenu.Under - 322 - Desk.Gap)).Follows(it =>
        {
            (text.Width, text.Wraps) = (it.Size.X - (Desk.IsBeside ? 40 : 90), Desk.IsBeside);
            text.Text = builder.Fault != "" ? builder.Fault
                : builder.IsTrying ? trial.IsRunning ? $"{trial.Through} of {trial.Wanted} marbles through" : $"All {trial.Wanted} marbles are through!"
                : hand.OnlyLooks ? "Drag to look up and down. Obstacles stay where they are."
                : builder.Selected is null ? builder.Obstacles.Count == 0 ? "Marbles fall from the gate. Give them something to hit!"
                : "Press an obstacle to change it. Drag the ground to look further down."
                : builder.Tool switch
                {
                    Tool.Rotate => "Drag the ring to turn it",
                    Tool.MovementAnimation when builder.Selected.Data.coordinates.Count == 0 => "Add a point to make it move",
                    Tool.MovementAnimation => "Drag the points: this is the way it goes",
                    Tool.Move => "Drag it where you want it. Drag the ground to look further down.",
                    _ => Desk.IsBeside ? builder.Selected.Form.Name : "",
                };
            it.Colour = builder.Fault != "" ? Look.Danger : Desk.IsBeside && builder.IsTrying && !trial.IsRunning ? Look.Emerald : Look.Field;
            it.Shown = text.Text != "" && (!builder.IsAsking || Desk.IsBeside);
        });
    }

    static Control Asking(LevelBuilder builder)
    {
        Label Note(string text, string name = "") => new(name, text) { Height = Look.Small, Width = 1000, Size = new(1000, 60), Colour = Look.SoftText };
        var card = new Panel("SaveMenu") { Size = new(1180, 0), Corner = 72 };
        Control[] rows =
        [
            new Label("", "Is your track finished?") { Height = Look.Heading, Size = new(1000, 100), Width = 1040 },
            Note("No marble has come through it yet!", "UnprovenText").Follows(it => (it.Shown, it.Colour) = (!builder.IsProven, Look.Gold)),
            new Button("SaveMenuClick", "Save it", "icon_check") { Size = new(900, 176), Colour = Look.Emerald, Pressed = { builder.SaveMenuClick } },
            Note("Then you can race on it, but no longer change it."),
            new Button("ResumeClick", "Go on building", "icon_edit") { IsWayOut = true, Size = new(900, 150), Pressed = { builder.ResumeClick } },
            new Button("MenuClick", "Finish it later", "icon_home") { Size = new(900, 150), Pressed = { builder.MenuClick } },
            Note("").Follows(it => (it.Text, it.Colour) = builder.Fault != "" ? (builder.Fault, Look.Gold) : ("It waits for you as it is now.", Look.SoftText)),
            new Button("LeaveClick", "Leave without saving", "icon_door") { Size = new(900, 150), Colour = Look.Danger, Pressed = { Workshop.ComeBack } }
                .Follows(it => it.Shown = builder.IsStuck),
            Note("", "LostText")
                .Follows(it =>
                {
                    it.Shown = builder.IsStuck;
                    it.Text = OwnTracks.HasUnfinished(LevelBuilder.numberTrack)
                        ? "Your last changes are lost then."
                        : "All that you have built here is lost then.";
                }),
        ];
        card.Children.AddRange(rows);
        card.Follows(_ => card.Stack(rows.Where(row => row.Shown)));
        return new Group { Children = { new Shade(), card } }.Follows(it => it.Shown = builder.IsAsking);
    }
}
