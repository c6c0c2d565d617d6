using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Turns the lines of a track file into pieces. What each word means is told in assets/tracks/README.md.</summary>
sealed class TrackReader
{
    readonly Dictionary<string, Statement> own = [];
    readonly List<PieceGroup> groups = [new()];

    /// <summary>What holds at a line: its space, its surface, the group it belongs to and the names it can use.</summary>
    readonly record struct Scope(Matrix3x2 Space, Surface Surface, PieceGroup Group, Dictionary<string, float> Names, int Depth, Bond? Bond = null,
        Toss? Toss = null)
    {
        public Vector2 At(Vector2 point) => Vector2.Transform(point, Space);
        public float Size => MathF.Sqrt(Math.Abs(Space.GetDeterminant()));
        public float Hand => MathF.Sign(Space.GetDeterminant());
        public bool Moves => Group.Moves || Group.IsMounted;
        public Scope Within(Matrix3x2 inner) => this with { Space = inner * Space };
        public Scope Knowing(string name, float value) => this with { Names = new(Names) { [name] = value } };
    }

    public string Name { get; private set; } = "";

    public IReadOnlyList<PieceGroup> Groups => groups;

    public static TrackReader Read(IEnumerable<Statement> shared, List<Statement> track)
    {
        var reader = new TrackReader();
        foreach (var piece in shared)
            reader.Learn(piece);
        reader.All(track, new(Matrix3x2.Identity, new Surface(), reader.groups[0], [], 0));
        return reader;
    }

    void All(List<Statement> statements, Scope scope)
    {
        if (scope.Depth > 20)
            throw statements[0].Fault("Pieces stand too deep within each other.");
        scope = scope with { Names = new(scope.Names), Depth = scope.Depth + 1 };
        foreach (var statement in statements)
            Do(statement, scope);
    }

    void Do(Statement statement, Scope scope)
    {
        var word = statement.Words[0];
        if (word == "name")
        {
            Name = string.Join(' ', statement.Words[1..]);
            return;
        }
        if (word == "piece")
        {
            Learn(statement);
            return;
        }
        if (word == "set")
        {
            if (statement.Words.Length != 3)
                throw statement.Fault("\"set\" needs a name and a value.");
            scope.Names[statement.Words[1]] = new Words(new(statement.File, statement.Line, ["set", statement.Words[2]]), scope.Names).Number(0);
            return;
        }
        if (own.TryGetValue(word, out var piece))
        {
            Use(piece, statement, scope);
            return;
        }

        var words = new Words(statement, scope.Names);
        scope = scope with { Surface = SurfaceOf(words, scope) };
        if (!Block(statement, words, scope) && !Moving(statement, words, scope))
        {
            var shaped = Shaped(statement, words, scope, isFine: false);
            shaped.Seen[0].Finer = Shaped(statement, words, scope, isFine: true).Seen[0];
            scope.Group.Pieces.Add(shaped);
            if (statement.Inside.Count > 0)
                throw statement.Inside[0].Fault($"Nothing can stand inside \"{word}\".");
        }
        words.MustBeRead();
    }

    void Learn(Statement piece)
    {
        if (piece.Words[0] != "piece" || piece.Words.Length < 2)
            throw piece.Fault("\"piece\" needs a name.");
        if (piece.Words[2..].Select(word => word.Split('=')[0]).FirstOrDefault(Words.IsOption) is { } taken)
            throw piece.Fault($"\"{taken}\" is an option of every line, so it can't be a parameter.");
        own[piece.Words[1]] = piece;
    }

    /// <summary>Puts a piece at a point. Its parameters are written as name=value where it is made, and as options where it is used.</summary>
    void Use(Statement piece, Statement use, Scope scope)
    {
        var parameters = piece.Words[2..].Select(word => word.Split('=')).ToArray();
        var words = new Words(use, scope.Names, parameters.Select(parameter => parameter[0]));
        var inner = scope with { Surface = SurfaceOf(words, scope), Names = [] };
        foreach (var parameter in parameters)
        {
            if (parameter.Length != 2)
                throw piece.Fault($"\"{parameter[0]}\" needs a usual value: {parameter[0]}=1");
            var usual = new Words(new(piece.File, piece.Line, ["piece", parameter[1]]), inner.Names).Number(0);
            inner.Names[parameter[0]] = words.Number(parameter[0], usual);
        }
        inner = inner.Within(Put(words, words.Point(0)));
        words.MustBeRead();
        All(piece.Inside, inner);
    }

    static Surface SurfaceOf(Words words, Scope scope)
    {
        var before = scope.Surface;
        Vector2 Force(string option, Vector2 otherwise) =>
            words.Has(option) ? Vector2.TransformNormal(words.Point(option, default), scope.Space) / scope.Size : otherwise;
        return before with
        {
            Bounce = words.Number("bounce", before.Bounce),
            Grip = words.Number("grip", before.Grip),
            Kills = words.Has("kill") || before.Kills,
            Belt = Force("belt", before.Belt),
            Boost = Force("boost", before.Boost),
            Fast = words.Number("fast", before.Fast),
            // A mark in the colour of what it stands on could not be seen.
            Colour = words.Colour("colour", words.Has("ink") ? null : before.Colour),
            IsTinted = words.Has("tinted") || before.IsTinted && !words.Has("ink"),
            IsPaint = words.Has("paint") || before.IsPaint,
            Cover = words.Number("cover", before.Cover),
            IsInk = words.Has("ink") || before.IsInk,
            Name = words.Text("called", before.Name),
            IsUnseen = words.Has("unseen") || before.IsUnseen,
        };
    }

    static Matrix3x2 Put(Words words, Vector2 at) =>
        Matrix3x2.CreateScale(words.Number("scale", 1)) * Matrix3x2.CreateRotation(words.Number("turn", 0) * MathF.PI / 180) * Matrix3x2.CreateTranslation(at);

    /// <summary>Words that only say where and how often the lines below them stand.</summary>
    bool Block(Statement statement, Words words, Scope scope)
    {
        switch (statement.Words[0])
        {
            case "at":
                All(statement.Inside, scope.Within(Put(words, words.Point(0))));
                return true;
            case "with":
                All(statement.Inside, scope);
                return true;
            case "mirror":
                All(statement.Inside, scope);
                All(statement.Inside, scope.Within(Matrix3x2.CreateScale(-1, 1)));
                return true;
            case "flip":
                All(statement.Inside, scope.Within(Matrix3x2.CreateScale(-1, 1)));
                return true;
            case "toss":
                if (scope.Moves)
                    throw statement.Fault("\"toss\" can't stand inside something that moves.");
                var coin = new object();
                foreach (var hand in new[] { 1, -1 })
                {
                    var still = new PieceGroup { Toss = new(coin, hand < 0) };
                    groups.Add(still);
                    All(statement.Inside, scope.Within(Matrix3x2.CreateScale(hand, 1)) with { Group = still, Toss = still.Toss });
                }
                return true;
            case "together":
                All(statement.Inside, scope with { Bond = new(words.Number(0, 0), words.Number(1, 60)) });
                return true;
            case "repeat":
                var (count, step, turn) = (words.Number(0), words.Point("step", default), words.Number("turn", 0));
                if (count > 500)
                    throw statement.Fault("That is repeated too often.");
                for (var i = 0; i < (int)MathF.Round(count); i++)
                    All(statement.Inside, scope.Knowing(words.Text("as", "i"), i)
                        .Within(Matrix3x2.CreateRotation(turn * i * MathF.PI / 180) * Matrix3x2.CreateTranslation(step * i)));
                return true;
            default:
                return false;
        }
    }

    /// <summary>Words whose inner lines move together around a point.</summary>
    bool Moving(Statement statement, Words words, Scope scope)
    {
        var word = statement.Words[0];
        if (word is not ("spin" or "swing" or "slide" or "move" or "hang" or "lever" or "shuttle" or "pass"))
            return false;
        if (scope.Moves)
            throw statement.Fault("Something that moves can't stand inside something else that moves.");
        var pivot = words.Point(0);
        var group = new PieceGroup { Pivot = scope.At(pivot), Weight = words.Number("weight", 1), Bond = scope.Bond, Toss = scope.Toss };
        groups.Add(group);
        var inside = statement.Inside;
        switch (word)
        {
            case "spin":
                var speed = words.Number(1);
                if (speed == 0)
                    throw statement.Fault("\"spin\" needs a speed in degrees a second.");
                var start = words.Number("from", 0);
                group.Angles = [new(0, start), new(360 / Math.Abs(speed), start + 360 * MathF.Sign(speed))];
                break;
            case "swing":
                var (from, to) = (words.Number(1), words.Number(2));
                group.Angles = Cycle.ThereAndBack(words.Number(3), words.Number("wait", 0), part => from + (to - from) * part);
                break;
            case "slide":
                var way = words.Point(1) - pivot;
                group.Path = Cycle.ThereAndBack(words.Number(2), words.Number("wait", 0), part => way * part);
                break;
            case "move":
                inside = [.. inside.Where(line => !Keys(line, group, scope))];
                break;
            case "pass":
                group.Passes = true;
                break;
            case "hang":
                group.Swings = words.Number(1, 180);
                group.Drag = words.Number("drag", 0);
                break;
            case "lever":
                Shuttle(default, words.Number(1) * scope.Hand);
                break;
            case "shuttle":
                Shuttle(scope.At(words.Point(1)) - group.Pivot, 0);
                break;
        }
        group.Varies = words.Number("vary", 0);
        group.IsDrawn = words.Has("anew");
        var phase = words.Number("phase", 0);
        group.Path = [.. Cycle.From(phase, group.Path, Vector2.Lerp).Select(key => key with { Value = scope.At(pivot + key.Value) })];
        group.Angles = [.. Cycle.From(phase, group.Angles, float.Lerp).Select(key => key with { Value = key.Value * scope.Hand })];
        group.Scales = Cycle.From(phase, group.Scales, Vector2.Lerp);
        All(inside, scope with { Group = group, Space = scope.Space with { Translation = default } });
        return true;

        void Shuttle(Vector2 way, float degrees) =>
            group.Shuttling = new(way, degrees, words.Number(2), words.Number(3)) { Return = words.Number("return", 1), Wait = words.Number("wait", 0) };
    }

    /// <summary>"path", "angle", "grow", "sweep" and "strike" inside "move": seconds and values in turns.</summary>
    static bool Keys(Statement line, PieceGroup group, Scope scope)
    {
        var points = line.Words[0] switch { "path" => group.Path, "grow" => group.Scales, _ => null };
        var turns = line.Words[0] switch { "angle" => group.Angles, "sweep" => group.Sweeps, "strike" => group.Strikes, _ => null };
        if (points is null && turns is null)
            return false;
        var words = new Words(line, scope.Names);
        if (words.Count % 2 != 0 || words.Count < 4)
            throw line.Fault($"\"{line.Words[0]}\" needs seconds and values in turns, at least two of each.");
        for (var i = 0; i < words.Count; i += 2)
        {
            points?.Add(new(words.Number(i), words.Point(i + 1)));
            turns?.Add(new(words.Number(i), words.Number(i + 1)));
        }
        return true;
    }

    /// <param name="isFine">Its curves have more corners than marbles feel.</param>
    Piece Shaped(Statement statement, Words words, Scope scope, bool isFine)
    {
        var moves = scope.Moves;
        Vector2[] Placed(Vector2[] points) => [.. points.Select(scope.At)];
        Piece Filled(Vector2[] points)
        {
            var outline = Outlines.Peaked(Placed(points));
            return new(scope.Surface, Outlines.Solid(outline, moves), [new Polygon(outline)])
            {
                Arrows = [scope.At(points.Aggregate((a, b) => a + b) / points.Length)],
            };
        }

        var thick = words.Number("thick", 0.12f) * scope.Size;
        var round = words.Number("round", 0.05f);
        switch (statement.Words[0])
        {
            case "peg":
                Shape disc = new Circle(words.Number(1, 0.1f) * scope.Size, scope.At(words.Point(0)));
                return new(scope.Surface, [disc], [disc]) { Arrows = [scope.At(words.Point(0))] };
            case "line":
                var points = words.Points(2);
                return Outlines.Band(scope.Surface, Placed(words.Has("smooth") ? Outlines.Smooth(points, false, isFine) : points), thick, moves);
            case "arc":
                return Outlines.Band(scope.Surface, Placed(Outlines.Arc(words.Point(0), words.Number(1), words.Number(2), words.Number(3), isFine)), thick, moves);
            case "box":
                var box = Polygon.Box(words.Point(1).X, words.Point(1).Y, words.Point(0), words.Number("turn", 0));
                return Filled(Outlines.Soft(box.Points, round, isFine));
            case "fill":
                return Filled(words.Has("smooth") ? Outlines.Smooth(words.Points(3), true, isFine) : Outlines.Soft(words.Points(3), round, isFine));
            default:
                throw statement.Fault($"There is no word \"{statement.Words[0]}\".");
        }
    }
}
