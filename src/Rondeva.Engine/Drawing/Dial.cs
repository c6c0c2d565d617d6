using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Round things, counted from the top and clockwise.</summary>
public static class Dial
{
    /// <summary>Where a hand of length 1 points after such a part of its turn.</summary>
    public static Vector2 At(float part)
    {
        var (sin, cos) = MathF.SinCos(part * MathF.Tau);
        return new(sin, cos);
    }

    /// <summary>A ring, or as much of it as the part says, with as many corners as make it round at its size.</summary>
    public static void Ring(this Painter painter, Vector2 middle, float radius, float thick, Colour colour, float part = 1)
    {
        var pieces = MathF.Ceiling(5 * MathF.Sqrt(radius * painter.Scale));
        for (var piece = 0; piece < pieces * part; piece++)
        {
            var (from, to) = (At(piece / pieces), At(Math.Min((piece + 1) / pieces, part)));
            painter.Band(middle + from * radius, from * thick / 2, middle + to * radius, to * thick / 2, colour, colour);
        }
    }
}
