using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

static class OwnMarble
{
    /// <summary>The player's marble in the mode that is shown, and the way to the wardrobe. Where a nation plays, it is that one, and the way to all others.</summary>
    public static Marble New(MainMenu menu, Vector2 at, float size, bool isAlive = false) =>
        WithShirt("ShowSkinMy", () => Dress(menu), at, size, isAlive).Follows(it =>
        {
            if (menu.IsNation)
                it.Wear(Nations.Skin);
            else
                it.Wear(menu.Own);
        });

    public static Marble New(string name, MainMenu menu, Func<Slot> own, Vector2 at, float size, bool isAlive) =>
        WithShirt(name, () => menu.MarbleID(own()), at, size, isAlive).Follows(it => it.Wear(own()));

    /// <summary>Each mode has a marble of its own, so the game is told beside the name.</summary>
    public static string NameOf(int skin, Mode? mode) => string.Join(", ", new[] { Looks.NameOf(skin), mode?.Where }.Where(text => text is { Length: > 0 }));

    static void Dress(MainMenu menu)
    {
        if (menu.IsNation)
            menu.MarblesClick();
        else
            menu.MarbleID(menu.Own);
    }

    static Marble WithShirt(string name, Action dress, Vector2 at, float size, bool isAlive) => new(name, dress)
    {
        At = at, Size = new(size), IsAlive = isAlive,
        Children = { new Button("Dress", icon: "icon_dress") { At = new(size * 0.38f, size * -0.38f), Size = new(Look.Touch + size * 0.06f), Corner = 100, Pressed = { dress } } },
    };
}
