using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>The side walls between two segments, which go over from one colour to the next.</summary>
sealed class Passage(Colour above, Colour below) : Visual
{
    /// <summary>It covers the soft edge of the wall that begins there.</summary>
    const float Edge = 0.04f;

    public override void Draw(Painter painter)
    {
        if (!painter.Sees(Node.Position - new Vector2(0, Level.SegmentHeight / 2), Level.SegmentHeight))
            return;
        foreach (var side in new[] { -1, 1 })
        {
            Vector2 inner = Node.Position + new Vector2(side * Walls.Inner, Edge), outer = inner + new Vector2(side * Walls.Thick, 0),
                down = new(0, -Level.SegmentHeight - Edge);
            painter.Quad(inner, inner + down, outer + down, outer, above, below, below, above);
        }
    }
}
