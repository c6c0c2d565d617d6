using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Something of a node that can be seen in the world. Higher layers are drawn later.</summary>
public abstract class Visual : Component
{
    public int Layer { get; init; }

    public abstract void Draw(Painter painter);

    /// <summary>Where the node is drawn: bodies glide from step to step.</summary>
    protected (Vector2 Position, float Rotation) Place => PlaceOf(Node);

    static (Vector2 Position, float Rotation) PlaceOf(Node node)
    {
        if (node.Body is { Kind: not BodyKind.Fixed } body)
            return body.Drawn;
        if (node.Parent is not { } parent)
            return (node.At, node.Angle);
        var (position, rotation) = PlaceOf(parent);
        return (position + Node.Turn(node.At * parent.WorldScale, rotation), rotation + node.Angle);
    }
}

/// <summary>A picture in the world.</summary>
public sealed class Sprite : Visual
{
    public Picture? Picture { get; set; }

    /// <summary>In units of the world.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    public Colour Tint { get; set; } = Colour.White;

    public override void Draw(Painter painter)
    {
        if (Picture is null)
            return;
        var (position, rotation) = Place;
        painter.Draw(Picture, position, Size * Node.WorldScale, rotation, Tint);
    }
}

/// <summary>Shows where a body has been.</summary>
public sealed class Trail : Visual
{
    const int Length = 18;

    readonly Vector2[] places = new Vector2[Length];
    int count;
    int latest;

    public Colour Colour { get; set; } = Colour.White;

    public float Width { get; set; } = 0.16f;

    public override void Step()
    {
        var here = Node.Position;
        // A jump cuts the trail, so that no line crosses the track.
        if (count > 0 && Vector2.DistanceSquared(places[latest], here) > 2)
            count = 0;
        latest = (latest + 1) % Length;
        places[latest] = here;
        count = Math.Min(count + 1, Length);
    }

    public override void Draw(Painter painter)
    {
        var from = Place.Position;
        for (var i = 1; i < count; i++)
        {
            var to = places[(latest - i + Length) % Length];
            var (near, far) = (1 - (i - 1f) / Length, 1 - (float)i / Length);
            if (Vector2.DistanceSquared(from, to) > 0.0001f)
                painter.Line(from, to, Width * near, Width * far, Colour.Fade(near * 0.55f), Colour.Fade(far * 0.55f));
            from = to;
        }
    }
}
