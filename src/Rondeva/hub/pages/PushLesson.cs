using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Hub.Pages;

/// <summary>What the player does in a race: the bar is full, and a swipe of the mouse sends the marble over an obstacle. Then it comes again.</summary>
sealed class PushLesson(MainMenu menu) : Control
{
    const float Bar = 620, Thick = 48;

    /// <summary>From the middle to where the marble lies, and from there out of sight.</summary>
    const float Way = 400;

    /// <summary>It begins anew whenever the page is opened.</summary>
    double begun, seen;

    static readonly Sketch star = new([new() { obsID = 36 }], 0.1f);

    public override void Draw(Painter painter)
    {
        (begun, seen) = (Clock.RealNow - seen > 0.5 ? Clock.RealNow : begun, Clock.RealNow);
        painter.Round(Position, Size, Look.Corner, Look.Calm.Darker(0.35f), Look.Panel.Lighter(0.08f));
        painter.Within(Position, Size - new Vector2(8), () =>
        {
            var time = (float)((Clock.RealNow - begun) % 3.6);
            var (swept, pushed, back) = (Part(time, 0.5f, 0.7f), Part(time, 0.7f, 1), Part(time, 2.2f, 1.1f));
            // A high place has room for a mouse below the rails, and for a higher leap.
            var (floor, ball) = (0.4f * Size.Y - 126, Math.Min(270, 0.4f * Size.Y));
            var leap = Size.Y - floor - ball - 120;
            foreach (var side in new[] { -1, 1 })
                painter.Round(At(side * (Way + 70), floor - 15), new(530, 30), 15, Look.Calm.Lighter(0.4f), Look.Calm);
            star.Draw(painter, At(0, floor + 0.2f * leap), leap, Look.Text, default);
            Roll(Way * (2 * pushed - 1 + back), 4 * leap * pushed * (1 - pushed), pushed * (1 - pushed));
            if (back > 0)
                Roll(Way * (back - 2), 0, 0);
            Mouse(painter, At(260 * swept - 130, Math.Max(floor / 2, 110)), MathF.Sin(MathF.PI * Part(time, 0.1f, 1.6f)));
            Mana(painter, At(0, Size.Y - 60), pushed == 0 ? 1 : back);

            void Roll(float x, float height, float speed)
            {
                var at = At(x, floor + ball / 2 + height);
                if (speed > 0)
                    painter.Band(at, new(0, ball * 0.32f), at - new Vector2(1200 * speed, 900 * speed * (1 - 2 * pushed)), default, Look.Text.Fade(0.6f), Look.Text.Fade(0));
                painter.Marble(menu.Own.Skin, menu.Own.SeenEyes, at, ball, -360 * x / (MathF.PI * ball));
            }
        });

        Vector2 At(float x, float height) => Position + new Vector2(x, height - Size.Y / 2);
    }

    /// <summary>Its left button is held.</summary>
    static void Mouse(Painter painter, Vector2 at, float cover)
    {
        painter.Round(at, new(104, 156), 52, Look.Text.Fade(cover));
        painter.Round(at + new Vector2(-22, 36), new(40, 62), 20, Look.Emerald.Fade(cover));
        painter.Round(at + new Vector2(0, 40), new(12, 40), 6, Look.Field.Fade(cover));
    }

    /// <summary>It is empty after the push, and fills again.</summary>
    static void Mana(Painter painter, Vector2 at, float full)
    {
        painter.Round(at, new(Bar + 16, Thick + 16), Thick / 2 + 8, Look.Panel);
        var wide = Thick + (Bar - Thick) * full;
        painter.Round(at + new Vector2((wide - Bar) / 2, 0), new(wide, Thick), Thick / 2, full == 1 ? Look.Emerald : Look.Calm);
        if (full == 1)
            painter.Text("Swipe!", at, Look.Small, Look.Text);
    }

    /// <summary>Goes gently from 0 to 1.</summary>
    static float Part(float time, float from, float seconds) => (1 - MathF.Cos(MathF.PI * Math.Clamp((time - from) / seconds, 0, 1))) / 2;
}
