using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>Mixes the two colours of a theme.</summary>
static class ColorPickerPage
{
    public static Group Build(ThemePicker picker, MainMenu menu)
    {
        var view = new ThemeTile("CustomBG", null, () => Player.currenttheme, () => menu.Own);
        var told = new Label("CustomText") { OnGround = true }
            .Follows(it => it.Text = $"CLICK TO CHOOSE {(picker.IsGround ? "BACKGROUND" : "OBSTACLE")} COLOR");
        Panel[] channels = [.. Kit.Channels(() => picker.Mixed, colour => picker.Mixed = colour).Select(channel => new Panel { Children = { channel } })];
        Button[] buttons =
        [
            new Button("ChangeTarget", "", "icon_loop") { Pressed = { picker.ChangeTarget } }
                .Follows(it => it.Text = picker.IsGround ? "Obstacles" : "Background"),
            new("ColorPickerExit", "Done") { Colour = Look.Emerald, Pressed = { picker.Exit } },
        ];
        var page = new Group("PageColorPicker") { Children = { Kit.Header("Your theme", "Exit", picker.Back), view, told } };
        page.Children.AddRange([.. channels, .. buttons]);
        return page.Follows(it =>
        {
            const float title = 90, foot = 200;
            var open = Spread.On(it.Scene!);
            (view.At, view.Size) = open is { } left ? Area.Between(left.Top, left.Bottom) : Area.Between(1070, 110);
            var tools = open is { } right ? Area.Between(right.Top, right.Bottom) with { At = new(Spread.Pitch, right.At.Y) } : Area.Between(80, -1130);
            told.At = new(tools.At.X, tools.Top - title / 2);
            foreach (var (channel, cell) in channels.Zip(tools.Below(title).Above(foot).Cells(channels.Length, 1)))
                (channel.At, channel.Size) = cell;
            foreach (var (button, cell) in buttons.Zip(tools.Below(tools.Size.Y - foot - Look.Gap).Cells(buttons.Length, buttons.Length)))
                (button.At, button.Size) = cell;
        });
    }
}
