using Rondeva.Engine;

namespace Rondeva.Parts;

public static class Columns
{
    const float Margin = 80;

    /// <summary>Puts rows below each other, from a height down. Tells where they end.</summary>
    public static float Under(float top, IEnumerable<Control> rows, float gap = Look.Gap, float x = 0)
    {
        foreach (var row in rows)
        {
            row.At = new(x, top - row.Size.Y / 2);
            top -= row.Size.Y + gap;
        }
        return top + gap;
    }

    /// <summary>Puts things beside each other, all equally large. They share the width.</summary>
    public static void Beside(float height, IReadOnlyList<Control> things, float high, float gap = Look.Gap, float width = Kit.Width)
    {
        var pitch = (width + gap) / things.Count;
        foreach (var (i, thing) in things.Index())
            (thing.At, thing.Size) = (new((i - (things.Count - 1) / 2f) * pitch, height), new(pitch - gap, high));
    }

    /// <summary>Things beside each other in the middle of a page. What isn't shown just now leaves no gap.</summary>
    public static Group Row(float height, float gap, params (Control Thing, Func<bool> IsShown)[] things)
    {
        var row = new Group { At = new(0, height) };
        row.Children.AddRange(things.Select(one => one.Thing));
        return row.Follows(_ =>
        {
            foreach (var (thing, isShown) in things)
                thing.Shown = isShown();
            Control[] shown = [.. things.Select(one => one.Thing).Where(thing => thing.Shown)];
            var left = -(shown.Sum(thing => thing.Size.X) + gap * (shown.Length - 1)) / 2;
            foreach (var thing in shown)
            {
                thing.At = new(left + thing.Size.X / 2, 0);
                left += thing.Size.X + gap;
            }
        });
    }

    /// <summary>Puts rows onto a panel, and makes it as high as they need.</summary>
    public static void Stack(this Panel panel, IEnumerable<Control> rows)
    {
        var stacked = rows.ToArray();
        panel.Size = panel.Size with { Y = 2 * Margin - Under(0, stacked, 36) };
        Under(panel.Size.Y / 2 - Margin, stacked, 36);
    }
}
