using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>Places for things of the player's own. What there is stands in equal cells, and the next free place takes what is left of the last row.</summary>
static class Rack
{
    const float Gap = 24;

    /// <summary>Arranges them anew whenever something has changed.</summary>
    /// <param name="places">All of them, in the order of their numbers.</param>
    /// <param name="at">The middle of the rack.</param>
    /// <param name="high">Its height.</param>
    /// <param name="tall">At least so many times as high as wide is a cell.</param>
    public static Group Of(Place[] places, float at, float high, float tall)
    {
        var rack = new Group { At = new(0, at) };
        rack.Children.AddRange(places);
        return rack.Follows(_ =>
        {
            var next = places.Where(place => place.Cost is not null).MinBy(place => place.Cost);
            foreach (var place in places)
                (place.IsNext, place.Shown) = (place == next, place == next || place.Cost is null);
            Place[] seen = [.. places.Where(place => place.Cost is null), .. next is null ? Array.Empty<Place>() : [next]];
            var columns = 1;
            int Rows() => (seen.Length + columns - 1) / columns;
            while (Rows() * tall * Pieces.Width / columns > high)
                columns++;
            var cell = new Vector2(Pieces.Width + Gap, high + Gap) / new Vector2(columns, Rows());
            foreach (var (index, place) in seen.Index())
            {
                var (left, wide) = (index % columns, place == next ? columns - index % columns : 1);
                place.At = new((left + wide / 2f - columns / 2f) * cell.X, (Rows() / 2f - 0.5f - index / columns) * cell.Y);
                place.Size = new(wide * cell.X - Gap, cell.Y - Gap);
            }
        });
    }
}
