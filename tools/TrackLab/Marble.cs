using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>Follows the rules of the game's marbles, and remembers its own race.</summary>
sealed class Marble(int start) : Component
{
    const float Cap = 7, BoostedCap = 70;

    public readonly int Start = start;
    public float? Finished;
    public int TimesBack;
    float cap = Cap;
    float boosted;
    float checkpoint = 0.5f;

    public static Node Make(int start, Vector2 at) => new("Marble" + (start + 1))
    {
        At = at,
        Parts = { new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic }, new Marble(start) },
    };

    public override void Step()
    {
        if (Math.Abs(Node.At.X) > Walls.Inner)
        {
            Field.Escapes++;
            Back();
        }
        boosted -= Clock.StepLength;
        if (boosted < 0)
            cap = Cap;
        var velocity = Node.Body!.Velocity;
        if (velocity.Length() > cap)
            Node.Body.Velocity = velocity * (cap / velocity.Length());
    }

    public override void Entered(Node other)
    {
        if (other.Tag == "Checkpoint")
            checkpoint = other.Position.Y;
    }

    public override void Touched(Node other)
    {
        if (other.Tag == "VelocityEnter")
            Boost(other);
        if (other.Tag == "Killer")
            Back();
    }

    public override void Touching(Node other)
    {
        if (other.Tag == "VelocityStay")
            Boost(other);
    }

    void Boost(Node other)
    {
        var values = other.Get<ObstacleVelocity>()!;
        Node.Body!.Push(new(values.horizontalVelocity, values.verticalVelocity));
        if (values.removeMaxSpeed)
            (cap, boosted) = (BoostedCap, values.removeMaxTime);
    }

    void Back()
    {
        TimesBack++;
        Node.At = new(Chance.Float(-0.5f, 0.5f), Field.Checkpoints ? checkpoint : 0.5f);
        Node.Body!.Velocity = default;
    }
}
