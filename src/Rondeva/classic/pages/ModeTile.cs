using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>A mode's picture, with its name beneath.</summary>
sealed class ModeTile(ClassicMode mode, string name = "", Action? pressed = null) : Tile(name, pressed)
{
    /// <summary>Of the name beneath it.</summary>
    const float Beneath = 92;

    /// <summary>One for every mode but the levels. Of two open pages they have the right one.</summary>
    /// <param name="top">Where the first row begins on an upright page.</param>
    /// <param name="title">Height of what stands above them on the right page.</param>
    /// <param name="tile">Makes each of them.</param>
    public static IEnumerable<ModeTile> Grid(float top, float title, Func<ClassicMode, ModeTile> tile)
    {
        ModeTile[] tiles = [.. Edition.All[0].Modes.Where(mode => mode.Kind != Kind.Levels).Select(tile)];
        foreach (var (i, made) in tiles.Index())
            made.Follows(it =>
            {
                if (Spread.On(it.Scene!) is { } open)
                {
                    var cell = Area.Between(open.Top - title, open.Bottom).Cells(tiles.Length, 3, 0).ElementAt(i);
                    (it.At, it.Size) = (cell.At + new Vector2(Spread.Pitch, Beneath / 2), new(Math.Min(400, cell.Size.Y - Beneath - Look.Gap)));
                }
                else
                {
                    var cell = Crowd.Cells(tiles.Length, Area.Between(top, -1060), Beneath, largest: 436).ElementAt(i);
                    (it.At, it.Size) = (cell.At, cell.Size * 0.94f);
                }
            });
        return tiles;
    }
    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Draw(mode.Picture, Position, Size * (1 + 0.05f * Glow));
        painter.Text(mode.Name, Position - new Vector2(0, Size.Y / 2 + 42), Look.Small, Look.TextOnGround);
    }
}
