using System.Globalization;
using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>The emerald balance. It stands aside on the main screen, and in the middle where emeralds are spent.</summary>
static class Gems
{
    /// <summary>Where they are counted now.</summary>
    public static Control Shown => (Control)Scenes.Find("GemsUI")!;

    /// <summary>There are too few of them.</summary>
    public static void Shake()
    {
        var shown = Shown;
        shown.Animate(0.5f, part => shown.Scale = new(1 + MathF.Sin(part * 25) * 0.12f * (1 - part), 1), true);
    }

    /// <summary>Some of them go.</summary>
    public static void Pay(int price)
    {
        var paid = (Label)Scenes.Find("GemsPaid")!;
        paid.Text = $"-{price}";
        paid.Animate(0.92f, part => (paid.At, paid.Cover) = (new(0, -96 - 40 * part), 1 - part * part), true);
    }

    public static Control Build(MainMenu menu) => new Panel("GemsUI")
    {
        Size = new(340, 112), Corner = 56,
        Children =
        {
            new Image("", "emerald") { At = new(-110, 0), Size = new(88, 88) },
            new Label("GemsCount") { At = new(45, 0), Width = 190 }
                .Follows(it => it.Text = Player.gemsCount.ToString("F2", CultureInfo.InvariantCulture)),
            new Label("GemsPaid") { Height = Look.Heading, Colour = Look.Gold },
        },
    }.Follows(it =>
    {
        it.Shown = menu.Page is Page.Home or Page.Skins || menu is { Page: Page.Annex, Annex.Sells: var sells } && sells();
        it.At = menu.Page == Page.Skins ? new(0, 1180) : new(486, 1180);
    });
}
