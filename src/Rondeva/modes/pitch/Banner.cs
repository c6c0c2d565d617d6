using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>Tells across the screen what has just happened. The game goes on behind it.</summary>
public sealed class Banner : Control
{
    const float Length = 1.8f;
    const float Tall = 220;

    /// <summary>Long names leave room for the marbles.</summary>
    const float Wide = 1860, Letters = 136;

    double said = double.NegativeInfinity;
    string text = "";
    string note = "";
    Colour colour;
    Racer?[] heroes = [];

    /// <param name="what">Large.</param>
    /// <param name="more">Below it.</param>
    /// <param name="inColour">Of whom it is about.</param>
    /// <param name="by">Roll in beside the text, the first from the left.</param>
    public void Say(string what, string more, Colour inColour, params Racer?[] by) =>
        (said, text, note, colour, heroes) = (Clock.Now, what, more, inColour, by);

    public override void Draw(Painter painter)
    {
        var part = (float)(Clock.Now - said) / Length;
        if (part >= 1)
            return;
        var open = Motions.Spring(Math.Min(1, part * 5));
        painter.Cover *= Math.Min(1, (1 - part) * 5);
        painter.Box(Position, new(6000, Tall * open), colour.Darker(0.65f).Fade(0.92f));
        foreach (var side in new[] { -1, 1 })
            painter.Box(Position + new Vector2(0, side * Tall / 2 * open), new(6000, 10), colour);
        var size = Letters * Math.Min(1, Wide / painter.Measure(text, Letters));
        var middle = Position + new Vector2(0, note == "" ? 0 : 28);
        painter.Text(text, middle - new Vector2(0, 9), size * open, Colour.Black);
        painter.Text(text, middle, size * open, Look.Text);
        painter.Text(note, Position - new Vector2(0, 68), 54, Look.Text);
        var (beside, coming) = (painter.Measure(text, size) / 2 + 180, 900 * MathF.Pow(1 - Math.Min(1, part * 5), 2));
        foreach (var (i, hero) in heroes.Index())
            if (hero is not null)
            {
                var side = i == 0 ? -1 : 1;
                var at = Position + new Vector2(side * (beside + coming), 0);
                painter.Draw("ui_circle", at, new(280), 0, FootballMatch.ColourOf(hero.Team));
                painter.Marble(hero.Skin, hero.Eyes, at, 250, -side * coming * 0.4f);
            }
    }
}
