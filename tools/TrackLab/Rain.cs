using System.Numerics;
using nkast.Aether.Physics2D.Dynamics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>
/// Drops single marbles all over a track, which pass through each other. In a race the next ones free whoever has found
/// a trap, mostly; here nobody does.
/// </summary>
static class Rain
{
    const float Patience = 60, Lowest = -15;
    const int StepsBetweenKicks = 25;

    /// <summary>False when a marble found a trap. A hollow that not even kicks lead out of is none: nobody gets in.</summary>
    public static bool Run(int track, int marbles, int runs, int seed)
    {
        var top = Field.VenueOf(track).Track;
        var (trapped, enclosed) = (new List<Vector2>(), 0);
        for (var run = 0; run < runs; run++)
        {
            Field.Open([track], 0, seed + run);
            // One in each step, so that what moves is found at many moments.
            while (Field.Laps.Count < marbles)
            {
                Field.Laps.Add(Field.Single(Field.Laps.Count + 1, Free(top)).Get<Lap>()!);
                Field.Step();
            }
            Field.Run(Field.Time + Patience);
            (Lap Lap, Vector2 At)[] left = [.. Field.Laps.Where(lap => lap.Finished is null).Select(lap => (lap, lap.Node.At - new Vector2(0, top)))];
            Field.Run(Field.Time + Patience, () =>
            {
                foreach (var (lap, _) in left)
                    if (lap.Finished is null && Chance.Int(0, StepsBetweenKicks) == 0)
                        lap.Node.Body!.Velocity = 7 * Towards(Chance.Float(0, MathF.Tau));
            });
            trapped.AddRange(left.Where(marble => marble.Lap.Finished is not null).Select(marble => marble.At));
            enclosed += left.Count(marble => marble.Lap.Finished is null);
        }
        Console.WriteLine($"{track,4} {TrackLibrary.NameOf(track),-22} {(trapped.Count == 0 ? "none" : trapped.Count),7} {enclosed,8}");
        foreach (var spot in trapped.GroupBy(at => (MathF.Round(at.X * 4), MathF.Round(at.Y * 4))).OrderByDescending(spot => spot.Count()).Take(6))
            Console.WriteLine($"      {spot.Count()} at {spot.First().X:0.00},{spot.First().Y:0.00}");
        return trapped.Count == 0;
    }

    /// <summary>Somewhere on the track, outside everything solid.</summary>
    static Vector2 Free(float top)
    {
        const float Reach = MarbleScript.Width / 2;
        Fixture[] solids = [.. Scenes.Current.Bodies.World.BodyList.SelectMany(body => body.FixtureList).Where(fixture => !fixture.IsSensor)];
        while (true)
        {
            Vector2 at = new(Chance.Float(Reach - Walls.Inner, Walls.Inner - Reach), top + Chance.Float(Lowest, 0));
            if (!Enumerable.Range(0, 9).Select(i => i == 8 ? at : at + Reach * Towards(i * MathF.PI / 4))
                .Any(point => solids.Any(solid => Contains(solid, point))))
                return at;
        }
    }

    static Vector2 Towards(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    static bool Contains(Fixture solid, Vector2 at)
    {
        var point = at.ToSolver();
        return solid.TestPoint(ref point);
    }

    public static void Head() => Console.WriteLine("   # name                   trapped enclosed");
}
