using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The first thing that a player sees.</summary>
static class HomePage
{
    public static Group Build(MainMenu menu)
    {
        var page = new Group("MainUI")
        {
            Fold = -525,
            Children =
            {
                new Button("Information", icon: "icon_info") { At = new(-600, 1180), Size = new(128, 128), Pressed = { menu.Information } },
                new Title { At = new(0, 850) },
                new Label("", "Marbles. Gravity. One winner.") { At = new(0, 660), OnGround = true },
                OwnMarble.New(menu, new(0, 70), 760, true),
                OwnMarble.Plate("OwnName", new(0, -435), () => menu.IsNation ? Nations.Skin : menu.Own.Skin, () => menu.Mode, Kit.Width),
                new Button("PlayClick", "PLAY", "icon_play")
                {
                    At = new(0, -720), Size = new(920, 310), Colour = Look.Emerald, TextHeight = 150, Corner = 90, Pressed = { menu.PlayClick },
                },
            },
        };
        Button[] doors = [.. MainMenu.Annexes.Select(annex => new Button(annex.Button, annex.Text, annex.Icon) { Pressed = { () => menu.Enter(annex) } })];
        Columns.Beside(-1056, doors, 180);
        page.Children.AddRange(doors);
        return page;
    }
}
