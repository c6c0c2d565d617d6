using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>A box that travels left along a lane of its track and comes in again from the right.</summary>
public sealed class BoxScript : Component
{
    const float Speed = 3;

    static readonly Vector2 lane = new(10.85f, -4.325f), upperLane = new(10.85f, 2.425f);

    /// <summary>The lane's left end. The solver tells of no contact between two bodies that can't be pushed, so this one could be.</summary>
    public static Node Stopper() => new()
    {
        Tag = "Stopper1", At = lane * new Vector2(-1, 1),
        Parts = { new Body(new Circle(0.5f)) { Trigger = true, Kind = BodyKind.Dynamic, Falls = false, Sleeps = false } },
    };

    public override void Step() => Node.At -= new Vector2(Speed * Clock.StepLength, 0);

    public override void Entered(Node other)
    {
        if (other.Tag == "Stopper1")
            Node.At = lane;
        else if (other.Tag == "Stopper2")
            Node.At = upperLane;
    }
}
