using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>Lines such as "LEVELS: 3", each as a large number above its name, side by side.</summary>
sealed class Figures(string name) : Label(name)
{
    public override void Draw(Painter painter)
    {
        var lines = Text.Split('\n');
        // Four of them stand in two rows.
        var columns = lines.Length > 3 ? 2 : lines.Length;
        var cell = Size / new Vector2(columns, (lines.Length + columns - 1) / columns);
        foreach (var (place, line) in lines.Index())
        {
            var at = Position + new Vector2((place % columns + 0.5f) * cell.X - Size.X / 2, Size.Y / 2 - (place / columns + 0.5f) * cell.Y);
            var parts = line.Split(": ");
            var high = Math.Min(150, cell.Y * 0.6f);
            painter.Text(parts[^1], at + new Vector2(0, 24), high, Look.Text);
            painter.Text(parts[0], at - new Vector2(0, high / 2 + 6), Look.Small, Look.SoftText);
        }
    }
}
