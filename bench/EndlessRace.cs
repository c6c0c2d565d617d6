using Rondeva;
using Rondeva.Engine;
using Rondeva.Race;

namespace Bench;

/// <summary>The game's own marbles on its own tracks, in a race without an end: whoever reaches the finish starts again.</summary>
sealed class EndlessRace() : TrackRace(new(Mode.Elimination) { Levels = [tracks], Theme = Theme.Of(1) })
{
    // Belts, and wheels that turn evenly: a bare copy lacks hinges, and its moving parts keep the speed that they had.
    static readonly int[] tracks = [5, 14, 21, 46, 38];

    public static void Build(Scene scene, int marbles)
    {
        var race = new EndlessRace();
        scene.World.Children.Add(new Node { Parts = { race } });
        race.Lay(0);
        for (var number = 1; number <= marbles; number++)
        {
            var marble = MarbleScript.New(new(number, Looks.Valid(number), 1 + number % 52, Colour.Hex(number * 54321)));
            marble.At = new(Chance.Float(-2, 2), Chance.Float(-70, 0));
            scene.World.Children.Add(marble);
        }
    }

    protected override void Finished(MarbleScript marble)
    {
        marble.Place = 0;
        marble.Return(0.5f);
    }
}
