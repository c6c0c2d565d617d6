using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Turns a body steadily.</summary>
public sealed class Spin(float degreesASecond) : Component
{
    public override void Started() => Node.Body!.Kind = BodyKind.Kinematic;

    public override void Step() => Node.Body!.TurnTo(Node.Rotation + degreesASecond * Clock.StepLength);
}
