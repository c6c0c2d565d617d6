using System.Numerics;

namespace Rondeva.Engine;

/// <summary>
/// How a scene fits its window. All controls are measured on a canvas 1440 wide and 2560 high, or the other way round where it
/// lies. In a wider window there is room beside it: pages lie open there, as <see cref="Book"/> says, and races come nearer.
/// </summary>
public sealed partial class Scene
{
    /// <summary>More, and too little would be seen of what comes.</summary>
    const float Largest = 1.5f;

    /// <summary>Width of a stage with room for controls on both sides. In a wider window all of it is larger.</summary>
    const float WithSides = 3040;

    /// <summary>The screen is turned: 2560 x 1440 instead of 1440 x 2560.</summary>
    public bool Lying { get; set; }

    /// <summary>
    /// The view goes down a long stage. In a wide window it comes nearer, and shows less of it at a time: the stage grows as
    /// its controls do, to this power. 0 where all of it is seen at once.
    /// </summary>
    public float Approach { get; set; }

    /// <summary>What the world shows beside the canvas is as dark as it should be.</summary>
    public bool HasOwnSides { get; set; }

    /// <summary>In a wide window an upright one is less high, and everything on it larger.</summary>
    public Vector2 CanvasSize => Lying ? new(2560, 1440) : new(1440, 2560 / Zoom);

    /// <summary>So much larger than in an upright window all controls are.</summary>
    public float Zoom { get; private set; } = 1;

    /// <summary>And so much everything on the stage.</summary>
    public float Nearness { get; private set; } = 1;

    /// <summary>Free room on each side of the canvas, in a window that is wider.</summary>
    public float Beside { get; internal set; }

    /// <summary>The same above and below it, in one that is higher.</summary>
    public float Above { get; private set; }

    /// <summary>Beside a page there is room for another one.</summary>
    public bool HasTwoPages { get; private set; }

    /// <summary>What an only page may use on each side, as it is too little for another one.</summary>
    internal float Spare => Lying || HasTwoPages ? 0 : Beside;

    /// <summary>What stands across a page has more width than height.</summary>
    public bool IsBroad => HasTwoPages || Spare > 380;

    /// <summary>How much of the width pages take, on the canvas and beside it.</summary>
    public float PageWidth => Canvas.Children.OfType<Book>().Select(book => book.IsOpen ? 2 * CanvasSize.X : CanvasSize.X + 2 * Spare)
        .DefaultIfEmpty(CanvasSize.X).Max();

    /// <summary>Of the window, for a unit of the canvas.</summary>
    internal float Pixels { get; private set; } = 1;

    /// <summary>The canvas fills the window, as far as their forms agree.</summary>
    internal void Fit()
    {
        var window = Scenes.Window;
        if (window == default)
            return;
        var wide = 2560 * window.X / window.Y;
        HasTwoPages = !Lying && wide > 3160;
        var large = Approach > 0 ? Math.Clamp(wide / WithSides, 1, Largest) : 1;
        Nearness = MathF.Pow(large, Approach);
        Zoom = Canvas.Children.OfType<Book>().Max(book => book.Arrange(wide)) ?? large;
        Pixels = Math.Min(window.X / CanvasSize.X, window.Y / CanvasSize.Y);
        (Beside, Above) = ((window.X / Pixels - CanvasSize.X) / 2, (window.Y / Pixels - CanvasSize.Y) / 2);
    }

    /// <summary>Where a point of the world is seen on the canvas, and how many of its units one of the world takes.</summary>
    public (Vector2 At, float Unit) OnCanvas(Vector2 at)
    {
        var unit = CanvasSize.Y / (2 * Camera.Reach);
        return ((at - Camera.DrawnAt) * unit, unit);
    }
}
