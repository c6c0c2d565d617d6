using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>A view into a race in the colours of a theme, or a free place for one.</summary>
sealed class ThemeTile : Tile
{
    readonly Func<int?> theme;

    /// <param name="name">Of the tile.</param>
    /// <param name="pressed">Chooses the theme.</param>
    /// <param name="theme">Its number; none for a free place.</param>
    /// <param name="own">The marble that rolls there.</param>
    /// <param name="view">Name of what is seen of the course.</param>
    public ThemeTile(string name, Action? pressed, Func<int?> theme, Func<Slot> own, string view = "") : base(name, pressed)
    {
        this.theme = theme;
        Children.Add(new CourseView(view).Follows(it =>
        {
            (it.Shown, it.Theme, it.Size, it.Hop) = (theme() is not null, theme() ?? 1, Size - new Vector2(12), Glow);
            it.Wear(own());
        }));
    }

    public bool IsSelected { get; set; }

    /// <summary>A place for a theme that isn't there yet.</summary>
    public bool IsFree => theme() is null;

    /// <summary>The first of the free places.</summary>
    public bool IsNext { get; set; }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (!IsFree)
            painter.Plate(Position, Size + new Vector2(IsSelected ? 12 : 0), 20, IsSelected ? Look.Emerald : Look.PanelEdge.Lighter(0.3f * Glow), true);
        else if (IsNext)
            Invite(painter);
    }

    /// <summary>Marbles in all colours.</summary>
    void Invite(Painter painter)
    {
        const int hues = 7;
        DrawFree(painter, 20);
        var (middle, radius) = (Position + new Vector2(0, 50), Math.Min(0.26f * Size.Y, 190));
        for (var i = 0; i < hues; i++)
            painter.Draw("skin401", middle + Dial.At((float)i / hues) * radius, new(radius * (0.8f + 0.06f * Glow)), 0,
                Colour.OfHue(360f / hues * i, 0.72f, 1));
        painter.Draw("icon_palette", middle, new(0.8f * radius), 0, Look.Text);
        painter.Text("Mix your own", Position + new Vector2(0, 56 - Size.Y / 2), Look.Body, Look.Text);
    }
}
