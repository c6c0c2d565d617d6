using System.Numerics;

namespace Rondeva.Engine;

/// <summary>
/// Holds pages that are made for an upright window. In a wide one they lie open, and all on them is larger: what stands above
/// the page's fold moves to the left, the rest to the right, and the row with the title goes over both. A page without a fold
/// has both for itself, see <see cref="Spread"/>. Where there is room for one page only, the ways out are in the corners of the
/// window all the same.
/// </summary>
public sealed class Book(string name = "") : Control(name)
{
    internal const float Page = 1440, Title = 200;

    /// <summary>As in a window of 16:9. In a wider one, pages would have less height than at all others.</summary>
    const float Largest = 1.58f;

    const float Top = 1280;

    /// <summary>The lower end of the row with the title.</summary>
    internal const float Head = Top - Title;

    /// <summary>In the row with the title: what stands nearer to the middle stays there.</summary>
    const float Middle = 250;

    internal bool IsOpen { get; private set; }

    /// <summary>Things stand elsewhere than in an upright window.</summary>
    bool isMoved;

    /// <summary>How much larger an open page can be in a window that is so wide.</summary>
    internal static float Zoom(float window) => Math.Min(Largest, window / 2 / Page);

    /// <summary>Puts everything in its place for a window that is so wide. Tells how much larger it is now; nothing where no page lies open.</summary>
    internal float? Arrange(float window)
    {
        var wasMoved = isMoved;
        IsOpen = Scene!.HasTwoPages && Children.Any(child => child.Visible);
        isMoved = IsOpen || Scene.Spare > 0;
        if (!IsOpen)
        {
            if (isMoved || wasMoved)
                Move(at => at.Y < Head ? default : new(Outwards(at) * Scene.Spare, 0));
            return null;
        }
        var (page, zoom) = (Folded(this), Zoom(window));
        // Without a fold it is as if it were at the lower edge of the window.
        var fold = page?.Fold ?? Top - 2 * Top / zoom;
        var (above, below) = (Head - fold, fold + Top);
        var longer = Math.Max(above, below);
        zoom = Math.Min(zoom, 2 * Top / (Title + longer));
        // Halves stand in the middle of their pages, and rows begin at the same height.
        var (left, right) = page?.Rows is { } start ? ((longer - Title) / 2 - start, (longer - Title) / 2 - fold) : (-below / 2, above / 2);
        // Ways out are in the corners of the window, however large the page is.
        var (corner, title) = (window / zoom / 2 - Page / 2, Top / zoom - Top);
        Move(at => at.Y >= Head ? new(Outwards(at) * corner, title) : at.Y < fold ? new(Page / 2, right) : new(-Page / 2, left));
        return zoom;
    }

    /// <param name="aside">Tells how far from where it stands in an upright window.</param>
    void Move(Func<Vector2, Vector2> aside)
    {
        foreach (var thing in Things(this))
        {
            thing.Aside = default;
            thing.Aside = aside(thing.Position);
        }
    }

    static int Outwards(Vector2 at) => at.X < -Middle ? -1 : at.X > Middle ? 1 : 0;

    /// <summary>The page that is seen, if it has a fold. Pages are groups, and stand in nothing but groups.</summary>
    static Group? Folded(Node node) => node.Children.OfType<Group>().Where(group => group.Visible)
        .Select(group => group.Fold is null ? Folded(group) : group).FirstOrDefault(found => found is not null);

    /// <summary>
    /// Groups only hold things together: each goes to its own side. What is wider than both pages lies behind them. What is
    /// hidden can wait until it is seen, unless the book closes.
    /// </summary>
    IEnumerable<Control> Things(Node node) => node.Children.OfType<Control>().Where(child => child.Visible || !isMoved)
        .SelectMany(child => child is Group ? Things(child) : child.Size.X > 2 * Page ? [] : [child]);
}
