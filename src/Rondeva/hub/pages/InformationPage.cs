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
            Line("While you only watch, drag or turn the wheel to look around, and double click to toss all marbles up.", new CourseView { Size = new(230, 230), Theme = 1 }),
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
        return page.Follows(it => Arrange(lines, Spread.On(it.Scene!)));
    }

    /// <summary>Below each other. On two open pages the push has the most room.</summary>
    static void Arrange(Panel[] lines, Area? spread)
    {
        const float gap = 24;
        foreach (var (i, line) in lines.Index())
            line.Size = new(Kit.Width, i == 1 ? 720 : 292);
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
        const float words = 190, edge = 30;
        var lesson = new PushLesson(menu);
        var text = new Label("", "Push your marble the way it rolls: swipe with the mouse, or press an arrow key. Each push needs a full bar.") { Width = 1200, Wraps = true };
        return new Panel { Children = { lesson, text } }.Follows(it =>
        {
            (lesson.At, lesson.Size) = (new(0, (words - edge) / 2), it.Size - new Vector2(2 * edge, words + edge));
            text.At = new(0, (words - it.Size.Y) / 2);
        });
    }
}

/// <summary>Pages on the web. One without an address has no button.</summary>
static class Addresses
{
    public const string PrivacyPolicy = "";
    public const string VideoChannel = "";
}
