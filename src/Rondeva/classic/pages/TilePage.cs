using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Mixes the colour of one player's tiles. Only DONE keeps it.</summary>
static class TilePage
{
    public static Group Build(ClassicMenu menu) => new("ClassicTile")
    {
        Children =
        {
            Pieces.Header("", "TileBack", menu.Back),
            new Label("TileText") { At = new(70, 1180), Width = 1080, Height = Look.Heading, OnGround = true }.Follows(it => it.Text = "PICK TILE COLOR FOR " + (menu.Chosen == 1 ? "YOUR MARBLE" : $"ENEMY {menu.Chosen - 1}")),
            Board(menu),
            Channel(menu, "R", -170, colour => colour.R, (colour, value) => colour with { R = value }),
            Channel(menu, "G", -426, colour => colour.G, (colour, value) => colour with { G = value }),
            Channel(menu, "B", -682, colour => colour.B, (colour, value) => colour with { B = value }),
            new Button("TileExit", "DONE", "icon_check") { At = new(0, -980), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => Tiles.Mix(menu.Chosen, menu.Mixed), menu.Back } },
        },
    };

    /// <summary>Some tiles, and whose they are.</summary>
    static Group Board(ClassicMenu menu)
    {
        const int columns = 6, rows = 5;
        const float pitch = Pieces.Width / columns;
        var board = new Group { At = new(0, 530) };
        for (var tile = 0; tile < columns * rows; tile++)
            board.Children.Add(new Panel { At = new((tile % columns - (columns - 1) / 2f) * pitch, (tile / columns - (rows - 1) / 2f) * pitch), Size = new(pitch - 14), Corner = 28 }.Follows(it => it.Colour = menu.Mixed));
        board.Children.Add(new Marble { Size = new(700) }.Follows(it =>
        {
            if (menu.Page == ClassicPage.Tile)
                it.Wear(menu.Mode.LineUp![menu.Chosen]);
        }));
        return board;
    }

    static Panel Channel(ClassicMenu menu, string name, float y, Func<Colour, byte> read, Func<Colour, byte, Colour> mix) => new()
    {
        At = new(0, y), Size = new(Pieces.Width, 224),
        Children = { Pieces.Channel(name, 255, () => read(menu.Mixed), value => menu.Mixed = mix(menu.Mixed, (byte)value)) },
    };
}
