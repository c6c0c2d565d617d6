using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>
/// What the player's nudges do in football. A swipe tells only eight directions, so it means what lies about there: the
/// marble runs for the ball, and the ball that it strikes flies at the goal.
/// </summary>
sealed class Striker(Node ball, Vector2 goal) : Component
{
    /// <summary>How fast the nudged marble runs, and the ball that it strikes flies.</summary>
    const float Pace = 8, Shot = 12;

    /// <summary>Seconds after a nudge in which the ball is struck, not only touched.</summary>
    const float Length = 0.8f;

    /// <summary>Of the widest angle between a swipe and what it still means.</summary>
    const float Cosine = 0.7f;

    Vector2 swiped;
    double until;

    public override void Created()
    {
        var swipes = Node.Get<MoveOnSwipe>()!;
        swipes.manaRegenAmount = 70;
        swipes.Nudge = Nudge;
    }

    void Nudge(Vector2 force)
    {
        (swiped, until) = (Vector2.Normalize(new(Math.Sign(force.X), Math.Sign(force.Y))), Clock.Now + Length);
        var (away, drift) = (ball.At - Node.At, ball.Body!.Velocity - Node.Body!.Velocity);
        // Where the ball will be by then.
        var meeting = away;
        for (var guess = 0; guess < 3; guess++)
            meeting = away + drift * Math.Min(1, meeting.Length() / Pace);
        Node.Body.Velocity += Meant(meeting) * Pace;
    }

    public override void Touched(Node other)
    {
        if (other != ball || Clock.Now > until)
            return;
        until = 0;
        Burst.At(ball.At, Look.Emerald, 0.5f, 2);
        ball.Body!.Velocity = Meant(goal - ball.At) * Math.Max(Shot, ball.Body.Velocity.Length());
    }

    Vector2 Meant(Vector2 target) => target != default && Vector2.Dot(Vector2.Normalize(target), swiped) > Cosine ? Vector2.Normalize(target) : swiped;
}
