using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Dresses one of the zombies that a race begins with.</summary>
static class ZombiesPage
{
    public static Group Build(ClassicMenu menu)
    {
        const float edge = 30, top = -60, bottom = -1200;
        var shop = new Panel { At = new(0, (top + bottom) / 2), Size = new(Kit.Width, top - bottom) };
        foreach (var (i, (at, cell)) in Crowd.Cells(Zombies.Skins, new(default, shop.Size - new Vector2(2 * edge)), largest: 330).Index())
        {
            var skin = i + 1;
            shop.Children.Add(new ZombieTile($"ZombieSkin{skin}", () => Zombies.Wear(menu.Chosen, skin, menu.Edition), () => skin,
                () => Zombies.PriceOf(skin, menu.Edition))
            {
                At = at, Size = cell * 0.82f, IsWorn = () => Zombies.Skin(menu.Chosen) == skin,
            });
        }
        return new("ClassicZombies")
        {
            Fold = 70,
            Children =
            {
                Kit.Header(() => $"Zombie {menu.Chosen}", "ZombiePickBack", menu.Back),
                new Image("", "ui_glow") { At = new(0, 560), Size = new(1650), Tint = new(110, 210, 80, 110) },
                new Image { At = new(0, 560), Size = new(860) }.Follows(it => it.Picture = Pictures.FindLarge(Zombies.PictureOf(Zombies.Skin(menu.Chosen)))),
                Ware.PriceOfEach("", "", new(486, 20), () => menu.Edition.ZombiePrice)
                    .Follows(it => it.Shown = shop.Children.OfType<ZombieTile>().Any(tile => tile.Price > 0)),
                shop,
            },
        };
    }
}

sealed class ZombieTile : Ware
{
    readonly Func<int> skin, price;

    public ZombieTile(string name, Action pressed, Func<int> skin, Func<int> price) : base(name, pressed)
    {
        (this.skin, this.price) = (skin, price);
        Children.Add(Lock("").Follows(it => (it.Shown, it.At) = (Price > 0, new Vector2(0.36f, -0.36f) * Size + new Vector2(Shaken, 0))));
    }

    public override int Price => price();

    public Func<bool> IsWorn { get; init; } = () => false;

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var (at, size) = (Position + new Vector2(Shaken, 0), Size * (1 + 0.08f * Glow));
        if (IsWorn())
            painter.Draw("ui_circle", at, size * 1.1f, 0, Look.Emerald);
        if (Looks.Sharp(Zombies.PictureOf(skin()), size.X) is { } picture)
            painter.Draw(picture, at, size);
    }
}
