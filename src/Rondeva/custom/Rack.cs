using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>Slots for things of the player's own. What there is stands in equal cells, and the next free slot takes what is left of the last row.</summary>
static class Rack
{
    const float Gap = 24;

    /// <summary>Arranges them anew whenever something has changed.</summary>
    /// <param name="slots">All of them, in the order of their numbers.</param>
    /// <param name="tall">So many times as high as wide are these things.</param>
    /// <param name="place">What the rack has of the page.</param>
    public static Group Of(CustomSlot[] slots, float tall, Func<Scene, Area> place)
    {
        var rack = new Group();
        rack.Children.AddRange(slots);
        return rack.Follows(_ =>
        {
            var (at, size) = place(rack.Scene!);
            rack.At = at;
            var next = slots.Where(slot => slot.Cost is not null).MinBy(slot => slot.Cost);
            foreach (var slot in slots)
                (slot.IsNext, slot.Shown) = (slot == next, slot == next || slot.IsThere);
            CustomSlot[] seen = [.. slots.Where(slot => slot != next && slot.IsThere), .. next is null ? Array.Empty<CustomSlot>() : [next]];
            int Rows(int columns) => (seen.Length + columns - 1) / columns;
            Vector2 Cell(int columns) => (size + new Vector2(Gap)) / new Vector2(columns, Rows(columns));
            float Fit(int columns) => Math.Min(Cell(columns).X * tall, Cell(columns).Y);
            // Of those that are nearly as good, the one that leaves most room for the next: its button must be read.
            bool HasWords(int columns) => next is null || (columns - (seen.Length - 1) % columns) * Cell(columns).X - Gap > CustomSlot.Least(Cell(columns).Y - Gap);
            int[] readable = [.. Enumerable.Range(1, seen.Length).Where(HasWords)];
            var best = readable.Max(Fit);
            var columns = readable.First(columns => Fit(columns) > 0.9f * best);
            var cell = Cell(columns);
            foreach (var (index, slot) in seen.Index())
            {
                var (left, wide) = (index % columns, slot == next ? columns - index % columns : 1);
                slot.At = new((left + wide / 2f - columns / 2f) * cell.X, (Rows(columns) / 2f - 0.5f - index / columns) * cell.Y);
                slot.Size = new(wide * cell.X - Gap, cell.Y - Gap);
            }
        });
    }
}
