using Rondeva.Engine;

namespace Rondeva.Custom;

/// <summary>Where the editor's controls stand: over the track, or in a column on each side of it where the window has the room.</summary>
static class Desk
{
    /// <summary>Of a column: less, and its words are too small; more, and the hand has too far to go.</summary>
    const float Narrowest = 550, Widest = 1300;

    /// <summary>Around a column, and inside it.</summary>
    const float Margin = 24, Padding = 28;

    public const float Gap = 16;

    /// <summary>Height of the first row at the left.</summary>
    public const float Head = 128;

    /// <summary>What a button without words takes of a row.</summary>
    public static float Corner => IsNarrow ? 0.28f : 0.22f;

    public const int Left = -1, Right = 1;

    public static bool IsBeside => Scenes.Current.Beside > Narrowest;

    /// <summary>A narrow column is also a high one: there is room for more rows.</summary>
    public static bool IsNarrow => Wide < 600;

    /// <summary>So wide are the rows of a column.</summary>
    public static float Wide => Column - 2 * (Margin + Padding);

    /// <summary>Where the first row of a column begins. The last one ends as far below the middle.</summary>
    public static float Top => Scenes.Current.CanvasSize.Y / 2 - Margin - Padding;

    static float Column => Math.Min(Scenes.Current.Beside, Widest);

    /// <summary>How far from the middle of the screen a column stands.</summary>
    public static float Aside(int side) => side * (Scenes.Current.CanvasSize.X + Column) / 2;

    /// <summary>The ground of a whole column.</summary>
    public static Area Ground(int side) => new(new(Aside(side), 0), new(Column - 2 * Margin, 2 * (Top + Padding)));

    /// <summary>Part of a row, so far below the top of its column. Parts of it count from 0 to 1.</summary>
    public static Area Row(int side, float under, float high, float from = 0, float to = 1)
    {
        var (left, right) = (from * (Wide + Gap), to * (Wide + Gap) - Gap);
        return new(new(Aside(side) + (left + right - Wide) / 2, Top - under - high / 2), new(right - left, high));
    }

    /// <summary>One of several that fill rows, one after the other.</summary>
    public static Area Cell(int side, float under, float pitch, int columns, int index) =>
        Row(side, under + index / columns * pitch, pitch - Gap, (float)(index % columns) / columns, (index % columns + 1f) / columns);

    /// <summary>Has a place of its own beside the track. Over it, the control stands where it was put.</summary>
    public static T Beside<T>(this T control, Func<Area> place) where T : Control
    {
        var (over, size) = (control.At, control.Size);
        return control.Follows(it => (it.Position, it.Size) = IsBeside ? place() : new(it.Parent!.ToWorld(over), size));
    }
}
