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

    /// <summary>Tells the marble's name. Each mode has one of its own, so it says for which.</summary>
    public static Panel Plate(string name, Vector2 at, Func<int> skin, Func<Mode?> mode, float widest = 600)
    {
        const float edge = 50;
        var label = new Label(name) { Height = Look.Small };
        return new Panel { At = at, Size = new(600, 92), Corner = 46, Children = { label } }.Follows(it =>
        {
            it.Shown = skin() != 0;
            label.Text = Looks.NameOf(skin()) + (mode() is { } one ? $", {one.Where}" : "");
            // A long name takes a longer plate, where there is room.
            it.Size = it.Size with { X = Math.Clamp(17 * label.Text.Length + 2 * edge, 600, widest) };
            label.Width = it.Size.X - edge;
        });
    }

    static void Dress(MainMenu menu)
    {
        if (menu.IsNation)
            menu.MarblesClick();
        else
            menu.DressClick();
    }

    static Marble WithShirt(string name, Action dress, Vector2 at, float size, bool isAlive) => new(name, dress)
    {
        At = at, Size = new(size), IsAlive = isAlive,
        Children =
        {
            new Button("Dress", icon: "icon_dress") { At = new(size * 0.38f, size * -0.38f), Size = new(Look.Touch + size * 0.06f), Corner = 100, Pressed = { dress } },
        },
    };
}
