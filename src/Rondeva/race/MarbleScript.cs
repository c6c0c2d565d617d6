using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>A marble that races by itself: boosts push it, checkpoints are remembered, and no marble goes faster than it may.</summary>
public sealed class MarbleScript : Component
{
    const float LiftedCap = 70;

    /// <summary>The marble that an end panel shows as the winner.</summary>
    public static MarbleScript? CommandFinishedMarble;

    /// <summary>The height at which the marble comes back if it gets lost.</summary>
    public Vector2 lastCheckpointPosition = new(0, 0.5f);

    public float maxspeed;

    float lifted;

    /// <summary>Its place in the line-up, from 1; also the number in its name.</summary>
    public int Number { get; init; }

    public int Skin { get; init; }

    /// <summary>100 is none.</summary>
    public int Eyes { get; init; }

    public Colour Trail { get; init; }

    static float BaseCap => Contest.Current?.SpeedCap ?? 7;

    public override void Started() => maxspeed = BaseCap;

    public override void Step()
    {
        if (lifted > 0)
            lifted -= Clock.StepLength;
        else
            maxspeed = BaseCap;
        var body = Node.Body!;
        var speed = body.Velocity.Length();
        if (speed > maxspeed)
            body.Velocity *= maxspeed / speed;
    }

    public override void Frame() => Contest.Current?.Watch(this);

    public override void Touched(Node other)
    {
        if (other.Tag == "VelocityEnter")
            Boost(other);
        Contest.Current?.Touched(this, other);
    }

    public override void Touching(Node other)
    {
        if (other.Tag == "VelocityStay")
            Boost(other);
    }

    public override void Entered(Node other)
    {
        if (other.Tag == "Checkpoint")
            lastCheckpointPosition = other.Position;
    }

    void Boost(Node obstacle)
    {
        if (obstacle.Get<ObstacleVelocity>() is not { } boost)
            return;
        Node.Body!.Push(new(boost.horizontalVelocity, boost.verticalVelocity));
        if (boost.removeMaxSpeed)
            (maxspeed, lifted) = (LiftedCap, boost.removeMaxTime);
    }

    /// <summary>Puts a lost marble back into the middle of the track.</summary>
    public void Return(float height)
    {
        Node.At = new(Chance.Float(-0.5f, 0.5f), height);
        Node.Body!.Velocity = default;
    }
}
