using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>The theme's colour before the rolling marbles: thin where there is little to read, and lit from above. Beside the screen, in a wide window, nothing has to be read.</summary>
public sealed class Haze : Control
{
    /// <summary>How far it takes to get thin beside the screen.</summary>
    const float Soft = 700;

    readonly Func<Theme> theme;
    float cover = 1;

    public Haze(Func<Theme> theme)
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
        var (canvas, up) = (Scene!.PageWidth, new Vector2(0, Size.Y / 2));
        var (near, far) = (Look.Ground.Fade(cover), Look.Ground.Fade(Math.Min(cover, 0.4f)));
        painter.Box(Position, Size with { X = canvas }, near);
        foreach (var side in new[] { -1, 1 })
        {
            var (edge, end) = (new Vector2(side * canvas / 2, 0), new Vector2(side * (canvas / 2 + Soft), 0));
            painter.Quad(edge + up, edge - up, end - up, end + up, near, near, far, far);
            painter.Box(end + new Vector2(side * Size.X / 2, 0), Size, far);
        }
        painter.LitGround = Look.Ground;
        // On a pale ground the end of the light would be seen as a grey.
        painter.Draw("ui_glow", new Vector2(0, 1000) / Scene.Zoom, new Vector2(10400, 7400) / Scene.Zoom * (Look.IsPale ? 2 : 1), 0, theme().Glow);
        painter.LitGround = null;
        // There a shade would be grey.
        if (!Look.IsPale)
            painter.ShadeSides(Scene);
    }
}
