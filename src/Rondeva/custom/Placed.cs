using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>An obstacle in the editor: what is set for it, and what is seen of it.</summary>
sealed class Placed(ObstacleData data)
{
    public ObstacleData Data => data;

    public Node? Node { get; private set; }

    public ObstacleForm Form => ObstacleCatalogue.All[data.obsID];

    /// <summary>Radius of the ring by which it is turned.</summary>
    public float Ring => Math.Clamp((Form.Reach * data.scale).Length() + 0.15f, 0.45f, 1.6f);

    /// <summary>Moves what is seen, or makes it anew where it looks different.</summary>
    public void Show(Colour colour)
    {
        Node?.Remove();
        Node = Form.Build(data, false);
        Scenes.Current.World.Children.Add(Node);
        ObstacleColors.TintAll(Node, colour);
    }

    public void Remove() => Node?.Remove();

    public bool Has(Vector2 point, float near)
    {
        var own = Vector2.Transform(point - data.position, Matrix3x2.CreateRotation(-data.rotation * MathF.PI / 180)) / data.scale;
        return Form.Has(own, new Vector2(near + 0.01f) / Vector2.Abs(data.scale));
    }

    /// <summary>The point of the path there, or -1.</summary>
    public int Marker(Vector2 point, float near) => data.coordinates.FindLastIndex(marker => Vector2.Distance(marker, point) < near);
}
