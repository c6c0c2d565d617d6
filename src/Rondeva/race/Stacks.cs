using Rondeva.Engine;

namespace Rondeva.Race;

static class Stacks
{
    const float Gap = 36;
    const float Margin = 80;

    /// <summary>Puts rows below each other, and makes the panel as high as they need.</summary>
    public static void Stack(this Panel panel, IEnumerable<Control> rows)
    {
        var stacked = rows.ToArray();
        panel.Size = panel.Size with { Y = stacked.Sum(row => row.Size.Y + Gap) - Gap + 2 * Margin };
        var y = panel.Size.Y / 2 - Margin;
        foreach (var row in stacked)
        {
            row.At = new(0, y - row.Size.Y / 2);
            y -= row.Size.Y + Gap;
        }
    }
}
