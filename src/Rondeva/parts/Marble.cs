using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>A marble on a page or panel, with its eyes.</summary>
public sealed class Marble(string name = "", Action? pressed = null) : Tile(name, pressed)
{
    int? skin;
    int eyes;

    /// <summary>Lies around the marble.</summary>
    public Colour? Ring { get; set; }

    /// <summary>Rocks to and fro.</summary>
    public bool IsAlive { get; init; }

    /// <summary>The place isn't empty.</summary>
    public bool IsWorn => skin is not null;

    public void Wear(int skinNumber, int eyesNumber = Looks.NoEyes) => (skin, eyes) = (skinNumber, eyesNumber);

    /// <summary>As the slot would race now, or a riddle while it was never dressed.</summary>
    public void Wear(Slot slot) => Wear(slot.Skin, slot.SeenEyes);

    /// <summary>None leaves the place empty.</summary>
    public void Wear(Racer? racer) => (skin, eyes) = (racer?.Skin, racer?.Eyes ?? Looks.NoEyes);

    public Marble Wearing(Racer racer)
    {
        Wear(racer);
        return this;
    }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (skin is not { } worn)
            return;
        var size = Size * WorldScale * (1 + 0.08f * Glow);
        var sway = IsAlive ? Motions.Wave(1.4f) : 0;
        var at = Position + new Vector2(sway * size.X * 0.06f, 0);
        if (Ring is { } colour)
            painter.Draw("ui_circle", at, size * 1.1f, 0, colour);
        painter.Marble(worn, eyes, at, size.X, Rotation - sway * 7);
    }
}
