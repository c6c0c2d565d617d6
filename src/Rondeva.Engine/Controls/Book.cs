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
        if (!isMoved && !wasMoved)
            return null;
        var (zoom, fold, left, right) = (Zoom(window), float.NegativeInfinity, 0f, 0f);
        if (IsOpen)
        {
            var page = Folded(this);
            // Without a fold it is as if it were at the lower edge of the window.
            fold = page?.Fold ?? Top - 2 * Top / zoom;
            var (above, below) = (Top - Title - fold, fold + Top);
            zoom = Math.Min(zoom, 2 * Top / (Title + Math.Max(above, below)));
            // Halves stand in the middle of their pages, and rows begin at the same height.
            (left, right) = (-below / 2, above / 2);
            if (page?.Rows is { } start)
                (left, right) = (Math.Max(above, below) / 2 - Title / 2 - start, Math.Max(above, below) / 2 - Title / 2 - fold);
        }
        // Ways out are in the corners of the window, however large the page is.
        var (corner, title) = IsOpen ? (window / zoom / 2 - Page / 2, Top / zoom - Top) : (Scene.Spare, 0);
        foreach (var thing in Things(this))
        {
            thing.Aside = default;
            var at = thing.Position;
            thing.Aside = at.Y >= Top - Title ? new(Outwards(thing) * corner, title) : !IsOpen ? default : at.Y < fold ? new(Page / 2, right) : new(-Page / 2, left);
        }
        return IsOpen ? zoom : null;
    }

    static int Outwards(Control thing) => thing.Position.X < -Middle ? -1 : thing.Position.X > Middle ? 1 : 0;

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
