using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Something of a node that can be seen in the world. Higher layers are drawn later.</summary>
public abstract class Visual : Component
{
    public int Layer { get; init; }

    /// <summary>When it is drawn: of one layer, those that share a sheet follow each other, as each change between sheets takes time.</summary>
    internal (int, int) Order => (Layer, Sheet);

    private protected virtual int Sheet => 0;

    public abstract void Draw(Painter painter);

    /// <summary>All that is seen of a node and those below it, in the order in which it is drawn.</summary>
    public static IEnumerable<Visual> Of(Node node) => Below(node).SelectMany(one => one.Parts.OfType<Visual>()).OrderBy(visual => visual.Order);

    static IEnumerable<Node> Below(Node node) => node.Children.SelectMany(Below).Prepend(node);

    /// <summary>Where the node is drawn: bodies glide from step to step.</summary>
    protected (Vector2 Position, float Rotation) Pose => PoseOf(Node);

    static (Vector2 Position, float Rotation) PoseOf(Node node)
    {
        if (node.Body is { Kind: not BodyKind.Fixed } body)
            return body.Drawn;
        if (node.Parent is not { } parent)
            return (node.At, node.Angle);
        var (position, rotation) = PoseOf(parent);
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

    private protected override int Sheet => Picture?.For(0).Sheet.Number ?? 0;

    public override void Draw(Painter painter)
    {
        if (Picture is null)
            return;
        var (position, rotation) = Pose;
        var size = Size * Node.WorldScale;
        if (painter.Sees(position, size.Length() / 2))
            painter.Draw(Picture, position, size, rotation, Tint);
    }
}
