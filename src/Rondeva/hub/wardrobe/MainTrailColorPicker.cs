using Rondeva.Engine;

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
            Channel("R", -290, Look.Danger, colour => colour.R, value => MainSkins.currenttrail with { R = value }),
            Channel("G", -460, Look.Emerald, colour => colour.G, value => MainSkins.currenttrail with { G = value }),
            Channel("B", -630, Look.Calm, colour => colour.B, value => MainSkins.currenttrail with { B = value }),
            new Button("DefaultColorClick", "Default color", "icon_restart") { At = new(0, -870), Size = new(640, 140), Pressed = { () => MainSkins.Trail(Looks.TrailOf(MainSkins.currentmarbleid)) } },
        },
    };

    static Group Channel(string name, float y, Colour colour, Func<Colour, byte> read, Func<byte, Colour> mix) => new()
    {
        At = new(0, y),
        Children =
        {
            new Label("Text" + name) { At = new(-600, 0), Align = Align.Left }.Follows(it => it.Text = $"{name}: {read(MainSkins.currenttrail)}"),
            new Slider("Slider" + name)
            {
                At = new(140, 0), Size = new(1000, 120), Maximum = 255, IsWhole = true, Colour = colour, Changed = { value => MainSkins.Trail(mix((byte)value)) },
            }.Follows(it => it.SetSilently(read(MainSkins.currenttrail))),
        },
    };
}
