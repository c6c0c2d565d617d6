using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>What the lab remembers of a marble's race.</summary>
sealed class Lap(Vector2 start) : Component
{
    public readonly Vector2 Start = start;
    public float? Began, Finished;
    public int TimesBack;

    Vector2 rest = start;
    float since;

    public override void Step()
    {
        // The first track reaches up to here.
        if (Began is null && Node.At.Y < 0.25f)
            Began = Field.Time;
        if (Vector2.Distance(Node.At, rest) > 0.1f || Field.Time < 0 || (Field.Time - since > 1 && InQueue))
            EndRest();
    }

    bool InQueue => Field.Laps.Count(lap => lap.Finished is null && Vector2.Distance(lap.Node.At, Node.At) < MarbleScript.Width * 1.2f) > 2;

    /// <summary>A marble may wait in a queue, but nothing on a track should hold one by itself.</summary>
    public void EndRest()
    {
        if (Field.Time - since > 5)
            Field.Rests.Add((rest, Field.Time - since));
        (rest, since) = (Node.At, Field.Time);
    }
}

/// <summary>The rules of a race, and a count of what went wrong.</summary>
sealed class LabRace(Setup setup) : TrackRace(setup)
{
    public override void Touched(MarbleScript marble, Node other)
    {
        if (other.Tag == "Killer")
            marble.Node.Get<Lap>()!.TimesBack++;
        base.Touched(marble, other);
    }

    public override void Watch(MarbleScript marble)
    {
        if (Math.Abs(marble.Node.At.X) > Walls.Inner)
            Field.Escapes++;
        base.Watch(marble);
    }

    protected override void Finished(MarbleScript marble)
    {
        marble.Node.Get<Lap>()!.Finished = Field.Time;
        marble.Node.Remove();
    }
}
