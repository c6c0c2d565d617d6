using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>The turning ring that marbles wait in: where it stands, and what it measures.</summary>
public sealed record Gate(Vector2 Centre, float Inner, float Thick)
{
    const int Sides = 48;

    /// <summary>Turns with the ring, and stirs the marbles. None where it would stand in a start.</summary>
    public Vector2? Bar { get; init; }

    /// <summary>Height of an invisible wall below.</summary>
    public float? Floor { get; init; }

    public float Outer => Inner + Thick;

    /// <summary>Puts the ring into the world, turning by so many degrees a second. What stands with it goes with it.</summary>
    internal Node Stand(float turning)
    {
        var gate = Scenes.Copy(new("circleRotation", () => new Node { Children = { Ring(turning) } }), Centre);
        if (Floor is { } floor)
            gate.Children.Add(new("invisibleWall") { At = new(0, floor - Centre.Y), Parts = { new Body(Polygon.Box(5, 0.2f)) } });
        return gate;
    }

    Node Ring(float turning)
    {
        Polygon[] bar = Bar is { } size ? [Polygon.Box(size.X, size.Y)] : [];
        return new()
        {
            Parts =
            {
                new Body([.. Enumerable.Range(0, Sides).Select(Piece), .. bar]) { Kind = BodyKind.Kinematic, Friction = 0.3f },
                new Spin(turning),
                new Form([Half(0), Half(Sides / 2), .. bar]) { Layer = 2, Colour = Look.Gold },
            },
        };
    }

    static Vector2 At(int side, float radius)
    {
        var (sin, cos) = MathF.SinCos(side * MathF.Tau / Sides);
        return new Vector2(cos, sin) * radius;
    }

    Polygon Piece(int side) => new(At(side, Inner), At(side, Outer), At(side + 1, Outer), At(side + 1, Inner));

    Polygon Half(int from)
    {
        var sides = Enumerable.Range(from, Sides / 2 + 1);
        return new([.. sides.Select(side => At(side, Outer)), .. sides.Reverse().Select(side => At(side, Inner))]);
    }
}
