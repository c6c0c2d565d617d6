using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>An edition: its own marble, the levels, and nine more ways to race.</summary>
static class ModesPage
{
    public static Group Build(ClassicMenu menu)
    {
        var marble = new Marble("ClassicOwn", () => menu.Hub.MarbleID(menu.Edition.Own)).Follows(it => it.Wear(menu.Edition.Own));
        var dress = new Button("ClassicDress", icon: "icon_dress") { Corner = 100, Pressed = { () => menu.Hub.MarbleID(menu.Edition.Own) } };
        var levels = new Button("ClassicLevels", "LEVELS", "icon_medal")
        {
            Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => menu.Open(menu.Edition[Kind.Levels]) },
        };
        var page = new Group("ClassicModes")
        {
            Children = { Kit.Header(() => menu.Edition.Name, "ClassicModesBack", menu.Back), marble, dress, levels },
        };
        page.Children.AddRange(ModeTile.Grid(650, 0, mode => new(mode, "Classic" + mode.Kind, () => menu.Open(menu.Edition[mode.Kind]))));
        return page.Follows(it =>
        {
            // In a wide window they have a page of their own.
            var open = Spread.On(it.Scene!);
            (marble.At, marble.Size) = open is { } all ? new Area(new(0, all.At.Y + 180), new(880)) : new Area(new(-450, 860), new(380));
            (dress.At, dress.Size) = open is null ? new Area(new(-300, 730), new(136)) : new Area(marble.At + new Vector2(330, -330), new(180));
            (levels.At, levels.Size) = open is null ? new Area(new(230, 860), new(820, 280)) : new Area(marble.At - new Vector2(0, 650), new(1000, 280));
        });
    }
}
