using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Dresses one of the zombies that a race begins with.</summary>
static class ZombiesPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicZombies")
        {
            Children =
            {
                Pieces.Header(() => $"Zombie {menu.Chosen}", "ZombiePickBack", menu.Back),
                new Image("", "emerald") { At = new(-90, 1010), Size = new(80) },
                new Label("ZombieGems") { At = new(50, 1010), OnGround = true }.Follows(it => it.Text = Player.gemsCount.ToString("0.##", System.Globalization.CultureInfo.InvariantCulture)),
            },
        };
        page.Children.AddRange(Enumerable.Range(1, Zombies.Skins).Select(skin => new ZombieTile($"ZombieSkin{skin}", () => Zombies.Wear(menu.Chosen, skin, menu.Edition.ZombiePrice), () => skin)
        {
            At = new((place(skin) % 3 - 1) * 430, 700 - place(skin) / 3 * 480), Size = new(330), IsWorn = () => Zombies.Skin(menu.Chosen) == skin, Price = () => Zombies.IsOwned(skin) ? 0 : menu.Edition.ZombiePrice,
        }));
        return page;

        // The last one stands in the middle.
        static int place(int skin) => skin == Zombies.Skins ? skin : skin - 1;
    }
}

sealed class ZombieTile(string name, Action pressed, Func<int> skin) : Tile(name, pressed)
{
    public Func<bool> IsWorn { get; init; } = () => false;

    public Func<int> Price { get; init; } = () => 0;

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var size = Size * (1 + 0.08f * Glow);
        if (IsWorn())
            painter.Draw("ui_circle", Position, size * 1.1f, 0, Look.Emerald);
        painter.Draw(Zombies.PictureOf(skin()), Position, size);
        if (Price() is not (> 0 and var price))
            return;
        var at = Position - new System.Numerics.Vector2(0, Size.Y * 0.58f);
        painter.Round(at, new(170, 60), Look.Corner, Look.Field);
        painter.Draw("icon_lock", at - new System.Numerics.Vector2(50, 0), new(38), 0, Look.SoftText);
        painter.Text($"{price}", at, Look.Small, Look.Text);
        painter.Draw("emerald", at + new System.Numerics.Vector2(48, 0), new(42));
    }
}
