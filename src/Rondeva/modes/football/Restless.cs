using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Whoever has stood still for long runs for the ball.</summary>
sealed class Restless(Node ball) : Component
{
    const float Patience = 6;
    const float Speed = 2.5f;

    float still;

    public override void Step()
    {
        var body = Node.Body!;
        still = body.Velocity.Length() < 0.3f ? still + Clock.StepLength : 0;
        if (still < Patience || ball.At == Node.At)
            return;
        body.Velocity = Vector2.Normalize(ball.At - Node.At) * Speed;
        still = 0;
    }
}
