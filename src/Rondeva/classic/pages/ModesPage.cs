using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>An edition: its own marble, the levels, and nine more ways to race.</summary>
static class ModesPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicModes")
        {
            Children =
            {
                Pieces.Header(() => menu.Edition.Name, "ClassicModesBack", menu.Back),
                new Marble("ClassicOwn", () => menu.Hub.MarbleID(menu.Edition.Own)) { At = new(-450, 860), Size = new(380) }.Follows(it => it.Wear(menu.Edition.Own)),
                new Button("ClassicDress", icon: "icon_dress") { At = new(-300, 730), Size = new(136), Corner = 68, Pressed = { () => menu.Hub.MarbleID(menu.Edition.Own) } },
                new Button("ClassicLevels", "LEVELS", "icon_medal") { At = new(230, 860), Size = new(820, 280), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => menu.Open(menu.Edition[Kind.Levels]) } },
            },
        };
        var kinds = Edition.All[0].Modes.Where(mode => mode.Kind != Kind.Levels).ToArray();
        page.Children.AddRange(kinds.Select((mode, place) => new ModeTile("Classic" + mode.Kind, () => menu.Open(menu.Edition[mode.Kind]), mode)
        {
            At = new((place % 3 - 1) * 448, 400 - place / 3 * 570), Size = new(408),
        }));
        return page;
    }

    sealed class ModeTile(string name, Action pressed, ClassicMode mode) : Tile(name, pressed)
    {
        public override void Draw(Painter painter)
        {
            base.Draw(painter);
            painter.Draw(mode.Picture, Position, Size * (1 + 0.05f * Glow));
            painter.Text(mode.Name, Position - new System.Numerics.Vector2(0, 246), Look.Small, Look.TextOnGround);
        }
    }
}
