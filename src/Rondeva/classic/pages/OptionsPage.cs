using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>What a mode looks like, what it is about, and all that can be set for it.</summary>
static class OptionsPage
{
    const float Top = 1090;
    const float Bottom = -850;

    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicOptions")
        {
            Children =
            {
                Pieces.Header(() => menu.Mode.Name, "ClassicOptionsBack", menu.Back),
                new Button("ClassicSelect", "NEXT", "icon_next") { At = new(0, -1030), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => menu.Go(Face.Roster) } },
            },
        };
        page.Children.AddRange(Edition.All.SelectMany(edition => edition.Modes).Select(mode => Of(mode).Follows(it => it.Shown = menu.Mode == mode)));
        return page;
    }

    /// <summary>The picture takes what the rules leave, and all of it stands in the middle.</summary>
    static Group Of(ClassicMode mode)
    {
        const float aim = 150;
        var rules = RuleRows.Of(mode).ToArray();
        var free = Top - Bottom - aim - rules.Sum(rule => rule.Size.Y + Look.Gap);
        var picture = Math.Clamp(free, 300, 860);
        Control[] rows = [new Image("", mode.Picture) { Size = new(picture) }, new Label("", mode.Aim) { Height = 64, Size = new(Pieces.Width, aim - Look.Gap), Width = Pieces.Width, OnGround = true }, .. rules];
        Columns.Under(Top - Math.Max(0, free - picture) / 2, rows);
        var group = new Group();
        group.Children.AddRange(rows);
        return group;
    }
}
