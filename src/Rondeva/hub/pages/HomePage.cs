using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>The first thing that a player sees.</summary>
static class HomePage
{
    public static Group Build(MainMenu menu) => new("MainUI")
    {
        Children =
        {
            new Button("Information", icon: "icon_info") { At = new(-600, 1180), Size = new(128, 128), Pressed = { menu.Information } },
            new Label("", "Rondeva") { At = new(0, 800), Height = 260, OnGround = true },
            new Label("", "Marbles. Gravity. One winner.") { At = new(0, 620), OnGround = true },
            new Marble("ShowSkinMy") { At = new(0, 80), Size = new(620, 620) }.Follows(it => it.Wear(MainMenu.OwnSkin, MainMenu.OwnEyes)),
            new Button("PlayClick", "PLAY", "icon_play")
            {
                At = new(0, -620), Size = new(880, 300), Colour = Look.Emerald, TextHeight = 140, Corner = 90, Pressed = { menu.PlayClick },
            },
        },
    };
}
