using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>A view into a race in the colours of a theme.</summary>
sealed class ThemeTile(string name, Action? pressed, Func<Theme?> shown) : Tile(name, pressed)
{
    public bool IsSelected { get; set; }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var theme = shown();
        painter.Plate(Position, Size + new Vector2(IsSelected ? 24 : 0), Look.Corner, IsSelected ? Look.Emerald : Look.Panel, true);
        painter.Round(Position, Size - new Vector2(IsSelected ? 0 : 12), Look.Corner - 6, (theme?.Ground ?? Look.Field).Lighter(0.06f * Glow));
        if (theme is not { } colours)
        {
            painter.Draw("icon_plus", Position, new(112), 0, Look.SoftText);
            return;
        }
        Slope(painter, new(-110, 66), -0.2f, colours.Obstacles);
        Slope(painter, new(110, -96), 0.2f, colours.Obstacles);
        painter.Draw("skin401", Position + new Vector2(-90 + 10 * Glow, 112), new(76));
    }

    void Slope(Painter painter, Vector2 at, float rise, Colour colour) =>
        painter.Line(Position + at - new Vector2(170, 170 * rise), Position + at + new Vector2(170, 170 * rise), 30, colour);
}
