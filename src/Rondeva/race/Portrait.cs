using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>A marble of the race on a panel, with its eyes.</summary>
public sealed class Portrait(string name = "") : Control(name)
{
    Picture? skin;
    Picture? eyes;

    /// <summary>Takes the pictures in their largest form.</summary>
    public bool IsLarge { get; init; }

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

    void Wear(int wornSkin, int wornEyes)
    {
        wornSkin = Marbles.Valid(wornSkin);
        skin = IsLarge && !Looks.IsCustom(wornSkin) ? Pictures.FindLarge("skin" + wornSkin) : Looks.PictureOf(wornSkin);
        eyes = MainMenu.isEyes != 2 ? null : IsLarge ? Pictures.FindLarge("eyes" + wornEyes) : Looks.EyesOf(wornEyes);
    }

    public override void Draw(Painter painter)
    {
        foreach (var picture in new[] { skin, eyes })
            if (picture is not null)
                painter.Draw(picture, Position, Size * WorldScale, Rotation);
    }
}
