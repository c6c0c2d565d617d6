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
        var page = new Group("ClassicZombies") { Children = { Pieces.Header(() => $"Zombie {menu.Chosen}", "ZombiePickBack", menu.Back) } };
        page.Children.AddRange(Enumerable.Range(1, Zombies.Skins).Select(skin => new ZombieTile($"ZombieSkin{skin}", () => Zombies.Wear(menu.Chosen, skin, menu.Edition), () => skin, () => Zombies.PriceOf(skin, menu.Edition))
        {
            At = new((place(skin) % 3 - 1) * 430, 700 - place(skin) / 3 * 480), Size = new(330), IsWorn = () => Zombies.Skin(menu.Chosen) == skin,
        }));
        return page;

        // The last one stands in the middle.
        static int place(int skin) => skin == Zombies.Skins ? skin : skin - 1;
    }
}

sealed class ZombieTile : Ware
{
    readonly Func<int> skin, price;

    public ZombieTile(string name, Action pressed, Func<int> skin, Func<int> price) : base(name, pressed)
    {
        (this.skin, this.price) = (skin, price);
        Children.Add(new PriceTag("", this) { At = new(0, -190) }.Follows(it => it.Shown = Price > 0));
    }

    public override int Price => price();

    public Func<bool> IsWorn { get; init; } = () => false;

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var (at, size) = (Position + new Vector2(Shaken, 0), Size * (1 + 0.08f * Glow));
        if (IsWorn())
            painter.Draw("ui_circle", at, size * 1.1f, 0, Look.Emerald);
        painter.Draw(Zombies.PictureOf(skin()), at, size);
    }
}
