using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>An edition: its own marble, the levels, and nine more ways to race, which have a page of their own in a wide window.</summary>
static class ModesPage
{
    public static Group Build(ClassicMenu menu)
    {
        void Dress() => menu.Hub.MarbleID(menu.Edition.Own);
        var page = new Group("ClassicModes")
        {
            Children =
            {
                Kit.Header(() => menu.Edition.Name, "ClassicModesBack", menu.Back),
                new Marble("ClassicOwn", Dress) { At = new(-450, 860), Size = new(380) }.WhenOpen(open => new(0, open.At.Y + 180), new(880))
                    .Follows(it => it.Wear(menu.Edition.Own)),
                new Button("ClassicDress", icon: "icon_dress") { At = new(-300, 730), Size = new(136), Corner = 100, Pressed = { Dress } }
                    .WhenOpen(open => new(330, open.At.Y - 150), new(180)),
                new Button("ClassicLevels", "LEVELS", "icon_medal")
                {
                    At = new(230, 860), Size = new(820, 280), Colour = Look.Emerald, TextHeight = 110, Corner = 70,
                    Pressed = { () => menu.Open(menu.Edition[Kind.Levels]) },
                }.WhenOpen(open => new(0, open.At.Y - 470), new(1000, 280)),
            },
        };
        page.Children.AddRange(ModeTile.Grid(650, 0, mode => new(mode, "Classic" + mode.Kind, () => menu.Open(menu.Edition[mode.Kind]))));
        return page;
    }
}
