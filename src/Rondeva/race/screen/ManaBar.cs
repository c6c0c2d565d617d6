using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Shows the player's mana. A full bar beats, and asks for a swipe.</summary>
sealed class ManaBar
{
    public const float Width = 620;
    const float Height = 48;

    readonly Panel bar = new("bar") { Corner = Height / 2, HasShadow = false };
    readonly Label hint = new("", "Swipe!") { Height = Look.Small };

    public static Panel New(Contest contest, Vector2 at)
    {
        var mana = new ManaBar();
        return new Panel("ManaBarUI")
        {
            At = at,
            Size = new(Width + 16, Height + 16),
            Corner = Height / 2 + 8,
            Colour = Look.Field.Fade(0.85f),
            TakesPointer = false,
            Children = { mana.bar, mana.hint },
        }.Follows(panel =>
        {
            panel.Shown = !contest.OnlyWatches;
            if (contest.Steered is { } steered)
                mana.Show(steered, panel);
        });
    }

    void Show(MoveOnSwipe steered, Panel panel)
    {
        var part = steered.manaAmount / MoveOnSwipe.manaMax;
        var full = part >= 1;
        var width = Height + (Width - Height) * part;
        (bar.Size, bar.At) = (new(width, Height), new((width - Width) / 2, 0));
        bar.Colour = full ? Look.Emerald : steered.IsRefused ? Look.Danger : Look.Calm;
        hint.Shown = full;
        var beat = full ? 0.03f * Motions.Wave(7) : 0;
        panel.Scale = new(1 + beat);
    }
}
