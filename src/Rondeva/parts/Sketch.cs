using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Parts;

/// <summary>Obstacles that the player has placed, or could place, drawn small on a page.</summary>
/// <param name="bolder">By so much more than its size everything is drawn, so that it can be read where it is very small.</param>
public sealed class Sketch(IEnumerable<ObstacleData> obstacles, float bolder = 0)
{
    readonly (ObstacleData Data, Node Node)[] drawn = [.. obstacles.Select(it => (it, ObstacleCatalogue.All[it.obsID].Build(it, false)))];

    public void Draw(Painter painter, Vector2 at, float scale, Colour colour, Vector2 middle)
    {
        foreach (var (data, node) in drawn)
        {
            (node.At, node.Scale) = (at + (data.position - middle) * scale, data.scale * scale);
            if (node.Get<Form>() is not { } form)
                continue;
            if (node.Get<ObstacleColors>() is not null)
                form.Colour = colour;
            (form.Bolder, form.Unit) = (bolder, scale);
            form.Draw(painter);
            foreach (var mark in node.Children.Select(child => child.Get<Form>()).OfType<Form>())
            {
                mark.Unit = scale;
                mark.Draw(painter);
            }
        }
    }
}
