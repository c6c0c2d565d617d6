using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>A picture of something that can be pressed, and then wakes up under the pointer.</summary>
public abstract class Tile : Control
{
    readonly Action? pressed;

    protected Tile(string name, Action? pressed) : base(name) => (this.pressed, TakesPointer) = (pressed, pressed is not null);

    /// <summary>1 under the pointer, below 0 while it is held.</summary>
    protected float Glow { get; private set; }

    public override void Released(bool isPress)
    {
        if (isPress)
            pressed?.Invoke();
    }

    /// <summary>The ground of a free place that asks to be filled.</summary>
    protected void DrawFree(Painter painter, float corner)
    {
        painter.Plate(Position, Size, corner, Look.Panel, true);
        painter.Round(Position, Size, corner, Look.Calm.Darker(0.35f - 0.1f * Glow), Look.Panel.Lighter(0.08f * Glow));
        painter.Rim(Position, Size, corner, 0.3f);
    }

    public override void Draw(Painter painter) => Glow += ((IsHeld ? -0.5f : IsHovered ? 1 : 0) - Glow) * Math.Min(1, Clock.RealDelta * 18);
}
