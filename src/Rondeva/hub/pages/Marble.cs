using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>A marble on a page, with its eyes.</summary>
sealed class Marble(string name = "", Action? pressed = null) : Tile(name, pressed)
{
    int skin;
    int eyes;

    /// <summary>Lies around the marble.</summary>
    public Colour? Ring { get; set; }

    /// <summary>Rocks to and fro.</summary>
    public bool IsAlive { get; init; }

    public void Wear(int skinNumber, int eyesNumber = 0) => (skin, eyes) = (skinNumber, MainMenu.isEyes == 2 ? eyesNumber : 0);

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var size = Size * WorldScale * (1 + 0.08f * Glow);
        var sway = IsAlive ? MathF.Sin((float)(Clock.RealNow % 1000) * 1.4f) : 0;
        var at = Position + new System.Numerics.Vector2(sway * size.X * 0.06f, 0);
        if (Ring is { } colour)
            painter.Draw("ui_circle", at, size * 1.1f, 0, colour);
        painter.Marble(skin, eyes, at, size.X, Rotation - sway * 7);
    }
}
