using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The first thing that a player sees.</summary>
static class HomePage
{
    public static Group Build(MainMenu menu)
    {
        const float right = Spread.Pitch, size = 760;
        var marble = OwnMarble.New(menu, default, size, true);
        Button[] doors = [.. MainMenu.Annexes.Select(annex => new Button(annex.Button, annex.Text, annex.Icon) { Pressed = { () => menu.Enter(annex) } })];
        Columns.Beside(0, doors, 180);
        var row = new Group();
        row.Children.AddRange(doors);
        // Where they stand on an upright page, and from the middle of two open ones: there the marble has the left one.
        (Control Thing, Vector2 Alone, Vector2 Open)[] places =
        [
            (new Title(), new(0, 850), new(right, 350)),
            (new Label("", "Marbles. Gravity. One winner.") { OnGround = true }, new(0, 660), new(right, 160)),
            (marble, new(0, 70), new(0, 70)),
            (OwnMarble.Plate("OwnName", default, () => menu.IsNation ? Nations.Skin : menu.Own.Skin, () => menu.Mode, Kit.Width), new(0, -435), new(0, -560)),
            (new Button("PlayClick", "PLAY", "icon_play")
            {
                Size = new(920, 310), Colour = Look.Emerald, TextHeight = 150, Corner = 90, Pressed = { menu.PlayClick },
            }, new(0, -720), new(right, -100)),
            (row, new(0, -1056), new(right, -400)),
        ];
        var page = new Group("MainUI")
        {
            Children = { new Button("Information", icon: "icon_info") { At = new(-600, 1180), Size = new(128, 128), Pressed = { menu.Information } } },
        };
        page.Children.AddRange(places.Select(place => place.Thing));
        return page.Follows(it =>
        {
            var open = Spread.On(it.Scene!);
            foreach (var place in places)
                place.Thing.At = open is { } all ? place.Open + new Vector2(0, all.At.Y) : place.Alone;
            marble.Scale = new(open is { } room ? Math.Min(1.4f, (room.Size.Y - 200) / size) : 1);
        });
    }
}
