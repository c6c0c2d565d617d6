using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>The line that ends a track, and the pen below it that no camera shows.</summary>
public static class Finish
{
    const float PenHeight = 5;

    public static readonly Template Line = new("finish", () => new Node
    {
        Tag = "Finish",
        Parts = { new Body(Polygon.Box(2 * Walls.Inner + 1, 0.8f, new(0, -0.4f))), new Chequers { Layer = -2 } },
    });

    /// <summary>Its lid is the finish line. It holds every marble of the largest race.</summary>
    public static readonly Template Pen = new("finishWalls", () => new Node
    {
        Parts =
        {
            new Body(
                Polygon.Box(2 * Walls.Inner + 2, 1, new(0, -PenHeight / 2 - 0.5f)),
                Polygon.Box(1, PenHeight + 2, new(Walls.Inner + 0.5f, 0)),
                Polygon.Box(1, PenHeight + 2, new(-Walls.Inner - 0.5f, 0))),
        },
    });

    sealed class Chequers : Visual
    {
        public override void Draw(Painter painter) => painter.Chequers(Node.Position - new Vector2(Walls.Inner, 0), 0.25f);
    }
}
