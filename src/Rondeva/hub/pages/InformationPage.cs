using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>How the game is played, and where to learn more.</summary>
static class InformationPage
{
    static readonly (string Icon, string Text)[] lines =
    [
        ("icon_flag", "Choose a game and press RACE. Marbles do the rest."),
        ("icon_swipe", "Swipe, or press the arrow keys, to push your marble, best the way it rolls. Each push needs a full bar."),
        ("icon_eye", "While you only watch, drag to look around, and tap twice to toss all marbles up."),
        ("icon_trophy", "Winners earn emeralds."),
        ("icon_dress", "Emeralds buy new looks. Press the shirt on your marble."),
        ("icon_sliders", "Every game has its own rules, marbles and tracks. Change all of them."),
    ];

    public static Group Build(MainMenu menu)
    {
        var page = new Group("InformationUI")
        {
            Children =
            {
                Pieces.Header("How to play", "HomeClick", menu.HomeClick),
                new Button("PrivacyPolicy", "Privacy", "icon_shield") { At = new(-336, -1120), Size = new(640, 150), Shown = Addresses.PrivacyPolicy != "", Pressed = { () => WebPages.Open(Addresses.PrivacyPolicy) } },
                new Button("VideoChannel", "Videos", "icon_video") { At = new(336, -1120), Size = new(640, 150), Shown = Addresses.VideoChannel != "", Pressed = { () => WebPages.Open(Addresses.VideoChannel) } },
            },
        };
        page.Children.AddRange(lines.Select((line, place) => new Panel
        {
            At = new(0, 900 - place * 340), Size = new(Pieces.Width, 308),
            Children =
            {
                new Image("", line.Icon) { At = new(-520, 0), Size = new(150, 150), Tint = Look.Gold },
                new Label("", line.Text) { At = new(-390, 0), Width = 980, Wraps = true, Align = Align.Left },
            },
        }));
        if (DeveloperPage.IsOn)
            page.Children.Add(DeveloperPage.Build());
        return page;
    }
}

/// <summary>Pages on the web. One without an address has no button.</summary>
static class Addresses
{
    public const string PrivacyPolicy = "";
    public const string VideoChannel = "";
}
