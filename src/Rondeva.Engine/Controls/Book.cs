using System.Numerics;

namespace Rondeva.Engine;

/// <summary>
/// Holds pages that are made for an upright window. In a wide one they lie open, and all on them is larger: what stands above
/// the page's fold moves to the left, the rest to the right, and the row with the title goes over both. Where there is room for
/// one page only, the ways out are in the corners of the window all the same.
/// </summary>
public sealed class Book(string name = "") : Control(name)
{
    internal const float Page = 1440, Title = 200;

    /// <summary>As in a window of 16:9. In a wider one, pages would have less height than at all others.</summary>
    internal const float Largest = 1.58f;

    const float Top = 1280;

    /// <summary>In the row with the title: what stands nearer to the middle stays there.</summary>
    const float Middle = 250;

    internal bool IsOpen { get; private set; }

    /// <summary>Things stand elsewhere than in an upright window.</summary>
    bool isMoved;

    /// <summary>Puts everything in its place for a window that is so wide. Tells how much larger it is now; nothing where no page lies open.</summary>
    internal float? Arrange(float window)
    {
        var page = Scene!.HasTwoPages ? Seen(this) : null;
        var wasMoved = isMoved;
        IsOpen = page is not null;
        isMoved = IsOpen || Scene.Spare > 0;
        if (!isMoved && !wasMoved)
            return null;
        if (page?.Fold is not { } fold)
        {
            foreach (var thing in Things(this))
            {
                thing.Aside = default;
                thing.Aside = thing.Position.Y < Top - Title ? default : new(Outwards(thing) * Scene.Spare, 0);
            }
            return null;
        }
        var (upper, lower) = (Top - Title - fold, fold + Top);
        var (longer, start) = (Math.Max(upper, lower), page.Rows ?? 0);
        var zoom = Math.Min(Largest, Math.Min(window / 2 / Page, 2 * Top / (Title + longer)));
        // Halves stand in the middle of their pages, and rows begin at the same height.
        var (left, right) = page.Rows is null ? (fold + upper / 2, fold - lower / 2) : (start - longer / 2, fold - longer / 2);
        // Ways out are in the corners of the window, however large the page is.
        var (corner, title) = (window / zoom / 2 - Page / 2, Top / zoom - Top);
        foreach (var thing in Things(this))
        {
            thing.Aside = default;
            var at = thing.Position;
            thing.Aside = at.Y < fold ? new(Page / 2, -Title / 2 - right)
                : at.Y < Top - Title ? new(-Page / 2, -Title / 2 - left)
                : new(Outwards(thing) * corner, title);
        }
        return zoom;
    }

    static int Outwards(Control thing) => thing.Position.X < -Middle ? -1 : thing.Position.X > Middle ? 1 : 0;

    static Group? Seen(Node node) => !node.Visible ? null : node is Group { Fold: not null } page ? page
        : node.Children.Select(Seen).FirstOrDefault(found => found is not null);

    /// <summary>
    /// Groups only hold things together: each goes to its own side. What is wider than both pages lies behind them. What is
    /// hidden can wait until it is seen, unless the book closes.
    /// </summary>
    IEnumerable<Control> Things(Node node) => node.Children.OfType<Control>().Where(child => child.Visible || !isMoved)
        .SelectMany(child => child is Group ? Things(child) : child.Size.X > 2 * Page ? [] : [child]);
}
