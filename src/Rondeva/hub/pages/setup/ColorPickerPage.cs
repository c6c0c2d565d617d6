using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>Mixes the two colours of a theme.</summary>
static class ColorPickerPage
{
    public static Group Build(ThemePicker picker, MainMenu menu)
    {
        var page = new Group("PageColorPicker")
        {
            Fold = 80,
            Children =
            {
                Kit.Header("Your theme", "Exit", picker.Back),
                new ThemeTile("CustomBG", null, () => Player.currenttheme, () => menu.Own) { At = new(0, 590), Size = new(Kit.Width, 960) },
                new Label("CustomText") { At = new(0, 30), OnGround = true }
                    .Follows(it => it.Text = $"CLICK TO CHOOSE {(picker.IsGround ? "BACKGROUND" : "OBSTACLE")} COLOR"),
                new Button("ChangeTarget", "", "icon_loop") { At = new(-336, -1030), Size = new(640, 200), Pressed = { picker.ChangeTarget } }
                    .Follows(it => it.Text = picker.IsGround ? "Obstacles" : "Background"),
                new Button("ColorPickerExit", "Done") { At = new(336, -1030), Size = new(640, 200), Colour = Look.Emerald, Pressed = { picker.Exit } },
            },
        };
        page.Children.AddRange(Colour.Channels.Select((channel, i) => new Panel
        {
            At = new(0, -180 - i * 262), Size = new(Kit.Width, 230),
            Children = { Kit.Channel(channel[..1], 1, () => picker[channel], value => picker[channel] = value) },
        }));
        return page;
    }
}
