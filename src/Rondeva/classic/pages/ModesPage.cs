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
            Fold = 95,
            Children =
            {
                Kit.Header(() => menu.Edition.Name, "ClassicModesBack", menu.Back),
                new Marble("ClassicOwn", () => menu.Hub.MarbleID(menu.Edition.Own)) { At = new(-450, 860), Size = new(380) }
                    .Follows(it => it.Wear(menu.Edition.Own)),
                new Button("ClassicDress", icon: "icon_dress")
                {
                    At = new(-300, 730), Size = new(136), Corner = 68, Pressed = { () => menu.Hub.MarbleID(menu.Edition.Own) },
                },
                new Button("ClassicLevels", "LEVELS", "icon_medal")
                {
                    At = new(230, 860), Size = new(820, 280), Colour = Look.Emerald, TextHeight = 110, Corner = 70,
                    Pressed = { () => menu.Open(menu.Edition[Kind.Levels]) },
                },
            },
        };
        page.Children.AddRange(ModeTile.Grid(650, mode => new(mode, "Classic" + mode.Kind, () => menu.Open(menu.Edition[mode.Kind]))));
        return page;
    }
}
