using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>What a mode looks like, what it is about, and all that can be set for it.</summary>
static class OptionsPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicOptions") { Children = { Kit.Header(() => menu.Mode.Name, "ClassicOptionsBack", menu.Back) } };
        page.Children.AddRange(Edition.All.SelectMany(edition => edition.Modes).Select(mode => RuleRows
            .Page(mode, -850, Kit.Next("ClassicSelect", "NEXT", "icon_next", 0, () => menu.Go(ClassicPage.Roster)))
            .Follows(it => it.Shown = menu.Mode == mode)));
        return page;
    }
}
