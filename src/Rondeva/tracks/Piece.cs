using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>One thing of a track: what marbles meet, and what is seen of it.</summary>
sealed record Piece(Surface Surface, Shape[] Solid, Shape[] Seen)
{
    /// <summary>Where arrows stand on a piece that pushes.</summary>
    public Vector2[] Arrows { get; init; } = [];
}

/// <summary>Pieces that stand still, or that move together.</summary>
sealed class Group
{
    public readonly List<Piece> Pieces = [];
    public Vector2 Pivot;
    public List<(float Seconds, Vector2 Place)> Places = [];
    public List<(float Seconds, float Degrees)> Angles = [];
    public List<(float Seconds, Vector2 Scale)> Scales = [];

    /// <summary>Hangs on its pivot and is moved by marbles; this is how far it turns to each side.</summary>
    public float? Swings;

    public float Weight = 1;
    public float Drag;

    /// <summary>Degrees a second, and the torque with which a hanging thing tries to keep them.</summary>
    public Vector2 Motor;

    public bool Moves => Places.Count > 0 || Angles.Count > 0 || Scales.Count > 0;
}
