using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Bench;

/// <summary>The game's own marbles on its own tracks, in a race without an end: whoever reaches the finish starts again.</summary>
sealed class Trial : TrackRace
{
    // Belts, and wheels that turn evenly: a bare copy lacks hinges, and its moving parts keep the speed that they had.
    static readonly int[] tracks = [5, 14, 21, 46, 38];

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
