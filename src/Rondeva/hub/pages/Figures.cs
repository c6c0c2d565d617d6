using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>Lines such as "LEVELS: 3", with the numbers large and below each other.</summary>
sealed class Figures(string name) : Label(name)
{
    public override void Draw(Painter painter)
    {
        var lines = Text.Split('\n');
        var row = Size.Y / Math.Max(3, lines.Length);
        foreach (var (place, line) in lines.Index())
        {
            var at = Position + new Vector2(0, ((lines.Length - 1) / 2f - place) * row);
            var number = line.LastIndexOf(' ') + 1;
            painter.Text(line[..number], at - new Vector2(Size.X / 2, 0), Math.Min(Look.Body, row * 0.75f), Look.Text, Align.Left);
            painter.Text(line[number..], at + new Vector2(Size.X / 2, 0), Math.Min(Look.Heading, row * 0.9f), Look.Gold, Align.Right);
        }
    }
}
