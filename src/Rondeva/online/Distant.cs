using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Online;

/// <summary>
/// Another player's marble. It is shown a moment late, between two sightings, and can push the own marble. Only
/// its speed is ever set: a marble that is put somewhere throws whatever lies there.
/// </summary>
sealed class Distant(Func<double> clock) : Component
{
    /// <summary>Seconds between two sightings that a game sends.</summary>
    public const double Interval = 0.05;
    const double Longest = 0.25;
    const float Jump = 2;

    /// <summary>Units a second: a little more than any marble rolls, to catch up. A faster one would be a blow to whatever lies there.</summary>
    const float Fastest = 9;

    /// <summary>Seconds for which it may touch the player's marble in one race. Then it passes through, as it would only hold it up.</summary>
    const float Shoving = 1.5f;

    /// <summary>Seconds that a throw upwards counts for. Among honest players it is rare.</summary>
    const float Throw = 0.5f;

    readonly List<Sighting> known = [];
    float touched;

    /// <summary>Seconds that sightings take to come here, as the slowest lately did.</summary>
    double trip = Interval;

    /// <summary>Seconds that it is shown late, so that mostly two sightings are known to stand between. A bad line needs more.</summary>
    double late = 2 * Interval;

    public static Node New(Racer racer, Vector2 at, bool hasTrail, Func<double> clock)
    {
        var marble = MarbleScript.NewGhost(racer, hasTrail);
        marble.At = at;
        marble.Parts.Add(new Distant(clock));
        marble.Children.Add(new Node { Parts = { new NameTag(racer.Number) { Layer = 12 } } });
        return marble;
    }

    /// <summary>Only the newest counts: others have been overtaken on their way.</summary>
    public void Hear(Sighting sighting)
    {
        if (known.Count > 0 && sighting.Time <= known[^1].Time)
            return;
        trip = Math.Clamp(clock() - sighting.Time, trip - 0.0005, Longest - Interval);
        known.Add(sighting);
        if (known.Count > 20)
            known.RemoveAt(0);
    }

    /// <summary>A new race: it may push again.</summary>
    public void Begin()
    {
        touched = 0;
        Node.Body!.IsPassed = false;
    }

    public override void Touched(Node other) => Push(other.Body!.Velocity.Y > 1 ? Throw : 0);

    public override void Touching(Node other) => Push(Clock.StepLength);

    void Push(float seconds)
    {
        if ((touched += seconds) > Shoving)
            Node.Body!.IsPassed = true;
    }

    public override void Step()
    {
        var body = Node.Body!;
        if (known.Count == 0)
        {
            // Nothing would stop it once it was pushed.
            body.Velocity = default;
            return;
        }
        // Time runs a little slower or faster for it until the delay is right.
        late += Math.Clamp(trip + Interval - late, -0.002, 0.002);
        var (at, angle) = Where(clock() - late);
        var way = at - Node.At;
        if (way.Length() > Jump)
        {
            Node.At = at;
            body.Velocity = default;
            return;
        }
        var velocity = way / Clock.StepLength * 0.5f;
        body.Velocity = velocity * Math.Min(1, Fastest / Math.Max(velocity.Length(), 1));
        body.Spin = MathF.IEEERemainder(angle - Node.Rotation, 360) / Clock.StepLength * 0.5f;
    }

    (Vector2 At, float Angle) Where(double time)
    {
        var next = known.FindIndex(sighting => sighting.Time >= time);
        if (next > 0)
        {
            var (before, after) = (known[next - 1], known[next]);
            var part = (float)((time - before.Time) / (after.Time - before.Time));
            return (Vector2.Lerp(before.At, after.At, part), before.Angle + MathF.IEEERemainder(after.Angle - before.Angle, 360) * part);
        }
        // It rolls on as it last did, for as long as that is a fair guess.
        var last = next == 0 ? known[0] : known[^1];
        return (last.At + last.Velocity * (float)Math.Clamp(time - last.Time, 0, Longest), last.Angle);
    }
}
