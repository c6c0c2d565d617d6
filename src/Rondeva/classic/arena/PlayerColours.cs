using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>Players must be told apart by the colours of their tiles and shots.</summary>
static class PlayerColours
{
    /// <summary>Below it, two colours look alike on small tiles.</summary>
    const float Near = 0.45f;

    /// <summary>Plain red, blue, green, yellow, magenta and cyan: whatever three others wear, one of them is far from it.</summary>
    static readonly int[] spare = [430, 406, 424, 422, 412, 410];

    /// <summary>The later one of two that look alike gets the colour that is farthest from all others, and a plain marble the skin to it.</summary>
    public static IReadOnlyList<Racer> Distinct(IReadOnlyList<Racer> field)
    {
        Racer[] told = [.. field];
        for (var place = 1; place < told.Length; place++)
        {
            var racer = told[place];
            if (told.Take(place).All(other => Distance(racer.Trail, other.Trail) >= Near))
                continue;
            var skin = spare.MaxBy(skin => told.Where(other => other != racer).Min(other => Distance(Looks.TrailOf(skin), other.Trail)));
            told[place] = racer with { Trail = Looks.TrailOf(skin), Skin = Looks.Find(racer.Skin)?.Family == Family.Color ? skin : racer.Skin };
        }
        return told;
    }

    public static float Distance(Colour one, Colour other) => Vector3.Distance(Seen(one), Seen(other));

    /// <summary>As the eye tells colours apart: by the hue first, also of dark ones, and only then by how bright they are.</summary>
    static Vector3 Seen(Colour colour)
    {
        var strongest = Math.Max(0.35f, Math.Max(colour.R, Math.Max(colour.G, colour.B)) / 255f);
        return new((colour.R / 255f - colour.Brightness) / strongest, (colour.B / 255f - colour.Brightness) / strongest, colour.Brightness / 2);
    }
}
