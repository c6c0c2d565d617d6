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
        const float Side = 0.25f;
        const int Rows = 2;

        public override void Draw(Painter painter)
        {
            for (var column = 0; column < 2 * Walls.Inner / Side; column++)
                for (var row = 0; row < Rows; row++)
                {
                    var corner = new Vector2(column * Side - Walls.Inner, row * Side);
                    painter.Box(Node.Position + corner + new Vector2(Side / 2), new(Side), (column + row) % 2 == 0 ? Colour.White : Colour.Black);
                }
        }
    }
}
