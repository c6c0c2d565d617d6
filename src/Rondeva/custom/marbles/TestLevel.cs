using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>The marble that is being made rolls over the track that was built last, again and again.</summary>
sealed class TestLevel(Setup setup) : StagedRace(setup)
{
    public static void Build(Scene scene)
    {
        var skin = Looks.Customs.NumberOf(Math.Max(1, MarbleEditor.numberMarble));
        var own = new Racer(1, skin, Looks.NoEyes, Looks.TrailOf(skin));
        var track = OwnTracks.Latest is { } slot ? Playlist.Customs.NumberOf(slot) : 1;
        var test = new TestLevel(new(Mode.Elimination)
        {
            Field = [own], Marbles = 1, Theme = Theme.Current,
            Levels = [[track]],
        });
        Look.Ground = test.Setup.Theme.Ground;
        scene.Camera.Parts.Add(test.Cameraman());
        scene.World.Children.Add(new Node("TestCommand") { Parts = { new RaceControls(test), test } });
        scene.Canvas.Children.AddRange(
        [
            new Button("BackTest", "Back to your marble", "icon_back")
            {
                IsWayOut = true, At = new(-80, 1180), Size = new(860, 140), Pressed = { Workshop.ComeBack },
            },
            new Button("RestartClick", icon: "icon_restart") { At = new(440, 1180), Size = new(140), Pressed = { test.RestartClick } },
        ]);
    }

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
}
