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

    public override void Draw(Painter painter) => Glow += ((IsHeld ? -0.5f : IsHovered ? 1 : 0) - Glow) * Math.Min(1, Clock.RealDelta * 18);
}
