using System.Numerics;

namespace Rondeva.Tracks;

/// <summary>An obstacle that the player has placed: all that is kept of it. The names are those of its file.</summary>
public sealed record ObstacleData
{
    public const int MostPoints = 100;
    public const float Smallest = 0.1f, Largest = 5;

    /// <summary>Where the middle of an obstacle may stand: neither in the gate nor in the finish.</summary>
    public static readonly Vector2 Lowest = new(-Walls.Inner, -15.5f), Highest = new(Walls.Inner, 1.25f);

    /// <summary>What can be set, and so all that a file may ask for.</summary>
    public static readonly (float From, float To) HorizontalPush = (-5, 5), VerticalPush = (0, 10), Speed = (0.2f, 6), Pause = (0, 5), TurnSpeed = (0.2f, 12),
        TurnTime = (0.1f, 10);

    /// <summary>Its place in the catalogue.</summary>
    public int obsID;

    public Vector2 position;

    /// <summary>Degrees, more than -180 and up to 180.</summary>
    public float rotation;

    /// <summary>Less than nothing is mirrored.</summary>
    public Vector2 scale = Vector2.One;

    public bool isVelocity;
    public float velocityHor;
    public float velocityVer = 5;

    public bool isRotation;
    public float rotationAngle;

    /// <summary>1 is 25 degrees a second.</summary>
    public float rotationSpeed = 3;
    public float rotationPause;

    /// <summary>1 clockwise, 2 counter-clockwise, 3 there and back.</summary>
    public int rotationMode = 1;
    public float rotationTime = 2;
    public bool rotationForward;

    public bool isMovement;
    public float movementSpeed = 1.5f;
    public float movementPause = 0.5f;

    /// <summary>1 begins anew at the first point, 2 goes there and back.</summary>
    public int movementMode = 2;
    public bool movementForward = true;

    /// <summary>The path, which begins where the obstacle stands.</summary>
    public List<Vector2> coordinates = [];

    public bool isKiller;

    public bool Moves => isRotation || isMovement && coordinates.Count > 1;

    public ObstacleData Copy() => this with { coordinates = [.. coordinates] };

    /// <summary>Goes to another place, and the path goes along. It stops where a point of the path would leave the track, so the path keeps its form.</summary>
    public void MoveTo(Vector2 at)
    {
        Vector2[] all = [position, .. coordinates];
        var way = Vector2.Clamp(at - position, Lowest - all.Aggregate(Vector2.Min), Highest - all.Aggregate(Vector2.Max));
        position += way;
        coordinates = [.. coordinates.Select(point => point + way)];
    }

    /// <summary>The first point is where the obstacle stands.</summary>
    public void MovePoint(int point, Vector2 to)
    {
        coordinates[point] = Inside(to);
        position = coordinates[0];
    }

    /// <summary>The nearest place where the middle of an obstacle may stand.</summary>
    public static Vector2 Inside(Vector2 at) => Vector2.Clamp(at, Lowest, Highest);

    public static float Folded(float degrees)
    {
        var folded = MathF.IEEERemainder(degrees, 360);
        return folded <= -180 ? 180 : folded;
    }

    /// <summary>Brings back whatever the editor couldn't have set. A race must start with any file.</summary>
    public ObstacleData Mend()
    {
        position = Inside(position);
        rotation = Folded(rotation);
        scale = new(Size(scale.X), Size(scale.Y));
        velocityHor = Within(velocityHor, HorizontalPush);
        velocityVer = Within(velocityVer, VerticalPush);
        rotationSpeed = Within(rotationSpeed, TurnSpeed);
        rotationPause = Within(rotationPause, Pause);
        rotationTime = Within(rotationTime, TurnTime);
        movementSpeed = Within(movementSpeed, Speed);
        movementPause = Within(movementPause, Pause);
        coordinates = [.. coordinates.Select(Inside)];
        return this;
    }

    static float Size(float scale) => MathF.CopySign(Math.Clamp(Math.Abs(scale), Smallest, Largest), scale);

    static float Within(float value, (float From, float To) range) => Math.Clamp(value, range.From, range.To);
}
