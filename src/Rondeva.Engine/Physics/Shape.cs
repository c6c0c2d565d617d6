using nkast.Aether.Physics2D.Collision.Shapes;
using nkast.Aether.Physics2D.Common;
using Vector2 = System.Numerics.Vector2;

namespace Rondeva.Engine;

/// <summary>The outline of a body, in the space of its node.</summary>
public abstract record Shape
{
    internal abstract IEnumerable<nkast.Aether.Physics2D.Collision.Shapes.Shape> Solid(Vector2 scale, float density);

    Outline? plain, fine;

    /// <summary>The same with more corners in its curves, to be seen. No marble feels them.</summary>
    public Shape? Finer { get; set; }

    /// <summary>Kept, as a track is laid anew for every race.</summary>
    internal Outline Outline(bool isFine) => isFine ? fine ??= Seen.Drawn(0.001f) : plain ??= Seen.Drawn(0.003f);

    Shape Seen => Finer ?? this;

    /// <param name="unseen">So far it may lie beside a curve.</param>
    internal abstract Outline Drawn(float unseen);

    /// <summary>Does ahead, on any thread, what the first body or form would take its time for.</summary>
    public void Prepare() => _ = (Outline(false).Inside, Outline(true).Inside);
}

/// <summary>Stretched to one side it is an ellipse, and one for marbles too.</summary>
public sealed record Circle(float Radius, Vector2 Centre = default) : Shape
{
    internal const int EllipseCorners = 24;

    internal override IEnumerable<nkast.Aether.Physics2D.Collision.Shapes.Shape> Solid(Vector2 scale, float density)
    {
        var (width, height) = (Math.Abs(scale.X), Math.Abs(scale.Y));
        if (Math.Abs(width - height) < 0.01f * Math.Max(width, height))
            return [new CircleShape(Radius * Math.Max(width, height), density) { Position = (Centre * scale).ToSolver() }];
        // In one piece, as marbles stumble over the joints between several.
        return [new PolygonShape(new Vertices(Around(EllipseCorners).Select(corner => (corner * scale).ToSolver())), density)];
    }

    internal override Outline Drawn(float unseen)
    {
        Vector2[] round = [.. Around((int)Math.Clamp(MathF.Sqrt(7.5f * Radius / unseen), 12, 128))];
        return new(round, () => [round]);
    }

    internal IEnumerable<Vector2> Around(int corners) =>
        Enumerable.Range(0, corners).Select(i => Centre + Radius * new Vector2(MathF.Cos(i * MathF.Tau / corners), MathF.Sin(i * MathF.Tau / corners)));
}

/// <summary>A filled outline of any form; bent ones are cut into convex pieces.</summary>
public sealed record Polygon(params Vector2[] Points) : Shape
{
    /// <summary>Kept, as a track is laid anew for every race.</summary>
    internal List<Vector2[]> Pieces => field ??= Cutting.Convex(Points);

    internal override Outline Drawn(float unseen)
    {
        var thinned = Cutting.Thinned(Cutting.Turned(Points), unseen);
        return new(thinned, () => thinned.Length < Points.Length ? Cutting.Convex(thinned) : Pieces);
    }

    public static Polygon Box(float width, float height, Vector2 centre = default, float degrees = 0)
    {
        Vector2[] corners = [new(-width / 2, -height / 2), new(width / 2, -height / 2), new(width / 2, height / 2), new(-width / 2, height / 2)];
        return new([.. corners.Select(corner => centre + Node.Turn(corner, degrees))]);
    }

    internal override IEnumerable<nkast.Aether.Physics2D.Collision.Shapes.Shape> Solid(Vector2 scale, float density) =>
        Pieces.Select(piece => new PolygonShape(new Vertices(piece.Select(corner => (corner * scale).ToSolver())), density));
}

/// <summary>A line without an inside.</summary>
public sealed record Chain(bool Closed, params Vector2[] Points) : Shape
{
    internal override IEnumerable<nkast.Aether.Physics2D.Collision.Shapes.Shape> Solid(Vector2 scale, float density) =>
        [new ChainShape(new Vertices(Points.Select(point => (point * scale).ToSolver())), Closed)];

    internal override Outline Drawn(float unseen) => new(Closed ? [.. Points, Points[0]] : Points);
}

static class SolverVectors
{
    public static nkast.Aether.Physics2D.Common.Vector2 ToSolver(this Vector2 v) => new(v.X, v.Y);
    public static Vector2 FromSolver(this nkast.Aether.Physics2D.Common.Vector2 v) => new(v.X, v.Y);
}
