using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>One thing of a track: what marbles meet, and what is seen of it.</summary>
sealed record Piece(Surface Surface, Shape[] Solid, Shape[] Seen)
{
    /// <summary>Where arrows stand on a piece that pushes.</summary>
    public Vector2[] Arrows { get; init; } = [];
}
