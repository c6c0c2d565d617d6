using Rondeva.Engine;
using Rondeva.Hub.Pages;

namespace Rondeva.Hub;

/// <summary>Mixes the trail of the marble being dressed. What it shows is worn at once.</summary>
static class MainTrailColorPicker
{
    public static Group Build() => new("TrailsGroup")
    {
        Children =
        {
            new Label("", "Trail") { At = new(-620, 610), Align = Align.Left, Height = Look.Heading },
            new Panel("CustomBG")
            {
                At = new(0, 190), Size = new(1280, 680), Colour = Look.Field, HasShadow = false,
                Children = { new DressedMarble { Size = new(220), Way = new(430, 170), Speed = 1.7f } },
            },
            Channel("R", -290, colour => colour.R, value => MainSkins.currenttrail with { R = value }),
            Channel("G", -460, colour => colour.G, value => MainSkins.currenttrail with { G = value }),
            Channel("B", -630, colour => colour.B, value => MainSkins.currenttrail with { B = value }),
            new Button("DefaultColorClick", "Default color", "icon_restart") { At = new(0, -870), Size = new(640, 140), Pressed = { () => MainSkins.Trail(Looks.TrailOf(MainSkins.currentmarbleid)) } },
        },
    };

    static Group Channel(string name, float y, Func<Colour, byte> read, Func<byte, Colour> mix)
    {
        var channel = Pieces.Channel(name, 255, () => read(MainSkins.currenttrail), value => MainSkins.Trail(mix((byte)value)));
        channel.At = new(0, y);
        return channel;
    }
}
