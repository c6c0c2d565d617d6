using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>Mixes the two colours of a theme.</summary>
static class ColorPickerPage
{
    public static Group Build(ThemePicker picker)
    {
        var page = new Group("PageColorPicker")
        {
            Children =
            {
                Pieces.Header("Your theme", "Exit", picker.Exit),
                new ThemeTile("CustomBG", null, () => Theme.Current) { At = new(0, 700), Size = new(900, 640) },
                new Label("CustomText") { At = new(0, 250), OnGround = true }.Follows(it => it.Text = $"CLICK TO CHOOSE {(picker.IsGround ? "BACKGROUND" : "OBSTACLE")} COLOR"),
                new Button("ChangeTarget", "", "icon_loop") { At = new(-336, -960), Size = new(640, 176), Pressed = { picker.ChangeTarget } }
                    .Follows(it => it.Text = picker.IsGround ? "Obstacles" : "Background"),
                new Button("ColorPickerExit", "DONE") { At = new(336, -960), Size = new(640, 176), Colour = Look.Emerald, Pressed = { picker.Exit } },
            },
        };
        page.Children.AddRange(Theme.Channels.Select((channel, place) => new Panel
        {
            At = new(0, 10 - place * 260), Size = new(Pieces.Width, 230),
            Children = { Pieces.Channel(channel[..1], 1, () => picker[channel], value => picker[channel] = value) },
        }));
        return page;
    }
}
