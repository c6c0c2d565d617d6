using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Mixes the colour of one player's tiles.</summary>
static class TilePage
{
    public static Group Build(ClassicMenu menu) => new("ClassicTile")
    {
        Children =
        {
            Pieces.Header("", "TileBack", menu.Back),
            new Label("TileText") { At = new(0, 1180), Height = Look.Small, OnGround = true }.Follows(it => it.Text = "PICK TILE COLOR FOR " + (menu.Chosen == 1 ? "YOUR MARBLE" : $"ENEMY {menu.Chosen - 1}")),
            new Panel { At = new(0, 640), Size = new(560) }.Follows(it => it.Colour = Tiles.Of(menu.Chosen)),
            Channel(menu, "R", 120, colour => colour.R, (colour, value) => colour with { R = value }),
            Channel(menu, "G", -140, colour => colour.G, (colour, value) => colour with { G = value }),
            Channel(menu, "B", -400, colour => colour.B, (colour, value) => colour with { B = value }),
            new Button("TileExit", "DONE") { At = new(0, -860), Size = new(640, 176), Colour = Look.Emerald, Pressed = { menu.Back } },
        },
    };

    static Panel Channel(ClassicMenu menu, string name, float y, Func<Colour, byte> read, Func<Colour, byte, Colour> mix) => new()
    {
        At = new(0, y), Size = new(Pieces.Width, 230),
        Children = { Pieces.Channel(name, 255, () => read(Tiles.Of(menu.Chosen)), value => Tiles.Mix(menu.Chosen, mix(Tiles.Of(menu.Chosen), (byte)value))) },
    };
}
