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
                new Label("", "Trail") { At = new(0, SkinsPage.Head), Height = Look.Heading },
                new Panel("CustomBG")
                {
                    // Neither dark nor bright, so that every colour shows.
                    At = new(0, -40), Size = new(1280, 480), Colour = Look.Button.Lighter(0.25f), HasShadow = false,
                    Children = { new DressedMarble(skins) { At = new(340, 0), Size = new(340), Way = new(24, 26), Wind = new(-1800, 0), Speed = 1.7f } },
                },
                new Button("DefaultColorClick", "Default color", "icon_restart")
                {
                    At = new(0, -920), Size = new(640, 140), Pressed = { () => skins.Trail(null) },
                },
            },
        };
        foreach (var (i, channel) in Kit.Channels(() => skins.currenttrail, colour => skins.Trail(colour with { A = 255 })).Index())
        {
            channel.At = new(0, -390 - i * 165);
            page.Children.Add(channel);
        }
        return page;
    }
}
