using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>A goal, in the colour of whoever keeps it.</summary>
sealed class Net(Vector2 size, Func<Colour> colour) : Visual
{
    const float Mesh = 0.2f;

    public override void Draw(Painter painter)
    {
        var (low, high, shown) = (Node.Position - size / 2, Node.Position + size / 2, colour());
        painter.Box(Node.Position, size, shown.Darker(0.25f).Fade(0.85f));
        for (var x = low.X; x <= high.X; x += Mesh)
            painter.Line(new(x, low.Y), new(x, high.Y), 0.025f, Colour.White.Fade(0.45f));
        for (var y = low.Y; y <= high.Y; y += Mesh)
            painter.Line(new(low.X, y), new(high.X, y), 0.025f, Colour.White.Fade(0.45f));
    }
}
