using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>A box that travels left along a lane and comes in again from the right.</summary>
public sealed class BoxScript : Component
{
    const float Speed = 3;

    public override void Step() => Node.Position -= new Vector2(Speed * Clock.StepLength, 0);

    public override void Entered(Node other)
    {
        if (other.Tag == "Stopper1")
            Node.Position = new(10.85f, -4.325f);
        else if (other.Tag == "Stopper2")
            Node.Position = new(10.85f, 2.425f);
    }
}
