using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Group = Rondeva.Engine.Group;

namespace Rondeva.Custom;

/// <summary>Belongs to one tool. It opens where the obstacle isn't, and stays there until it would cover it.</summary>
static class ToolPanel
{
    /// <summary>Where the names of all rows begin.</summary>
    public const float Left = -610;

    const float Wide = 1400, High = 1010;

    public static Panel New(string name, LevelBuilder builder, Tool tool, float low, params Control[] rows)
    {
        var panel = new Panel(name) { Size = new(Wide + 20, 0) };
        panel.Children.AddRange(rows);
        panel.Stack(rows);
        panel.Size -= new Vector2(0, 80);
        var wasShown = false;
        return panel.Follows(it =>
        {
            it.Shown = builder.Tool == tool && builder.Selected is not null;
            // It doesn't run away from under the pointer.
            if (it.Shown && !Pointer.IsHeld)
            {
                var height = (builder.Selected!.Data.position.Y - builder.Scene.Camera.At.Y) * builder.Scene.CanvasSize.Y / (2 * Camera.HalfHeight);
                if (!wasShown || Math.Abs(height - it.At.Y) < it.Size.Y / 2)
                    it.At = new(0, height < 0 ? High - it.Size.Y / 2 : low + it.Size.Y / 2);
            }
            wasShown = it.Shown;
        });
    }

    public static Group Row(params Button[] buttons)
    {
        var row = new Group { Size = new(Wide, 112) };
        Columns.Beside(0, buttons, 112, 16, Wide - 96);
        row.Children.AddRange(buttons);
        return row;
    }

    public static Group Slide(string name, string text, (float From, float To) range, Func<float> read, Action<float> write) => new()
    {
        Size = new(Wide, 88),
        Children =
        {
            new Label("", text) { At = new(Left, 0), Align = Align.Left },
            new Slider(name) { At = new(145, 0), Size = new(980, 112), Minimum = range.From, Maximum = range.To, Changed = { write } }
                .Follows(it => it.SetSilently(read(), range.From, range.To)),
        },
    };
}
