using System.Numerics;

namespace Rondeva.Engine;

/// <summary>Two open pages as a single wide one, for those without a fold: they arrange themselves anew there.</summary>
public static class Spread
{
    /// <summary>From the middle of the left page to that of the right one.</summary>
    public const float Pitch = Book.Page;

    /// <summary>All that both pages have, seen from the left one. None where there is room for one page only.</summary>
    public static Area? On(Scene scene)
    {
        const float margin = 60;
        if (!scene.HasTwoPages)
            return null;
        // Its width, where an upright page is as high as the window.
        var window = 2560 * (scene.CanvasSize.X + 2 * scene.Beside) / scene.CanvasSize.Y;
        var high = 2560 / Book.Zoom(window) - Book.Title - margin;
        return new(new(Pitch / 2, Book.Head - high / 2), new(Pitch + Area.Wide, high));
    }

    /// <summary>A part of an only page, as wide as the window allows.</summary>
    public static Area Across(Scene scene, float top, float bottom) => Area.Between(top, bottom, Area.Wide + 2 * scene.Spare);

    /// <summary>Where pages lie open the control stands elsewhere, and may be larger. On an only page it is where it was put.</summary>
    /// <param name="control">At its place on an upright page.</param>
    /// <param name="at">Tells the other one, from all that both pages have.</param>
    /// <param name="size">None where it stays the same.</param>
    public static T WhenOpen<T>(this T control, Func<Area, Vector2> at, Vector2? size = null) where T : Control
    {
        var (alone, small) = (control.At, control.Size);
        return control.Follows(it =>
        {
            var open = On(it.Scene!);
            it.At = open is { } all ? at(all) : alone;
            if (size is { } large)
                it.Size = open is null ? small : large;
        });
    }

    /// <summary>Then it is in the middle below both pages.</summary>
    /// <param name="group">What an upright page has at its foot.</param>
    /// <param name="high">Its height.</param>
    public static Group AtFoot(this Group group, float high) => group.WhenOpen(open => new(open.At.X, open.Bottom + high / 2));
}
