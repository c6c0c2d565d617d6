using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The colours of the world: those that come with the game, those that the player has mixed, and a place for the next one.</summary>
static class ThemePage
{
    public static Group Build(ThemePicker picker, MainMenu menu)
    {
        ThemeTile[] tiles =
        [
            .. Theme.BuiltIn.Select((theme, i) => BuiltIn(menu, theme.Name, i + 1)),
            .. Theme.Customs.Slots.Select(custom => Custom(picker, menu, custom)),
        ];
        var page = new Group("ThemeUI") { Children = { Kit.Header("Theme", "PlayClick", menu.PlayClick) } };
        page.Children.AddRange(tiles);
        return page.Follows(_ =>
        {
            var next = Array.Find(tiles, tile => tile.IsFree);
            foreach (var tile in tiles)
                (tile.IsNext, tile.Shown) = (tile == next, tile == next || !tile.IsFree);
            ThemeTile[] seen = [.. tiles.Where(tile => tile.Shown).OrderBy(tile => tile.IsNext)];
            var room = Spread.On(page.Scene!) ?? Spread.Across(page.Scene!, 1085, -1225);
            // Two in a row, or two rows. The last one may have a row of its own: that of a theme would show a strip of it.
            var cells = room.Cells(seen.Length, page.Scene!.IsBroad ? (seen.Length + 1) / 2 : 2, 44);
            foreach (var (tile, cell) in seen.Zip(cells))
                (tile.At, tile.Size) = cell;
        });
    }

    static ThemeTile BuiltIn(MainMenu menu, string name, int number) =>
        Marked(new("ChangeTheme" + name, () => Player.currenttheme.Value = number, () => number, () => menu.Own), $"theme{number}locked", number);

    static ThemeTile Custom(ThemePicker picker, MainMenu menu, int custom)
    {
        var number = Theme.Customs.NumberOf(custom);
        var tile = Marked(new($"ChangeThemeCustom{custom}", () => picker.Choose(custom), () => IsFree() ? null : number, () => menu.Own, $"Custom{custom}"),
            $"themecustom{custom}locked", number);
        tile.Children.AddRange(
        [
            Small($"Custom{custom}Edit", "icon_edit", 210, () => picker.Open(custom)),
            Small($"Custom{custom}Remove", "icon_trash", 76, Ask),
        ]);
        return tile;

        void Ask()
        {
            var view = new CourseView { Theme = number };
            view.Wear(menu.Own);
            menu.Removal.Ask("Throw this theme away?", "The first theme takes its place.", (painter, at, high) =>
            {
                (view.At, view.Size) = (at, new(high));
                view.Draw(painter);
            }, () => ThemePicker.Remove(custom));
        }

        bool IsFree() => !Theme.IsMade(custom) && Player.currenttheme != number;

        Button Small(string name, string icon, float fromEdge, Action pressed) => new Button(name, icon: icon)
        {
            Size = new(Look.Touch), Corner = Look.Touch / 2, Pressed = { pressed },
        }.Follows(it => (it.Shown, it.At) = (Player.currenttheme == number, tile.Size / 2 - new Vector2(fromEdge, 76)));
    }

    /// <summary>Shows which theme is in use.</summary>
    static ThemeTile Marked(ThemeTile tile, string name, int number)
    {
        tile.Children.Add(new Image("", "ui_circle")
        {
            Size = new(110), Tint = Look.Emerald, Children = { Kit.Check(name, default, 72, Look.Text, () => Player.currenttheme == number) },
        }.Follows(it => (it.Shown, it.At) = (Player.currenttheme == number, (tile.Size / 2 - new Vector2(54)) * new Vector2(1, -1))));
        return tile.Follows(it => it.IsSelected = Player.currenttheme == number);
    }
}
