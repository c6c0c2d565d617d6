using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Bench;

/// <summary>The game's own marbles on its own tracks, in a race without an end: whoever reaches the finish starts again.</summary>
sealed class Trial : TrackRace
{
    // Belts, pendulums, carousels, flippers and plain slopes; nothing that hangs on a hinge, which a bare copy would lack.
    static readonly int[] tracks = [2, 12, 14, 11, 13];

    public static void Build(Scene scene, int marbles)
    {
        var playlist = new Playlist("bench");
        for (var segment = 1; segment <= tracks.Length; segment++)
            playlist[1, segment] = tracks[segment - 1];
        (MainMenu.isTrail.Value, MainMenu.isEyes.Value) = (2, 2);
        scene.World.Children.Add(new Node { Parts = { new Trial() } });
        Level.Load(playlist, 1);
        for (var marble = 1; marble <= marbles; marble++)
            scene.World.Children.Add(Marbles.New(marble, marble, 1 + marble % 52, Colour.Hex(marble * 54321)));
        foreach (var marble in scene.FindAll<MarbleScript>())
            marble.Node.At = new(Chance.Float(-2, 2), Chance.Float(-70, 0));
    }

    protected override void Finished(MarbleScript marble)
    {
        finished[marble.Number] = false;
        marble.Return(0.5f);
    }
}
