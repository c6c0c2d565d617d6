using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>What a mode looks like, what it is about, and all that can be set for it.</summary>
static class OptionsPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicOptions")
        {
            Children =
            {
                Pieces.Header(() => menu.Mode.Name, "ClassicOptionsBack", menu.Back),
                new Button("ClassicSelect", "NEXT", "icon_next") { At = new(0, -1030), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => menu.Go(ClassicPage.Roster) } },
            },
        };
        page.Children.AddRange(Edition.All.SelectMany(edition => edition.Modes).Select(mode => RuleRows.Page(mode, -850).Follows(it => it.Shown = menu.Mode == mode)));
        return page;
    }
}
