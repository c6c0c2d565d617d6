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
        var size = Size * Node.WorldScale;
        if (painter.Sees(position, size.Length() / 2))
            painter.Draw(Picture, position, size, rotation, Tint);
    }
}

/// <summary>Shows where a body has been.</summary>
public sealed class Trail : Visual
{
    const int Length = 18;
    const float Shortest = 0.03f;
    const float Cover = 0.55f;

    readonly Vector2[] places = new Vector2[Length];
    int count;
    int latest;

    public Colour Colour { get; set; } = Colour.White;

    public float Width { get; set; } = 0.16f;

    public override void Step()
    {
        var here = Node.Position;
        if (HasJumpedTo(here))
            count = 0;
        latest = (latest + 1) % Length;
        places[latest] = here;
        count = Math.Min(count + 1, Length);
    }

    public override void Draw(Painter painter)
    {
        var from = Place.Position;
        if (count < 2 || HasJumpedTo(from) || !painter.Sees(from, 3))
            return;
        var (fromSide, fromColour) = (Vector2.Zero, Colour.Fade(Cover));
        for (var i = 1; i < count; i++)
        {
            var to = places[(latest - i + Length) % Length];
            var along = from - to;
            if (along.LengthSquared() < Shortest * Shortest)
                continue;
            // Both bands at a joint share its sides, so that a bent trail has no cracks.
            var part = 1 - (float)i / Length;
            var next = i + 1 < count ? places[(latest - i - 1 + Length) % Length] : to;
            var side = Across(from - next) * Width / 2;
            var colour = Colour.Fade(Cover * part);
            if (fromSide == Vector2.Zero)
                fromSide = Across(along) * Width / 2;
            painter.Band(from, fromSide, to, side * part, fromColour, colour);
            (from, fromSide, fromColour) = (to, side * part, colour);
        }
    }

    /// <summary>A jump cuts the trail, so that no line crosses the track.</summary>
    bool HasJumpedTo(Vector2 place) => count > 0 && Vector2.DistanceSquared(places[latest], place) > 2;

    static Vector2 Across(Vector2 way) => way == Vector2.Zero ? way : Vector2.Normalize(new(-way.Y, way.X));
}
