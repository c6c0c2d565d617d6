using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>Belongs to one tool. Over the track it opens where the obstacle isn't, and stays there until it would cover it.</summary>
static class ToolPanel
{
    /// <summary>Where the names of all rows begin.</summary>
    public const float Left = -610;

    const float Wide = 1400, High = 1010;

    public static Panel New(string name, LevelBuilder builder, Tool tool, EditMenu menu, params Row[] rows)
    {
        var panel = new Panel(name);
        panel.Children.AddRange(rows);
        var wasShown = false;
        return panel.Follows(it =>
        {
            it.Shown = builder.Tool == tool && builder.Selected is not null;
            foreach (var row in rows)
                row.Arrange(Desk.IsBeside);
            it.Stack(rows);
            it.Size = new(Wide + 20, it.Size.Y - 80);
            it.HasShadow = !Desk.IsBeside;
            if (Desk.IsBeside)
                (it.At, it.Size) = Desk.Row(Desk.Right, menu.End, it.Size.Y);
            // It doesn't run away from under the pointer.
            else if (it.Shown && !Pointer.IsHeld)
            {
                var height = builder.Scene.OnCanvas(builder.Selected!.Data.position).At.Y;
                if (!wasShown || Math.Abs(height - it.At.Y) < it.Size.Y / 2)
                    it.At = new(0, height < 0 ? High - it.Size.Y / 2 : menu.Top + it.Size.Y / 2);
            }
            wasShown = it.Shown && !Desk.IsBeside;
        });
    }

    /// <summary>Something on such a panel. It stands otherwise where the panel is beside the track.</summary>
    public sealed class Row : Control
    {
        readonly Action<Row, bool> arrange;

        public Row(Action<Row, bool> arrange, params Control[] things)
        {
            this.arrange = arrange;
            Children.AddRange(things);
            Arrange(false);
        }

        public void Arrange(bool isBeside) => arrange(this, isBeside);
    }

    public static Row Buttons(params Button[] buttons) => new((it, isBeside) =>
    {
        it.Size = new(Wide, isBeside ? 134 : 112);
        Columns.Beside(0, buttons, it.Size.Y, 16, isBeside ? Desk.Wide : Wide - 96);
        foreach (var button in buttons)
            (button.HasIconAbove, button.TextHeight) = isBeside ? (true, EditMenu.TextBeside) : (false, Look.Body);
    }, [.. buttons]);

    public static Row Switch(string text, Switch toggle)
    {
        var name = Name(text);
        return new((it, isBeside) =>
        {
            it.Size = new(Wide, 112);
            name.At = new(isBeside ? -Desk.Wide / 2 : Left, 0);
            toggle.At = new(isBeside ? (Desk.Wide - toggle.Size.X) / 2 : 560, 0);
            (name.Width, name.Wraps, name.Height) = (toggle.At.X - name.At.X - toggle.Size.X / 2 - Desk.Gap, true, isBeside ? Look.Small : Look.Body);
        }, name, toggle);
    }

    /// <summary>In a narrow panel the name stands above.</summary>
    public static Row Slide(string name, string text, (float From, float To) range, Func<float> read, Action<float> write)
    {
        var (label, slider) = (Name(text), new Slider(name) { Minimum = range.From, Maximum = range.To, Changed = { write } });
        return new((it, isBeside) =>
        {
            it.Size = new(Wide, isBeside ? 118 : 88);
            (label.At, label.Height) = (isBeside ? new(-Desk.Wide / 2, 40) : new(Left, 0), isBeside ? Look.Small : Look.Body);
            (slider.At, slider.Size) = isBeside ? (new(0, -24), new(Desk.Wide, 84)) : (new Vector2(145, 0), new Vector2(980, 112));
        }, label, slider.Follows(it => it.SetSilently(read(), range.From, range.To)));
    }

    static Label Name(string text) => new("", text) { Align = Align.Left };
}
