using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Parts;

/// <summary>The theme's colour before the rolling marbles: thin where there is little to read, and lit from above. In a wide window it stands between walls like those of a track.</summary>
public sealed class Ground : Control
{
    /// <summary>The track that the walls belong to.</summary>
    const int Track = 1;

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
        painter.Box(Position, Size, Look.Ground.Fade(cover));
        painter.LitGround = Look.Ground;
        painter.Draw("ui_glow", new(0, 1100), new(3200, 2600), 0, Look.Ground.Lighter(0.5f).Fade(0.3f));
        painter.LitGround = null;
        var walls = TrackColours.Rails(Track, theme()).Mix(Look.Ground, 0.5f);
        foreach (var side in new[] { -1, 1 })
            painter.Box(new(side * (Scene!.CanvasSize.X + Size.X) / 2, 0), Size, walls);
    }
}
