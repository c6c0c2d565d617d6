using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>The forms that the player builds tracks of, in assets/tracks/obstacles.txt. Tracks are kept by their numbers, so new ones only come at the end.</summary>
public static class ObstacleCatalogue
{
    public static readonly IReadOnlyList<ObstacleForm> All = Read();

    /// <summary>Reads them beside the game, so that no page waits for them.</summary>
    public static void Prepare() => Task.Run(() =>
    {
        foreach (var shape in All.SelectMany(form => form.Seen))
            shape.Prepare();
    });

    /// <summary>A track in its own space, ready to race on.</summary>
    public static Node Build(IEnumerable<ObstacleData> obstacles)
    {
        var track = new Node();
        foreach (var obstacle in obstacles)
        {
            var node = All[obstacle.obsID].Build(obstacle, true);
            node.Parts.Add(new Obstacle(obstacle));
            track.Children.Add(node);
        }
        return track;
    }

    static List<ObstacleForm> Read()
    {
        string[] Text(string file) => [file, File.ReadAllText(Path.Combine(TrackLibrary.OwnFolder, file))];
        var (shared, own) = (Text("pieces.txt"), Text("obstacles.txt"));
        var pieces = Statement.Read(shared[0], shared[1]);
        return [.. Statement.Read(own[0], own[1]).Select(form => new ObstacleForm(form, pieces))];
    }
}

/// <summary>One form of the catalogue.</summary>
public sealed class ObstacleForm
{
    readonly Piece[] still, moving;

    internal ObstacleForm(Statement form, List<Statement> shared)
    {
        Name = string.Join(' ', form.Words.Skip(1).TakeWhile(word => word != "turns"));
        Turns = form.Words[^1] == "turns";
        still = [.. TrackReader.Read(shared, form.Inside).Groups[0].Pieces];
        // What moves must have no skin, which would trap marbles.
        Statement hung = new(form.File, form.Line, ["hang", "0,0"]);
        hung.Inside.AddRange(form.Inside);
        moving = [.. TrackReader.Read(shared, [hung]).Groups[1].Pieces];
        var corners = Seen.SelectMany(Corners).ToArray();
        Box = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
    }

    public string Name { get; }

    /// <summary>Made to turn, and does so as soon as it is placed.</summary>
    public bool Turns { get; }

    /// <summary>The corners of the box that it fills, around its own middle.</summary>
    public (Vector2 Lowest, Vector2 Highest) Box { get; }

    /// <summary>How far it goes from its middle, to the sides and up or down.</summary>
    public Vector2 Reach => Vector2.Max(-Box.Lowest, Box.Highest);

    internal IEnumerable<Shape> Seen => still.SelectMany(piece => piece.Seen);

    /// <summary>A node of that form, as it is set. One that is only looked at has no body.</summary>
    public Node Build(ObstacleData data, bool isSolid)
    {
        var node = new Node { At = data.position, Angle = data.rotation, Scale = data.scale, Tag = data.isKiller ? "Killer" : "" };
        var solid = (data.Moves ? moving : still).Where(piece => piece.Surface.IsSolid).ToArray();
        var surface = solid[0].Surface;
        if (isSolid)
            node.Parts.Add(new Body([.. solid.SelectMany(piece => piece.Solid)])
            {
                Kind = data.Moves ? BodyKind.Kinematic : BodyKind.Fixed, Bounce = surface.Bounce, Friction = surface.Grip, SweepsCrowds = false,
            });
        // Arrows show where it pushes, however the obstacle itself is turned.
        var push = data.isVelocity
            ? Vector2.TransformNormal(new(data.velocityHor, data.velocityVer), Matrix3x2.CreateRotation(-data.rotation * MathF.PI / 180)) / data.scale
            : default;
        var group = new PieceGroup { Angles = data.Moves ? [new(0, 0)] : [] };
        TrackNodes.Paint(node, group, surface with { Kills = data.isKiller, Belt = push }, solid);
        foreach (var marks in still.Where(piece => !piece.Surface.IsSolid).GroupBy(piece => piece.Surface))
        {
            var mark = new Node();
            TrackNodes.Paint(mark, group, marks.Key, [.. marks]);
            node.Children.Add(mark);
        }
        return node;
    }

    /// <summary>Whether a point of its own space lies on it, or so near.</summary>
    public bool Has(Vector2 point, Vector2 near) => Seen.Any(shape => shape switch
    {
        Circle circle => ((point - circle.Centre) / (new Vector2(circle.Radius) + near)).LengthSquared() <= 1,
        Polygon polygon => IsInside(point, polygon.Points) || IsNear(point, polygon.Points, near),
        _ => false,
    });

    static bool IsInside(Vector2 point, Vector2[] outline)
    {
        var isInside = false;
        for (var (i, j) = (0, outline.Length - 1); i < outline.Length; j = i++)
            if (outline[i].Y > point.Y != outline[j].Y > point.Y
                && point.X < (outline[j].X - outline[i].X) * (point.Y - outline[i].Y) / (outline[j].Y - outline[i].Y) + outline[i].X)
                isInside = !isInside;
        return isInside;
    }

    static bool IsNear(Vector2 point, Vector2[] outline, Vector2 near)
    {
        for (var (i, j) = (0, outline.Length - 1); i < outline.Length; j = i++)
        {
            var (from, way, to) = (outline[j] / near, (outline[i] - outline[j]) / near, point / near);
            var part = way == Vector2.Zero ? 0 : Math.Clamp(Vector2.Dot(to - from, way) / way.LengthSquared(), 0, 1);
            if (Vector2.DistanceSquared(to, from + way * part) <= 1)
                return true;
        }
        return false;
    }

    static IEnumerable<Vector2> Corners(Shape shape) => shape switch
    {
        Circle circle => [circle.Centre - new Vector2(circle.Radius), circle.Centre + new Vector2(circle.Radius)],
        Polygon polygon => polygon.Points,
        _ => [],
    };
}
