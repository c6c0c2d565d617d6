using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>An obstacle in the editor: what is set for it, and what is seen of it.</summary>
sealed class Placed(ObstacleData data)
{
    /// <summary>From its edges to the frame around it.</summary>
    const float Gap = 0.1f;

    public ObstacleData Data => data;

    Sketch? sketch;

    public Node? Node { get; private set; }

    /// <summary>How it looks on a small picture of the whole track.</summary>
    public Sketch Sketch => sketch ??= new([data], 1);

    public ObstacleForm Form => ObstacleCatalogue.All[data.obsID];

    /// <summary>Radius of the ring by which it is turned.</summary>
    public float Ring => Math.Clamp((Form.Reach * data.scale).Length() + 0.15f, 0.45f, 1.6f);

    /// <summary>Makes anew what is seen of it.</summary>
    public void Show(Trial trial)
    {
        Node?.Remove();
        Node = Form.Build(data, false);
        sketch = null;
        Scenes.Current.World.Children.Add(Node);
        trial.Tint(Node);
    }

    public void Remove() => Node?.Remove();

    public bool Has(Vector2 point, float near) => Form.Has(InOwn(point), new Vector2(near + 0.01f) / Vector2.Abs(data.scale));

    /// <summary>Also between its parts, where nothing of it is.</summary>
    public bool IsAround(Vector2 point)
    {
        var (own, (lowest, highest)) = (InOwn(point) * Vector2.Abs(data.scale), Box);
        return own == Vector2.Clamp(own, lowest, highest);
    }

    /// <summary>The frame around it, before it is mirrored and turned.</summary>
    public (Vector2 Lowest, Vector2 Highest) Box =>
        (Form.Box.Lowest * Vector2.Abs(data.scale) - new Vector2(Gap), Form.Box.Highest * Vector2.Abs(data.scale) + new Vector2(Gap));

    /// <summary>So wide and high it stands there.</summary>
    public Vector2 Size
    {
        get
        {
            var ((lowest, highest), (sin, cos)) = (Box, MathF.SinCos(data.rotation * MathF.PI / 180));
            var (size, turn) = (highest - lowest, Vector2.Abs(new(cos, sin)));
            return new(Vector2.Dot(size, turn), size.X * turn.Y + size.Y * turn.X);
        }
    }

    Vector2 InOwn(Vector2 point) => Vector2.Transform(point - data.position, Matrix3x2.CreateRotation(-data.rotation * MathF.PI / 180)) / data.scale;

    /// <summary>The point of the path there, or -1.</summary>
    public int Marker(Vector2 point, float near) => data.coordinates.FindLastIndex(marker => Vector2.Distance(marker, point) < near);
}
