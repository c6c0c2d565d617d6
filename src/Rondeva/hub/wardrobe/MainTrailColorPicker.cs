using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Mixes the trail of the marble being dressed. What it shows is worn at once.</summary>
static class MainTrailColorPicker
{
    public static Group Build(MainSkins skins)
    {
        var page = new Group("TrailsGroup")
        {
            Children =
            {
                SkinsPage.Title("Trail"),
                new Panel("CustomBG")
                {
                    // Neither dark nor bright, so that every colour shows.
                    Colour = Look.Button.Lighter(0.25f), HasShadow = false,
                    Children = { new DressedMarble(skins) { At = new(340, 0), Size = new(340), Way = new(24, 26), Wind = new(-5.3f, 0), Speed = 1.7f } },
                }.Follows(it => (it.At, it.Size) = (new(0, SkinsPage.Down(it, 420)), new(1280, -SkinsPage.Down(it, 480)))),
                new Button("DefaultColorClick", "Default color", "icon_restart")
                {
                    Size = new(640, 140), Pressed = { () => skins.Trail(null) },
                }.Follows(it => it.At = new(0, SkinsPage.Down(it, 1300))),
            },
        };
        foreach (var (i, channel) in Kit.Channels(() => skins.currenttrail, colour => skins.Trail(colour with { A = 255 })).Index())
        {
            page.Children.Add(channel.Follows(it => it.At = new(0, SkinsPage.Down(it, 770 + i * 165))));
        }
        return page;
    }
}
