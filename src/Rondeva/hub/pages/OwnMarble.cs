using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

static class OwnMarble
{
    /// <summary>The player's marble in the mode that is shown, and the way to the wardrobe.</summary>
    public static Marble New(MainMenu menu, Vector2 at, float size, bool isAlive = false) => New("ShowSkinMy", menu, () => menu.Own, at, size, isAlive);

    public static Marble New(string name, MainMenu menu, Func<Slot> own, Vector2 at, float size, bool isAlive)
    {
        void Dress() => menu.MarbleID(own());
        return new Marble(name, Dress)
        {
            At = at, Size = new(size), IsAlive = isAlive,
            Children = { new Button("Dress", icon: "icon_dress") { At = new(size * 0.38f, size * -0.38f), Size = new(Look.Touch + size * 0.06f), Corner = 100, Pressed = { Dress } } },
        }.Follows(it => it.Wear(own()));
    }
}
