using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>Lines such as "LEVELS: 3", with the numbers large and below each other.</summary>
sealed class Figures(string name) : Label(name)
{
    Figure[] rows = [];

    public void Show(params IEnumerable<Figure> shown)
    {
        rows = [.. shown];
        Text = string.Join('\n', rows.Select(row => $"{row.Title}: {row.Value}"));
    }

    public override void Draw(Painter painter)
    {
        var high = Size.Y / Math.Max(3, rows.Length);
        foreach (var (i, (title, value)) in rows.Index())
        {
            var at = Position + new Vector2(0, ((rows.Length - 1) / 2f - i) * high);
            painter.Text($"{title}:", at - new Vector2(Size.X / 2, 0), Math.Min(Look.Body, high * 0.75f), Look.Text, Align.Left);
            painter.Text(value, at + new Vector2(Size.X / 2, 0), Math.Min(Look.Heading, high * 0.9f), Look.Gold, Align.Right);
        }
    }
}
