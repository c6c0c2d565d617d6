using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Mixes the colour of one player's tiles. Only DONE keeps it.</summary>
static class TilePage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicTile")
        {
            Fold = -108,
            Children =
            {
                Kit.Header("Tiles", "TileBack", menu.Back),
                new Label("TileText") { At = new(0, 1040), Width = Kit.Width, OnGround = true }
                    .Follows(it => it.Text = "PICK TILE COLOR FOR " + (menu.Chosen == 1 ? "YOUR MARBLE" : $"ENEMY {menu.Chosen - 1}")),
                Board(menu),
                Kit.Next("TileExit", "DONE", "icon_check", -1050, () => Tiles.Mix(menu.Chosen, menu.Mixed), menu.Back),
            },
        };
        page.Children.AddRange(Kit.Channels(() => menu.Mixed, colour => menu.Mixed = colour).Select((channel, i) => new Panel
        {
            At = new(0, -240 - i * 256), Size = new(Kit.Width, 224), Children = { channel },
        }));
        return page;
    }

    /// <summary>Some tiles, and whose they are.</summary>
    static Group Board(ClassicMenu menu)
    {
        const int columns = 6, rows = 5;
        const float pitch = Kit.Width / columns;
        var board = new Group { At = new(0, 450) };
        for (var tile = 0; tile < columns * rows; tile++)
            board.Children.Add(new Panel
            {
                At = new((tile % columns - (columns - 1) / 2f) * pitch, (tile / columns - (rows - 1) / 2f) * pitch), Size = new(pitch - 14), Corner = 28,
            }.Follows(it => it.Colour = menu.Mixed));
        board.Children.Add(new Marble { Size = new(700) }.Follows(it =>
        {
            if (menu.Page == ClassicPage.Tile)
                it.Wear(menu.Mode.LineUp![menu.Chosen]);
        }));
        return board;
    }
}
