using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The colours of the world: those that come with the game, and those that the player mixes.</summary>
static class ThemePage
{
    public static Group Build(ThemePicker picker, MainMenu menu)
    {
        var page = new Group("ThemeUI") { Children = { Pieces.Header("Theme", "PlayClick", menu.PlayClick) } };
        page.Children.AddRange(Theme.BuiltIn.Select((theme, place) => BuiltIn(menu, theme.Name, place + 1)));
        for (var custom = 1; custom <= Theme.Customs; custom++)
            page.Children.Add(Custom(picker, menu, custom));
        return page;
    }

    static readonly Vector2 size = new(628, 530);

    static Vector2 At(int place) => new(place % 2 == 1 ? -336 : 336, 820 - (place - 1) / 2 * 576);

    static ThemeTile BuiltIn(MainMenu menu, string name, int number) =>
        new ThemeTile("ChangeTheme" + name, () => Player.currenttheme.Value = number, () => number, () => menu.Own) { At = At(number), Size = size, Children = { Mark($"theme{number}locked", number) } }
            .Follows(it => it.IsSelected = Player.currenttheme == number);

    static Image Mark(string name, int number) => new Image("", "ui_circle")
    {
        At = new(260, -212), Size = new(110), Tint = Look.Emerald, Children = { Pieces.Check(name, default, 72, Look.Text, () => Player.currenttheme == number) },
    }.Follows(it => it.Shown = Player.currenttheme == number);

    static ThemeTile Custom(ThemePicker picker, MainMenu menu, int custom)
    {
        var number = Theme.NumberOf(custom);
        return new ThemeTile($"ChangeThemeCustom{custom}", () => picker.Choose(custom), () => IsFree(custom) ? null : number, () => menu.Own, $"Custom{custom}")
        {
            At = At(Theme.BuiltIn.Length + custom), Size = size,
            Children =
            {
                Mark($"themecustom{custom}locked", number),
                Small($"Custom{custom}Edit", "icon_edit", 100, Look.Button, () => picker.Open(custom)),
                Small($"Custom{custom}Remove", "icon_trash", 234, Look.Danger, () => ThemePicker.Remove(custom)),
            },
        }.Follows(it => (it.IsSelected, it.IsNext) = (Player.currenttheme == number, Enumerable.Range(1, Theme.Customs).FirstOrDefault(IsFree) == custom));

        static bool IsFree(int custom) => !Theme.IsMade(custom) && Player.currenttheme != Theme.NumberOf(custom);

        Button Small(string name, string icon, float x, Colour colour, Action pressed) =>
            new Button(name, icon: icon) { At = new(x, 182), Size = new(112, 112), Colour = colour, Pressed = { pressed } }
                .Follows(it => it.Shown = Player.currenttheme == number);
    }
}
