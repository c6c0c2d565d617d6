using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>A picture of something that can be pressed, and then wakes up under the pointer.</summary>
public abstract class Tile : Control
{
    readonly Action? pressed;

    protected Tile(string name, Action? pressed) : base(name) => (this.pressed, TakesPointer) = (pressed, pressed is not null);

    /// <summary>1 under the pointer, below 0 while it is held.</summary>
    protected float Glow { get; private set; }

    public override void Released(bool onControl)
    {
        if (onControl)
            pressed?.Invoke();
    }

    /// <summary>A line about it, while the pointer rests on it.</summary>
    public virtual string Tip => "";

    /// <summary>The line says no.</summary>
    protected virtual bool IsRefused => false;

    protected virtual float TipHeight => Size.Y / 2 + 42;

    public override void DrawOver(Painter painter)
    {
        if (IsHovered)
            painter.Tip(Tip, Position + new Vector2(0, TipHeight), Scene!.CanvasSize.X, IsRefused);
    }

    public override void Draw(Painter painter) => Glow += ((IsHeld ? -0.5f : IsHovered ? 1 : 0) - Glow) * Math.Min(1, Clock.RealDelta * 18);
}
