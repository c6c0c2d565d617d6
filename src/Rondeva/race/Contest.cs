using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>The race or match that a scene holds. Marbles tell it what happens to them, and it decides what that means.</summary>
public abstract class Contest : Component
{
    static Contest? current;

    /// <summary>None in a scene that only shows marbles.</summary>
    public static Contest? Current => current.Exists() ? current : null;

    /// <summary>How fast a marble may go while no boost has lifted the limit.</summary>
    public virtual float SpeedCap => 7;

    public override void Created() => current = this;

    /// <summary>The marble has begun to touch something.</summary>
    public virtual void Touched(MarbleScript marble, Node other) { }

    /// <summary>Asked in every frame, for every marble.</summary>
    public virtual void Watch(MarbleScript marble) { }

    /// <summary>The start gate has let the marbles go.</summary>
    public virtual void GateOpened() { }
}
