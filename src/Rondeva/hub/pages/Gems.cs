using System.Globalization;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The emerald balance. It stands aside on the main screen, and in the middle where emeralds are spent.</summary>
static class Gems
{
    public static Control Build(MainMenu menu) => new Panel("GemsUI")
    {
        Size = new(340, 112), Corner = 56,
        Children =
        {
            new Image("", "emerald") { At = new(-110, 0), Size = new(88, 88) },
            new Label("GemsCount") { At = new(45, 0), Width = 190 }
                .Follows(it => it.Text = Player.gemsCount.ToString("F2", CultureInfo.InvariantCulture)),
        },
    }.Follows(it =>
    {
        it.Shown = menu.Page is Page.Home or Page.Skins || menu is { Page: Page.Annex, Annex.Sells: true };
        it.At = menu.Page == Page.Skins ? new(0, 1200) : new(450, 1200);
    });
}
