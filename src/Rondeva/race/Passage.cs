using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>The side walls between two segments, which go over from one colour to the next.</summary>
sealed class Passage(Colour above, Colour below) : Visual
{
    public override void Draw(Painter painter)
    {
        if (!painter.Sees(Node.Position - new Vector2(0, Level.SegmentHeight / 2), Level.SegmentHeight))
            return;
        foreach (var side in new[] { -1, 1 })
        {
            Vector2 inner = Node.Position + new Vector2(side * Walls.Inner, 0), outer = inner + new Vector2(side * Walls.Thick, 0), down = new(0, -Level.SegmentHeight);
            painter.Quad(inner, inner + down, outer + down, outer, above, below, below, above);
        }
    }
}
