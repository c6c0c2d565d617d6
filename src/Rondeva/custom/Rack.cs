using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Custom;

/// <summary>A place for something of the player's own.</summary>
interface IPlace
{
    /// <summary>What it takes to fill it, in emeralds. None where there is something.</summary>
    int? Cost { get; }

    /// <summary>The one to be filled next. It says what it is for.</summary>
    bool IsNext { get; set; }
}

/// <summary>Places for things of the player's own. What there is comes first, then the next free one, both large. A few of those that come after it wait at its sides, smaller and smaller.</summary>
static class Rack
{
    const float Wide = 1312;

    /// <summary>So many wait at each side.</summary>
    const int Beside = 3;

    /// <summary>Arranges them anew whenever something has changed.</summary>
    /// <param name="places">All of them, in the order of their numbers.</param>
    /// <param name="at">The middle of the rack.</param>
    /// <param name="high">Its height.</param>
    /// <param name="small">At least so much room has each one that waits.</param>
    /// <param name="large">The middles and sizes of that many large ones in a box, measured from its middle.</param>
    public static Group Of<T>(T[] places, float at, float high, float small, Func<int, Vector2, IEnumerable<(Vector2 At, Vector2 Size)>> large) where T : Control, IPlace
    {
        var rack = new Group { At = new(0, at) };
        rack.Children.AddRange(places);
        return rack.Follows(_ =>
        {
            var next = places.Where(place => place.Cost is not null).MinBy(place => place.Cost);
            foreach (var place in places)
                place.IsNext = place == next;
            T[] seen = [.. places.Where(place => place.Cost is null), .. next is null ? Array.Empty<T>() : [next]];
            T[] waiting = [.. places.Except(seen).Take(2 * Beside)];
            foreach (var place in places)
                place.Shown = seen.Contains(place) || waiting.Contains(place);
            foreach (var (place, (middle, size)) in seen.Zip(large(seen.Length, new(Wide - waiting.Length * small, high))))
                (place.At, place.Size, place.Cover) = (middle, size, 1);
            if (next is null)
                return;
            var beside = seen.Where(place => place.At.Y == next.At.Y).Max(place => Math.Abs(place.At.X) + place.Size.X / 2) + 6;
            var strip = (Wide / 2 - beside) / Beside;
            foreach (var (index, place) in waiting.Index())
            {
                var (side, away) = (index % 2 == 0 ? -1 : 1, index / 2);
                place.At = new(side * (beside + (away + 0.5f) * strip), next.At.Y);
                place.Size = next.Size * Math.Min(0.8f, (strip - 14) / next.Size.X) * (1 - 0.18f * away);
                place.Cover = place.IsHovered ? 1 : 0.9f - 0.25f * away;
            }
        });
    }
}
