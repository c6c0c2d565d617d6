using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>A marble of the race on a panel, with its eyes.</summary>
public sealed class Portrait(string name = "") : Control(name)
{
    int skin;
    int eyes;

    public Portrait Wearing(Slot slot)
    {
        Wear(slot.Skin, slot.Eyes);
        return this;
    }

    public void Wear(MarbleScript? marble)
    {
        if (marble is not null)
            Wear(marble.Skin, marble.Eyes);
    }

    void Wear(int wornSkin, int wornEyes) => (skin, eyes) = (Marbles.Valid(wornSkin), MainMenu.isEyes == 2 ? wornEyes : 0);

    public override void Draw(Painter painter)
    {
        if (skin != 0)
            painter.Marble(skin, eyes, Position, Size.X * WorldScale.X, Rotation);
    }
}
