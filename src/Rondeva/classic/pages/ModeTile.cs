using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>A mode's picture, with its name beneath.</summary>
sealed class ModeTile(ClassicMode mode, string name = "", Action? pressed = null) : Tile(name, pressed)
{
    /// <summary>One for every mode but the levels.</summary>
    /// <param name="top">Where the middle of the first row is.</param>
    /// <param name="tile">Makes each of them.</param>
    public static IEnumerable<ModeTile> Grid(float top, Func<ClassicMode, ModeTile> tile) =>
        Edition.All[0].Modes.Where(mode => mode.Kind != Kind.Levels).Select((mode, place) =>
        {
            var made = tile(mode);
            (made.At, made.Size) = (new((place % 3 - 1) * 448, top - place / 3 * 570), new(408));
            return made;
        });

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Draw(mode.Picture, Position, Size * (1 + 0.05f * Glow));
        painter.Text(mode.Name, Position - new Vector2(0, 246), Look.Small, Look.TextOnGround);
    }
}
