using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Looks at the world.</summary>
public sealed class Camera() : Node("Camera")
{
    /// <summary>Half the height that it sees, unless a scene wants another.</summary>
    public const float HalfHeight = 5;

    Vector2 before;
    Colour? ground;

    /// <summary>Half the height that this one sees, in units of the world.</summary>
    public float Reach { get => field / (Scene?.Nearness ?? 1); set; } = HalfHeight;

    /// <summary>What stands behind everything.</summary>
    public Colour Background { get; set; } = new(30, 28, 49);

    /// <summary>What things lie on: the background, unless there is light or a lawn on it.</summary>
    public Colour Ground { get => ground ?? Background; set => ground = value; }

    /// <summary>Stands there at once, as under a hand that drags the view. Moved in steps, it glides.</summary>
    public void Put(Vector2 at) => before = At = at;

    internal void Remember() => before = At;

    /// <summary>Between two steps the picture glides, but a jump is a jump.</summary>
    internal Vector2 DrawnAt => Vector2.DistanceSquared(before, At) > 1 ? At : Vector2.Lerp(before, At, Clock.Between);
}
