using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Pushes marbles: on every step of contact under the tag "VelocityStay", once under "VelocityEnter".</summary>
public sealed class ObstacleVelocity(Vector2 push, float fast) : Component
{
    public Vector2 Push => push;

    /// <summary>Seconds for which a pushed marble may go far faster than others.</summary>
    public float Fast => fast;
}
