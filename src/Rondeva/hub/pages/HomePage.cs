using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The first thing that a player sees. On two open pages the marble has the left one.</summary>
static class HomePage
{
    public static Group Build(MainMenu menu)
    {
        const float right = Spread.Pitch, size = 760;
        Button[] doors = [.. MainMenu.Annexes.Select(annex => new Button(annex.Button, annex.Text, annex.Icon) { Pressed = { () => menu.Enter(annex) } })];
        Columns.Beside(0, doors, 180);
        var row = new Group { At = new(0, -1056) };
        row.Children.AddRange(doors);
        return new("MainUI")
        {
            Children =
            {
                Kit.InCorner("Information", "icon_info", menu.Information),
                new Title { At = new(0, 850) }.WhenOpen(open => new(right, open.At.Y + 350)),
                new Label("", "Marbles. Gravity. One winner.") { At = new(0, 660), OnGround = true }.WhenOpen(open => new(right, open.At.Y + 160)),
                OwnMarble.New(menu, new(0, 70), size, true).WhenOpen(open => new(0, open.At.Y + 70))
                    .Follows(it => it.Scale = new(Spread.On(it.Scene!) is { } open ? Math.Min(1.4f, (open.Size.Y - 200) / size) : 1)),
                OwnMarble.Plate("OwnName", new(0, -435), () => menu.IsNation ? Nations.Skin : menu.Own.Skin, () => menu.Mode, Kit.Width)
                    .WhenOpen(open => new(0, open.At.Y - 560)),
                new Button("PlayClick", "PLAY", "icon_play")
                {
                    At = new(0, -720), Size = new(920, 310), Colour = Look.Emerald, TextHeight = 150, Corner = 90, Pressed = { menu.PlayClick },
                }.WhenOpen(open => new(right, open.At.Y - 100)),
                row.WhenOpen(open => new(right, open.At.Y - 400)),
            },
        };
    }
}
