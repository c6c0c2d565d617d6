using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>Players are told apart by the colours of their tiles. Where two have chosen nearly the same, one has dots on it.</summary>
static class PlayerColours
{
    /// <summary>Below it, two colours look alike on small tiles.</summary>
    const float Near = 0.07f;

    /// <summary>How many dots each player's tiles have: the fewest that nobody before has on such a colour.</summary>
    public static IReadOnlyList<int> Dots(IReadOnlyList<Colour> colours)
    {
        var dots = new int[colours.Count];
        for (var player = 0; player < dots.Length; player++)
            while (Enumerable.Range(0, player).Any(other => dots[other] == dots[player] && Distance(colours[other], colours[player]) < Near))
                dots[player]++;
        return dots;
    }

    public static float Distance(Colour one, Colour other) => Vector3.Distance(Seen(one), Seen(other));

    /// <summary>As the eye sees it: how light it is, and how far from green to red and from blue to yellow. The numbers are those of Oklab.</summary>
    static Vector3 Seen(Colour colour)
    {
        var light = new Vector3(Linear(colour.R), Linear(colour.G), Linear(colour.B));
        float Cone(float red, float green, float blue) => MathF.Cbrt(Vector3.Dot(light, new(red, green, blue)));
        var cones = new Vector3(Cone(0.412f, 0.536f, 0.052f), Cone(0.212f, 0.681f, 0.107f), Cone(0.088f, 0.282f, 0.63f));
        return new(Vector3.Dot(cones, new(0.21f, 0.794f, -0.004f)), Vector3.Dot(cones, new(1.978f, -2.429f, 0.451f)),
            Vector3.Dot(cones, new(0.026f, 0.783f, -0.809f)));
    }

    static float Linear(byte channel) => MathF.Pow(channel / 255f, 2.2f);
}
