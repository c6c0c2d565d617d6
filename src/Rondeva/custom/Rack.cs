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

/// <summary>Places for things of the player's own. What there is comes first, then the next free one, both large. Of the others only the edges are seen, on both sides of its row.</summary>
static class Rack
{
    const float Wide = 1312;

    /// <summary>Arranges them anew whenever something has changed.</summary>
    /// <param name="places">All of them, in the order of their numbers.</param>
    /// <param name="at">The middle of the rack.</param>
    /// <param name="high">Its height.</param>
    /// <param name="edge">At least so much is seen of each one that waits.</param>
    /// <param name="large">The middles and sizes of that many large ones in a box, measured from its middle.</param>
    public static Group Of<T>(T[] places, float at, float high, float edge, Func<int, Vector2, IEnumerable<(Vector2 At, Vector2 Size)>> large) where T : Control, IPlace
    {
        var rack = new Group { At = new(0, at) };
        rack.Children.AddRange(places);
        return rack.Follows(_ =>
        {
            var next = places.Where(place => place.Cost is not null).MinBy(place => place.Cost);
            foreach (var place in places)
                place.IsNext = place == next;
            T[] seen = [.. places.Where(place => place.Cost is null), .. next is null ? Array.Empty<T>() : [next]];
            T[] waiting = [.. places.Except(seen)];
            foreach (var (place, (middle, size)) in seen.Zip(large(seen.Length, new(Wide - waiting.Length * edge, high))))
                (place.At, place.Size, place.Cover) = (middle, size, 1);
            if (next is null)
                return;
            var beside = seen.Where(place => place.At.Y == next.At.Y).Max(place => Math.Abs(place.At.X) + place.Size.X / 2) + 6;
            var onLeft = (waiting.Length + 1) / 2;
            foreach (var (index, place) in waiting.Index())
            {
                var (side, count) = index < onLeft ? (-1, onLeft) : (1, waiting.Length - onLeft);
                var (strip, away) = ((Wide / 2 - beside) / count, Math.Abs(index - onLeft + 0.5f));
                (place.At, place.Size) = (new(side * (beside + away * strip), next.At.Y), new(strip, next.Size.Y));
                place.Cover = place.IsHovered ? 1 : 0.7f - 0.6f * away / count;
            }
        });
    }
}
