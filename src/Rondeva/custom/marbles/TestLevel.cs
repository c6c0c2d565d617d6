using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>The marble that is being made rolls over the track that was built last and one of the game's own, again and again.</summary>
sealed class TestLevel(Setup setup) : StagedRace(setup)
{
    public static void Build(Scene scene)
    {
        var skin = Looks.Customs.NumberOf(Math.Max(1, MarbleEditor.numberMarble));
        var own = new Racer(1, skin, Looks.NoEyes, Looks.TrailOf(skin));
        // Few begin with a track that is full. After it comes one that is.
        int[] tracks = OwnTracks.Latest is { } slot ? [Playlist.Customs.NumberOf(slot), 1] : [1];
        var test = new TestLevel(new(Mode.Elimination)
        {
            Field = [own], Marbles = 1, Theme = Theme.Current, Levels = [tracks],
        });
        Look.Ground = test.Setup.Theme.Ground;
        scene.Camera.Parts.Add(test.Cameraman());
        scene.World.Children.Add(new Node("TestCommand") { Parts = { new RaceControls(test), test } });
        scene.Approach = 1;
        scene.Canvas.Children.AddRange(
        [
            new Twin(test),
            InCorner(-1, new("BackTest", icon: "icon_back") { Tip = "Back to your marble", IsWayOut = true, Pressed = { Workshop.ComeBack } }),
            InCorner(1, new("RestartClick", icon: "icon_restart") { Tip = "Once more", Pressed = { test.RestartClick } }),
        ]);
    }

    /// <summary>Of the window, where it hides no marble.</summary>
    static Button InCorner(int side, Button button) => button.Follows(it =>
    {
        it.Size = new(128);
        it.At = it.Scene!.CanvasSize / 2 + new Vector2(it.Scene.Beside, 0) - new Vector2(Look.Touch);
        it.At *= new Vector2(side, 1);
    });

    /// <summary>A lost marble comes back where it started.</summary>
    protected override Venue Venue { get; } = Venue.Stacked with { Top = 3.2f };

    protected override Starter CloseGate() => Starter.CloseForTrial(Venue.Gate);

    public override void Started()
    {
        base.Started();
        StartRace(Setup.Field);
    }

    protected override void Dress(Node marble, Racer racer) => marble.Get<Sprite>()!.Picture = MarbleEditor.Preview;

    protected override void EndRace() => StartRace(Setup.Field);

    /// <summary>The same marble beside the track, so large that its picture can be seen. It rolls as the small one does.</summary>
    sealed class Twin(TestLevel test) : Control
    {
        public override void Draw(Painter painter)
        {
            var wide = Math.Min(0.8f * Scene!.Beside, 0.5f * Scene.CanvasSize.Y);
            if (wide < 300 || test.Runner(1) is not { } marble || MarbleEditor.Preview is not { } picture)
                return;
            var at = new Vector2(-(Scene.CanvasSize.X + Scene.Beside) / 2, 0);
            painter.Draw("ui_circle", at, new(wide + 20), 0, Look.PanelEdge);
            painter.Draw(picture, at, new(wide), marble.Node.Angle);
        }
    }
}
