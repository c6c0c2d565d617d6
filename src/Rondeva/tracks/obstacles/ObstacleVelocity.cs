using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>What a boost gives to a marble: on every step of contact under the tag "VelocityStay", once under "VelocityEnter".</summary>
public sealed class ObstacleVelocity : Component
{
    public float verticalVelocity;
    public float horizontalVelocity;

    /// <summary>For some seconds after the contact the marble may go far faster than others.</summary>
    public bool removeMaxSpeed;
    public float removeMaxTime;
}
