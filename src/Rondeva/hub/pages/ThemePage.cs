using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The colours of the world: five that come with the game, and three that the player mixes.</summary>
static class ThemePage
{
    static readonly string[] names = ["Grey", "Blue", "White", "Coffee", "DarkBlue"];

    public static Group Build(ThemePicker picker, MainMenu menu)
    {
        var page = new Group("ThemeUI") { Children = { Pieces.Header("Theme", "PlayClick", menu.PlayClick) } };
        for (var place = 0; place < names.Length; place++)
            page.Children.Add(BuiltIn(names[place], place + 1));
        for (var custom = 1; custom <= Theme.Customs; custom++)
            page.Children.Add(Custom(picker, custom));
        return page;
    }

    static System.Numerics.Vector2 At(int place) => new(place % 2 == 1 ? -336 : 336, 840 - (place - 1) / 2 * 530);

    static ThemeTile BuiltIn(string name, int number) =>
        new ThemeTile("ChangeTheme" + name, () => Player.currenttheme.Value = number, () => Theme.Of(number)) { At = At(number), Size = new(ThemeTile.Wide, 470), Children = { Mark($"theme{number}locked", number) } }
            .Follows(it => it.IsSelected = Player.currenttheme == number);

    static Image Mark(string name, int number) => Pieces.Check(name, new(-250, -175), 80, Look.Emerald, () => Player.currenttheme == number);

    static ThemeTile Custom(ThemePicker picker, int custom)
    {
        var number = Theme.FirstCustom + custom - 1;
        return new ThemeTile($"ChangeThemeCustom{custom}", () => picker.Choose(custom), () => Theme.IsMade(custom) || Player.currenttheme == number ? Theme.Of(number) : null, $"Custom{custom}")
        {
            At = At(names.Length + custom), Size = new(ThemeTile.Wide, 470),
            Children =
            {
                Mark($"themecustom{custom}locked", number),
                Small($"Custom{custom}Edit", "icon_edit", 100, Look.Button, () => picker.Open(custom)),
                Small($"Custom{custom}Remove", "icon_trash", 234, Look.Danger, () => ThemePicker.Remove(custom)),
            },
        }.Follows(it => it.IsSelected = Player.currenttheme == number);

        Button Small(string name, string icon, float x, Colour colour, Action pressed) =>
            new Button(name, icon: icon) { At = new(x, 155), Size = new(112, 112), Colour = colour, Pressed = { pressed } }
                .Follows(it => it.Shown = Player.currenttheme == number);
    }
}
