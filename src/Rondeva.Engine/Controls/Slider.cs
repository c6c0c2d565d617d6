using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A value between two ends.</summary>
public sealed class Slider : Control
{
    float minimum;
    float maximum = 1;
    float value;

    public Slider(string name = "") : base(name) => (TakesPointer, Size) = (true, new(800, 112));

    /// <summary>Told after every change of the value.</summary>
    public List<Action<float>> Changed { get; } = [];

    /// <summary>Stops only at whole numbers.</summary>
    public bool IsWhole { get; set; }

    public Colour Colour { get; set; } = Look.Emerald;

    /// <summary>Of one that mixes colours: those that its ends stand for. Between them all others are seen.</summary>
    public (Colour Least, Colour Most)? Ends { get; set; }

    public float Minimum
    {
        get => minimum;
        set => (minimum, Value) = (value, this.value);
    }

    public float Maximum
    {
        get => maximum;
        set => (maximum, Value) = (value, this.value);
    }

    public float Value
    {
        get => value;
        set
        {
            var before = this.value;
            this.value = Fit(value);
            if (this.value == before)
                return;
            foreach (var handler in Changed.ToArray())
                handler(this.value);
        }
    }

    /// <summary>Sets the value, and the range with it, without telling anyone.</summary>
    public void SetSilently(float to, float? from = null, float? until = null)
    {
        (minimum, maximum) = (from ?? minimum, until ?? maximum);
        value = Fit(to);
    }

    public override void Grabbed(Vector2 point) => Dragged(point);

    public override void Dragged(Vector2 point)
    {
        var room = (Size.X - Size.Y) * WorldScale.X;
        Value = minimum + (maximum - minimum) * Math.Clamp((point.X - Position.X) / room + 0.5f, 0, 1);
    }

    /// <summary>Where the knob stands for a value.</summary>
    internal Vector2 KnobAt(float wanted)
    {
        var part = maximum > minimum ? (wanted - minimum) / (maximum - minimum) : 0;
        return Position + new Vector2((Size.X - Size.Y) * WorldScale.X * (part - 0.5f), 0);
    }

    float Fit(float wanted)
    {
        wanted = Math.Clamp(wanted, minimum, Math.Max(minimum, maximum));
        return IsWhole ? MathF.Round(wanted) : wanted;
    }

    public override void Draw(Painter painter)
    {
        var size = Size * WorldScale;
        var (room, thick) = (size.X - size.Y, size.Y * 0.28f);
        var knob = KnobAt(value);
        if (Ends is { } ends)
            DrawColours(painter, room, 1.8f * thick, ends.Least, ends.Most);
        else
        {
            // What can point both ways begins in the middle.
            var start = minimum < 0 ? KnobAt(0).X : Position.X - room / 2 - thick / 2;
            painter.Round(Position, new(room + thick, thick), thick / 2, Look.Field);
            painter.Round(new((start + knob.X) / 2, Position.Y), new(Math.Max(thick, Math.Abs(knob.X - start)), thick), thick / 2, Enabled ? Colour : Look.Button);
        }
        var wide = size.Y * (IsHeld ? 0.78f : IsHovered ? 0.74f : 0.68f);
        painter.Plate(knob, new(wide), wide / 2, Engine.Colour.White.Darker(0.12f), true);
        painter.Round(knob + new Vector2(0, 3), new(wide - 6), wide / 2, Engine.Colour.White);
    }

    void DrawColours(Painter painter, float room, float thick, Colour least, Colour most)
    {
        var (half, side) = (new Vector2(room / 2, 0), new Vector2(0, thick / 2));
        painter.Plate(Position, new(room + thick + 10, thick + 10), thick / 2 + 5, Look.SoftText, false);
        painter.Round(Position - half, new(thick), thick / 2, least);
        painter.Round(Position + half, new(thick), thick / 2, most);
        painter.Band(Position - half, side, Position + half, side, least, most);
    }
}
