using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

static class OwnMarble
{
    /// <summary>The player's marble in the mode that is shown, and the way to the wardrobe.</summary>
    public static Marble New(MainMenu menu, Vector2 at, float size, bool isAlive = false) => New("ShowSkinMy", menu, () => menu.Own, at, size, isAlive);

    public static Marble New(string name, MainMenu menu, Func<Slot> own, Vector2 at, float size, bool isAlive) =>
        WithShirt(name, () => menu.MarbleID(own()), at, size, isAlive).Follows(it => it.Wear(own()));

    /// <summary>The nation that the player leads, and the way to all others.</summary>
    public static Marble Nation(MainMenu menu, Vector2 at, float size) => WithShirt("ShowSkinMy", menu.MarblesClick, at, size, false).Follows(it => it.Wear(Nations.Skin));

    static Marble WithShirt(string name, Action dress, Vector2 at, float size, bool isAlive) => new(name, dress)
    {
        At = at, Size = new(size), IsAlive = isAlive,
        Children = { new Button("Dress", icon: "icon_dress") { At = new(size * 0.38f, size * -0.38f), Size = new(Look.Touch + size * 0.06f), Corner = 100, Pressed = { dress } } },
    };
}
