using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Mixes the trail of the marble being dressed. What it shows is worn at once.</summary>
static class MainTrailColorPicker
{
    public static Group Build(MainSkins skins) => new("TrailsGroup")
    {
        Children =
        {
            new Label("", "Trail") { At = new(0, SkinsPage.Head), Height = Look.Heading },
            new Panel("CustomBG")
            {
                // Neither dark nor bright, so that every colour shows.
                At = new(0, 190), Size = new(1280, 680), Colour = Look.Button.Lighter(0.25f), HasShadow = false,
                Children = { new DressedMarble(skins) { At = new(340, 0), Size = new(440), Way = new(24, 30), Wind = new(-1800, 0), Speed = 1.7f } },
            },
            Channel(skins, "R", -290, colour => colour.R, value => skins.currenttrail with { R = value }),
            Channel(skins, "G", -460, colour => colour.G, value => skins.currenttrail with { G = value }),
            Channel(skins, "B", -630, colour => colour.B, value => skins.currenttrail with { B = value }),
            new Button("DefaultColorClick", "Default color", "icon_restart") { At = new(0, -870), Size = new(640, 140), Pressed = { () => skins.Trail(Looks.TrailOf(skins.currentmarbleid)) } },
        },
    };

    static Group Channel(MainSkins skins, string name, float y, Func<Colour, byte> read, Func<byte, Colour> mix)
    {
        var channel = Pieces.Channel(name, 255, () => read(skins.currenttrail), value => skins.Trail(mix((byte)value) with { A = 255 }));
        channel.At = new(0, y);
        return channel;
    }
}
