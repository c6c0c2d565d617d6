using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>The theme's colour before the rolling marbles: thin where there is little to read, and lit from above. Beside the screen, in a wide window, nothing has to be read.</summary>
public sealed class Ground : Control
{
    readonly Func<Theme> theme;
    float cover = 1;

    public Ground(Func<Theme> theme)
    {
        this.theme = theme;
        Size = new(6000, 6000);
        this.Follows(it => Scene!.Camera.Background = Look.Ground = theme().Ground);
    }

    /// <summary>The marbles behind may be seen.</summary>
    public bool IsOpen { get; set; }

    public override void Draw(Painter painter)
    {
        cover += ((IsOpen ? 0.15f : 0.9f) - cover) * Math.Min(1, Clock.RealDelta * 8);
        var canvas = Scene!.CanvasSize.X;
        painter.Box(Position, Size with { X = canvas }, Look.Ground.Fade(cover));
        foreach (var side in new[] { -1, 1 })
            painter.Box(new(side * (canvas + Size.X) / 2, 0), Size, Look.Ground.Fade(Math.Min(cover, 0.4f)));
        painter.LitGround = Look.Ground;
        // On a pale ground the end of the light would be seen as a grey.
        painter.Draw("ui_glow", new(0, 1000), new Vector2(10400, 7400) * (Look.IsPale ? 2 : 1), 0, theme().Glow);
        painter.LitGround = null;
    }
}
