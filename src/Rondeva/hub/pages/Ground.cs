using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>The theme's colour behind everything, dimmed over the rolling marbles wherever there is much to read.</summary>
sealed class Ground : Control
{
    float cover = 1;

    public Ground()
    {
        Size = new(6000, 6000);
        this.Follows(it => Scene!.Camera.Background = Look.Ground = Theme.Current.Ground);
    }

    public bool IsOpen { get; set; }

    public override void Draw(Painter painter)
    {
        cover += ((IsOpen ? 0.1f : 0.75f) - cover) * Math.Min(1, Clock.RealDelta * 8);
        painter.Box(Position, Size, Look.Ground.Fade(cover));
    }
}
