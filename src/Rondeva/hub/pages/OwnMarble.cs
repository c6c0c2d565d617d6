using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

static class OwnMarble
{
    /// <summary>The player's marble, and the way to the wardrobe.</summary>
    public static Marble New(MainMenu menu, Vector2 at, float size, bool isAlive = false)
    {
        void Dress() => menu.MarbleID(menu.Own);
        return new Marble("ShowSkinMy", Dress)
        {
            At = at, Size = new(size), IsAlive = isAlive,
            Children = { new Button("Dress", icon: "icon_dress") { At = new(size * 0.38f, size * -0.38f), Size = new(Look.Touch + size * 0.06f), Corner = 100, Pressed = { Dress } } },
        }.Follows(it => it.Wear(menu.Own));
    }
}
