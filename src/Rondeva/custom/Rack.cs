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

/// <summary>Places for things of the player's own. The next free one is large, and the others stand around it.</summary>
static class Rack
{
    public static Group Of<T>(T[] places, int columns, float top, Vector2 cell, (int Columns, int Rows) large) where T : Control, IPlace
    {
        var rack = new Group();
        rack.Children.AddRange(places);
        return rack.Follows(_ => Arrange(places, columns, new(-columns * cell.X / 2, top), cell, large));
    }

    static void Arrange<T>(T[] places, int columns, Vector2 corner, Vector2 cell, (int Columns, int Rows) large) where T : Control, IPlace
    {
        var next = places.Where(place => place.Cost is not null).MinBy(place => place.Cost);
        var taken = 0;
        foreach (var place in places)
        {
            place.IsNext = place == next;
            while (next is not null && !place.IsNext && taken % columns < large.Columns && taken / columns < large.Rows)
                taken++;
            var (at, size) = place.IsNext ? (0, new Vector2(large.Columns, large.Rows)) : (taken++, Vector2.One);
            (place.Size, place.At) = (cell * size - new Vector2(16), corner + cell * new Vector2(at % columns + size.X / 2, -at / columns - size.Y / 2));
        }
    }
}
