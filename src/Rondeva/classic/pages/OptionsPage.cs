using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>What a mode looks like, what it is about, and all that can be set for it.</summary>
static class OptionsPage
{
    /// <summary>Height of the button.</summary>
    const float Next = 230;

    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicOptions")
        {
            Children =
            {
                Kit.Header(() => menu.Mode.Name, "ClassicOptionsBack", menu.Back),
                Kit.Next("ClassicSelect", "NEXT", "icon_next", 0, () => menu.Go(ClassicPage.Roster))
                    .Follows(it => (it.At, it.Size) = Spread.On(it.Scene!) is { } open
                        ? new Area(new(Spread.Pitch, open.Bottom + Next / 2), new(Kit.Width, Next)) : new Area(new(0, -1030), new(800, Next))),
            },
        };
        page.Children.AddRange(Edition.All.SelectMany(edition => edition.Modes).Select(mode => RuleRows.Page(mode, -850, Next + Look.Gap)
            .Follows(it => it.Shown = menu.Mode == mode)));
        return page;
    }
}
