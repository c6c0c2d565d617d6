using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>How the game is played, and where to learn more.</summary>
static class InformationPage
{
    public static Group Build(MainMenu menu)
    {
        var page = new Group("InformationUI")
        {
            Children =
            {
                Kit.Header("How to play", "HomeClick", menu.HomeClick),
                new Button("PrivacyPolicy", "Privacy", "icon_shield")
                {
                    At = new(-336, -1120), Size = new(640, 150), Shown = Addresses.PrivacyPolicy != "",
                    Pressed = { () => WebPages.Open(Addresses.PrivacyPolicy) },
                },
                new Button("VideoChannel", "Videos", "icon_video")
                {
                    At = new(336, -1120), Size = new(640, 150), Shown = Addresses.VideoChannel != "", Pressed = { () => WebPages.Open(Addresses.VideoChannel) },
                },
            },
        };
        var tracks = new[] { 1, 7, 25 }.Select((track, i) => new TrackButton("", null) { Track = track, At = new(i * 88 - 88, 0), Size = new(72, 230) });
        Panel[] lines =
        [
            Line("Choose a game and press the green button. Marbles do the rest.", new Image("", "mode_elimination") { Size = new(230) }),
            Push(menu),
            Line("While you only watch, drag or turn the wheel to look around, and double tap to toss all marbles up.", new CourseView { Size = new(230, 230), Theme = 1 }),
            Line("Winners earn emeralds. Wins in Classic bring the most.", new Image("", "emerald") { Size = new(190) }),
            Line("Emeralds buy new looks. Press the shirt on your marble.", Own(menu, 210), new Image("", "ui_circle")
            {
                At = new(78, -78), Size = new(96), Tint = Look.Button, Children = { new Image("", "icon_dress") { Size = new(62) } },
            }),
            Line("Every game has its own rules and marbles, and races have tracks. Change them all.", [.. tracks]),
        ];
        page.Children.AddRange(lines);
        if (DeveloperPage.IsOn)
            page.Children.Add(DeveloperPage.Build());
        return page.Follows(it => Arrange(lines, Spread.On(it.Scene!))).Follows(Spread.Open);
    }

    /// <summary>Below each other. On two open pages the push has the most room.</summary>
    static void Arrange(Panel[] lines, Area? spread)
    {
        const float gap = 24;
        foreach (var (i, line) in lines.Index())
            line.Size = new(Kit.Width, i == 1 ? 560 : 292);
        if (spread is not { } open)
        {
            Columns.Under(1080, lines, gap);
            return;
        }
        Area[] cells = [.. Area.Between(open.Top, open.Bottom).Cells(lines.Length - 2, 1, gap)];
        (lines[0].At, lines[0].Size) = cells[0];
        (lines[1].At, lines[1].Size) = Area.Between(cells[1].Top, open.Bottom);
        foreach (var (line, cell) in lines.Skip(2).Zip(cells))
            (line.At, line.Size) = (cell.At + new Vector2(Spread.Pitch, 0), cell.Size);
    }

    /// <summary>A picture from the game, and what it means.</summary>
    static Panel Line(string text, params Control[] picture)
    {
        var group = new Group { At = new(-505, 0) };
        group.Children.AddRange(picture);
        return new()
        {
            Children = { group, new Label("", text) { At = new(-340, 0), Width = 930, Wraps = true, Align = Align.Left } },
        };
    }

    static Marble Own(MainMenu menu, float size) => new Marble { Size = new(size) }.Follows(it => it.Wear(menu.Own));

    static Panel Push(MainMenu menu)
    {
        var swipe = new Swipe(menu);
        var text = new Label("", "Swipe, or press the arrow keys, to push your marble, best the way it rolls. Each push needs a full bar.") { Width = 1200, Wraps = true };
        return new Panel { Children = { swipe, text } }.Follows(it =>
        {
            (swipe.At, swipe.Scale) = (new(0, it.Size.Y / 7), new(Math.Min(1.2f, it.Size.Y / 560)));
            text.At = new(0, 108 - it.Size.Y / 2);
        });
    }

    /// <summary>What the player does in a race: the bar is full, and a swipe sends the marble off.</summary>
    sealed class Swipe(MainMenu menu) : Control
    {
        const float Reach = 400, Ball = 230, Bar = 620, Thick = 48;

        public override void Draw(Painter painter)
        {
            var time = (float)(Clock.RealNow % 3.2);
            var (swept, pushed, back) = (Part(time, 0.4f, 0.8f), Part(time, 0.6f, 0.9f), Part(time, 2.1f, 1));
            var scale = WorldScale.X;
            var at = Place(Reach * (2 * (pushed - back) - 1), -25);
            var trail = 330 * MathF.Sin(MathF.PI * pushed) * scale;
            painter.Band(at, new(0, Ball * 0.32f * scale), at - new Vector2(trail, 0), default, Look.Gold.Fade(0.7f), Look.Gold.Fade(0));
            painter.Marble(menu.Own.Skin, menu.Own.SeenEyes, at, Ball * scale, -360 * (pushed - back));
            painter.Draw("icon_swipe", Place(-200 + 420 * swept, -20), new(190 * scale), 0, Look.Text.Fade(MathF.Sin(MathF.PI * Part(time, 0.05f, 1.6f))));

            // It is empty after the push, and fills again.
            var full = pushed == 0 ? 1 : back;
            painter.Round(Place(0, 145), new Vector2(Bar + 16, Thick + 16) * scale, (Thick / 2 + 8) * scale, Look.Field);
            var wide = Thick + (Bar - Thick) * full;
            painter.Round(Place((wide - Bar) / 2, 145), new Vector2(wide, Thick) * scale, Thick / 2 * scale, full == 1 ? Look.Emerald : Look.Calm);
            if (full == 1)
                painter.Text("Swipe!", Place(0, 145), Look.Small * scale, Look.Text);

            Vector2 Place(float x, float y) => Position + new Vector2(x, y) * scale;
        }

        /// <summary>Goes gently from 0 to 1.</summary>
        static float Part(float time, float from, float seconds) => (1 - MathF.Cos(MathF.PI * Math.Clamp((time - from) / seconds, 0, 1))) / 2;
    }
}

/// <summary>Pages on the web. One without an address has no button.</summary>
static class Addresses
{
    public const string PrivacyPolicy = "";
    public const string VideoChannel = "";
}
