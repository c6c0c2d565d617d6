using System.Numerics;

namespace Rondeva.Engine;

/// <summary>
/// Holds pages that are made for an upright window. In a wide one they lie open, and all on them is larger: what stands above
/// the page's fold is at the left, the rest at the right, and the row with the title goes over both.
/// </summary>
public sealed class Book(string name = "") : Control(name)
{
    const float Page = 1440, Top = 1280, Title = 200, Largest = 1.75f;

    /// <summary>In the row with the title: what stands nearer to the middle stays there.</summary>
    const float Aside = 250;

    enum Part { Left, Middle, Right, Upper, Lower }

    /// <summary>The page that lies open, how large, and where the halves have their middles. None where there is no room, or no fold.</summary>
    (float Fold, float Scale, float Upper, float Lower)? open;

    /// <summary>Where the pointer is. A drag doesn't leave it.</summary>
    Part under;

    /// <summary>Something lies over the book, and has the pointer.</summary>
    public required Func<bool> IsCovered { get; init; }

    internal bool IsOpen => open is not null;

    internal float Width => Page * (open is { Scale: var scale } ? 2 * scale : 1);

    /// <summary>For one of two pages.</summary>
    float Room => Scene!.CanvasSize.X / 2 + Scene.Beside;

    internal void Arrange()
    {
        open = null;
        if (!Scene!.HasTwoPages || Seen(this) is not { Fold: { } fold } page)
            return;
        var (upper, lower) = (Top - Title - fold, fold + Top);
        var scale = Math.Min(Largest, Math.Min(Room / Page, 2 * Top / (Title + Math.Max(upper, lower))));
        open = page.Rows is { } top ? (fold, scale, top - Math.Max(upper, lower) / 2, fold - Math.Max(upper, lower) / 2)
            : (fold, scale, fold + upper / 2, fold - lower / 2);
    }

    static Group? Seen(Node node) => !node.Visible ? null : node is Group { Fold: not null } page ? page
        : node.Children.Select(Seen).FirstOrDefault(found => found is not null);

    /// <summary>From the middle of the window to that of the page, as that part of it is seen.</summary>
    Vector2 Shift(Part part)
    {
        var (_, scale, upper, lower) = open!.Value;
        return part switch
        {
            Part.Upper => scale * new Vector2(-Page / 2, -Title / 2 - upper),
            Part.Lower => scale * new Vector2(Page / 2, -Title / 2 - lower),
            // Ways out are in the corners of the window, however large the page is.
            _ => new((part - Part.Middle) * (Room - scale * Page / 2), Top - scale * Top),
        };
    }

    static Part InTitle(float x) => x < -Aside ? Part.Left : x > Aside ? Part.Right : Part.Middle;

    internal (Vector2 Shift, float Scale) PlaceOf(Vector2 at) =>
        (Shift(at.Y < open!.Value.Fold ? Part.Lower : at.Y < Top - Title ? Part.Upper : InTitle(at.X)), open.Value.Scale);

    /// <summary>The point of the page that is seen there.</summary>
    internal Vector2 Under(Vector2 at)
    {
        if (open is not { } now || IsCovered())
            return at;
        if (!Pointer.IsHeld)
            under = at.Y > Top - Title * now.Scale ? InTitle(at.X / now.Scale) : at.X < 0 ? Part.Upper : Part.Lower;
        at = (at - Shift(under)) / now.Scale;
        // What is beyond the fold is seen elsewhere.
        return under == Part.Upper ? at with { Y = Math.Max(at.Y, now.Fold) } : under == Part.Lower ? at with { Y = Math.Min(at.Y, now.Fold) } : at;
    }
}
