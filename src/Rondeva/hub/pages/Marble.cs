using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>A marble on a page, with its eyes.</summary>
sealed class Marble(string name = "") : Control(name)
{
    public Picture? Skin { get; set; }

    public Picture? Eyes { get; set; }

    public void Wear(Slot? slot)
    {
        Skin = slot is null ? null : Looks.PictureOf(slot.Skin);
        Eyes = slot is null || MainMenu.isEyes != 2 ? null : Looks.EyesOf(slot.Eyes);
    }

    public override void Draw(Painter painter)
    {
        if (Skin is not null)
            painter.Draw(Skin, Position, Size * WorldScale, Rotation);
        if (Eyes is not null)
            painter.Draw(Eyes, Position, Size * WorldScale, Rotation);
    }
}
