using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>The game's name. A marble rolls in it.</summary>
sealed class Title : Control
{
    const string Before = "R";
    const string After = "ndeva";
    const float Height = 270;

    public override void Draw(Painter painter)
    {
        var ball = Height * 0.62f;
        var (left, right) = (painter.Measure(Before, Height), painter.Measure(After, Height));
        var start = Position - new Vector2((left + ball + right) / 2, 0);
        var shade = Look.IsPale ? Look.Ground.Lighter(0.6f) : Look.Ground.Darker(0.5f);
        foreach (var (lower, colour) in new[] { (12, shade), (0, Look.TextOnGround) })
        {
            painter.Text(Before, start - new Vector2(0, lower), Height, colour, Align.Left);
            painter.Text(After, start + new Vector2(left + ball + 8, -lower), Height, colour, Align.Left);
        }
        // The large picture is there from the first frame, the shared ones come a moment later.
        if (Pictures.FindLarge("skin418") is { } marble)
            painter.Draw(marble, start + new Vector2(left + ball / 2, -Height * 0.075f), new(ball), -(float)(Clock.RealNow * 60 % 360));
    }
}
