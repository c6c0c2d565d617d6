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

/// <summary>Places for things of the player's own. What there is comes first, then the next free one, both large. The others wait in quiet rows below.</summary>
static class Rack
{
    const float Wide = 1312;

    /// <summary>Arranges them anew whenever something has changed.</summary>
    /// <param name="places">All of them, in the order of their numbers.</param>
    /// <param name="perRow">So many wait in one row, below that height.</param>
    /// <param name="below">Top of the waiting ones.</param>
    /// <param name="large">The middles and sizes of that many large ones.</param>
    public static Group Of<T>(T[] places, int perRow, float below, Func<int, IEnumerable<(Vector2 At, Vector2 Size)>> large) where T : Control, IPlace
    {
        var rack = new Group();
        rack.Children.AddRange(places);
        return rack.Follows(_ =>
        {
            var next = places.Where(place => place.Cost is not null).MinBy(place => place.Cost);
            foreach (var place in places)
                place.IsNext = place == next;
            T[] seen = [.. places.Where(place => place.Cost is null), .. next is null ? Array.Empty<T>() : [next]];
            foreach (var (place, (at, size)) in seen.Zip(large(seen.Length)))
                (place.At, place.Size) = (at, size);
            var cell = Wide / perRow;
            foreach (var (index, place) in places.Except(seen).Index())
                (place.At, place.Size) = (new((index % perRow + 0.5f) * cell - Wide / 2, below - (index / perRow + 0.5f) * cell), new(cell - 14));
        });
    }
}
