using System.Numerics;

namespace Rondeva.Tracks;

/// <summary>A moment in the round of a moving obstacle, counted in frames of 1/60 s.</summary>
public abstract class Keyframe
{
    public int frame;
}

/// <summary>A place in the space of the obstacle's parent.</summary>
public sealed class PositionKeyframe : Keyframe
{
    public Vector2 position;
}

public sealed class ScaleKeyframe : Keyframe
{
    public Vector2 scale;
}

public abstract class AngleKeyframe : Keyframe
{
    /// <summary>Degrees.</summary>
    public float angle;
}

public sealed class RotationKeyframe : AngleKeyframe;

public sealed class FootballRotationKeyframe : AngleKeyframe;

public sealed class BeatRotationKeyframe : AngleKeyframe;
