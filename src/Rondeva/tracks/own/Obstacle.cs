using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Does what the player has set for an obstacle: it follows its path, turns, and pushes marbles.</summary>
public sealed class Obstacle(ObstacleData data) : Component
{
    const float DegreesASecond = 25;

    /// <summary>A push of 5 weighs as much as half of one in the tracks that come with the game.</summary>
    const float Force = 0.1f;

    int next = 1;
    bool isReturning, beginsAnew;
    float resting;

    int turned;
    bool isTurningBack, hasTurned;
    float pausing;

    public override void Step()
    {
        if (data.isMovement && data.coordinates.Count > 1)
            Move();
        if (data.isRotation && !hasTurned)
            Turn();
    }

    public override void Touching(Node other)
    {
        if (data.isVelocity && other.Tag == "Marble")
            other.Body!.Push(new Vector2(data.velocityHor, data.velocityVer) * Force);
    }

    void Move()
    {
        // At once: sweeping back would throw every marble on the way.
        if (beginsAnew)
        {
            (Node.At, beginsAnew, next, resting) = (data.coordinates[0], false, 1, data.movementPause);
            return;
        }
        if (resting > 0)
        {
            resting -= Clock.StepLength;
            return;
        }
        if (next >= data.coordinates.Count)
            return;
        var (goal, reach) = (data.coordinates[next], data.movementSpeed * Clock.StepLength);
        var way = goal - Node.At;
        if (way.Length() > reach)
            goal = Node.At + way * (reach / way.Length());
        else
            Arrive(data.coordinates.Count - 1);
        Node.Body!.MoveTo(Node.Parent!.ToWorld(goal));
    }

    void Arrive(int last)
    {
        if (isReturning && next == 0)
            (isReturning, next, resting) = (false, 1, data.movementPause);
        else if (isReturning)
            next--;
        else if (next < last || data.movementMode is not (1 or 2))
            next++;
        else if (data.movementMode == 2)
            (isReturning, next) = (true, last - 1);
        else
            beginsAnew = true;
    }

    void Turn()
    {
        if (pausing > 0)
        {
            pausing -= Clock.StepLength;
            return;
        }
        var isForward = data.rotationMode switch { 1 => false, 2 => true, 3 => isTurningBack, _ => data.rotationForward };
        Node.Body!.TurnTo(Node.Rotation + (isForward ? 1 : -1) * DegreesASecond * data.rotationSpeed * Clock.StepLength);
        // Whole steps, so that a turn there and back ends where it began.
        if (++turned < MathF.Round(data.rotationTime / Clock.StepLength))
            return;
        turned = 0;
        isTurningBack = data.rotationMode == 3 && !isTurningBack;
        hasTurned = data.rotationMode is < 1 or > 3;
        if (!isTurningBack)
            pausing = data.rotationPause;
    }
}
