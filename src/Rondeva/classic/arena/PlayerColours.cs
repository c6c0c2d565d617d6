using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>Players must be told apart by the colours of their tiles and shots.</summary>
static class PlayerColours
{
    /// <summary>Of three channels together. Below it, two colours look alike on small tiles.</summary>
    const int Near = 110;

    /// <summary>Plain red, blue, green and yellow: so far apart that no colour is near to two of them, and one is always free.</summary>
    static readonly int[] spare = [430, 406, 424, 422];

    /// <summary>The later one of two that look alike gets another colour, and a plain marble the skin to it.</summary>
    public static IReadOnlyList<Racer> Distinct(IReadOnlyList<Racer> field)
    {
        List<Racer> told = [];
        foreach (var racer in field)
        {
            bool IsFree(Colour colour) => told.TrueForAll(other => Distance(colour, other.Trail) >= Near);
            var skin = IsFree(racer.Trail) ? 0 : spare.First(skin => IsFree(Looks.TrailOf(skin)));
            told.Add(skin == 0 ? racer : racer with { Trail = Looks.TrailOf(skin), Skin = Looks.Find(racer.Skin)?.Family == Family.Color ? skin : racer.Skin });
        }
        return told;
    }

    static int Distance(Colour one, Colour other) => Math.Abs(one.R - other.R) + Math.Abs(one.G - other.G) + Math.Abs(one.B - other.B);
}
