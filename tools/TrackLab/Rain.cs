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

    /// <summary>False when a marble was left behind.</summary>
    public static bool Run(int track, int marbles, int runs, int seed)
    {
        var top = Field.VenueOf(track).Track;
        List<(Vector2 At, bool HasMoved)> left = [];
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
            left.AddRange(Field.Laps.Where(lap => lap.Finished is null)
                .Select(lap => (lap.Node.At - new Vector2(0, top), Vector2.Distance(lap.Node.At, lap.Start) > MarbleScript.Width)));
        }
        Console.WriteLine($"{track,4} {TrackLibrary.NameOf(track),-22} {(left.Count == 0 ? "all" : $"-{left.Count}"),6}");
        foreach (var place in left.GroupBy(marble => (X: MathF.Round(marble.At.X * 4) / 4, Y: MathF.Round(marble.At.Y * 4) / 4)).OrderByDescending(place => place.Count()).Take(6))
            Console.WriteLine($"      {place.Count()} at {place.Key.X:0.00},{place.Key.Y:0.00}{(place.Any(marble => marble.HasMoved) ? "" : ", where they were dropped")}");
        return left.Count == 0;
    }

    /// <summary>Somewhere on the track, outside everything solid.</summary>
    static Vector2 Free(float top)
    {
        const float Reach = MarbleScript.Width / 2;
        Fixture[] solids = [.. Scenes.Current.Bodies.World.BodyList.SelectMany(body => body.FixtureList).Where(fixture => !fixture.IsSensor)];
        while (true)
        {
            Vector2 at = new(Chance.Float(Reach - Walls.Inner, Walls.Inner - Reach), top + Chance.Float(Lowest, 0));
            if (!Enumerable.Range(0, 9).Select(i => at + (i == 8 ? default : Reach * new Vector2(MathF.Cos(i * MathF.PI / 4), MathF.Sin(i * MathF.PI / 4))))
                .Any(point => solids.Any(solid => Holds(solid, point))))
                return at;
        }
    }

    static bool Holds(Fixture solid, Vector2 at)
    {
        var point = at.ToSolver();
        return solid.TestPoint(ref point);
    }

    public static void Head() => Console.WriteLine("   # name                   through");
}
