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

    /// <summary>The line never ends beside the screen.</summary>
    public override void DrawOver(Painter painter)
    {
        if (!IsHovered || Tip is not { Length: > 0 } text)
            return;
        var wide = painter.Measure(text, Look.Small) + 56;
        var reach = Scene!.CanvasSize.X / 2 - Look.Gap - wide / 2;
        var at = new Vector2(Math.Clamp(Position.X, -reach, reach), Position.Y + TipHeight);
        painter.Round(at, new(wide, 62), Look.Corner, IsRefused ? Look.Danger : Look.Text);
        painter.Text(text, at, Look.Small, IsRefused ? Look.Text : Look.Field);
    }

    public override void Draw(Painter painter) => Glow += ((IsHeld ? -0.5f : IsHovered ? 1 : 0) - Glow) * Math.Min(1, Clock.RealDelta * 18);
}
