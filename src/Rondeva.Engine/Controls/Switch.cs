using System.Numerics;

namespace Rondeva.Engine;

/// <summary>On or off. What it shows follows <see cref="IsOn"/>; pressing it only runs the handlers.</summary>
public sealed class Switch : Control
{
    float part;

    public Switch(string name = "") : base(name) => (TakesPointer, Size) = (true, new(200, 112));

    public List<Action> Pressed { get; } = [];

    public bool IsOn { get; set; }

    public override void Released(bool isPress)
    {
        if (!isPress)
            return;
        foreach (var handler in Pressed.ToArray())
            handler();
    }

    public override void Draw(Painter painter)
    {
        part += ((IsOn ? 1 : 0) - part) * Math.Min(1, Clock.RealDelta * 16);
        var size = Size * WorldScale;
        painter.Round(Position, size, size.Y / 2, Look.Button.Mix(Look.Emerald, part).Lighter(IsHovered ? 0.1f : 0));
        var knob = Position + new Vector2((size.X - size.Y) * (part - 0.5f), 0);
        painter.Plate(knob, new(size.Y * 0.78f), size.Y * 0.39f, Colour.White, true);
    }
}
