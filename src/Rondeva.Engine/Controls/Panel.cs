using System.Numerics;

namespace Rondeva.Engine;

/// <summary>A ground with soft corners for other controls.</summary>
public sealed class Panel : Control
{
    public Panel(string name = "") : base(name) => TakesPointer = true;

    public Colour? Colour { get; set; }

    public float Corner { get; set; } = Look.Corner;

    /// <summary>Stands out from what lies behind it.</summary>
    public bool HasShadow { get; set; } = true;

    /// <summary>Lies around it, inside its size.</summary>
    public Colour? Frame { get; set; }

    public override void Draw(Painter painter)
    {
        const float frame = 7;
        painter.Plate(Position, Size * WorldScale, Corner, Frame ?? Colour ?? Look.Panel, HasShadow);
        if (Frame is not null)
            painter.Round(Position, Size * WorldScale - new Vector2(2 * frame), Corner - frame, Colour ?? Look.Panel);
        if (HasShadow)
            painter.Rim(Position, Size * WorldScale, Corner, 0.1f);
    }
}

/// <summary>Holds controls together without being seen.</summary>
public sealed class Group(string name = "") : Control(name)
{
    /// <summary>Of a page in a book: in a wide window, what stands below this height goes to a page of its own at the right.</summary>
    public float? Fold { get; set; }

    /// <summary>Of a folded page: where its rows begin. They go on below the fold, and at the right as high as at the left.</summary>
    public float? Rows { get; set; }
}

/// <summary>Darkens everything behind it, in the widest window too, and keeps presses from it.</summary>
public sealed class Shade : Control
{
    public Shade() => (TakesPointer, Size) = (true, new(16000, 6000));

    public Colour Colour { get; set; } = new(10, 9, 20, 170);

    public override void Draw(Painter painter) => painter.Box(Position, Size, Colour);
}
