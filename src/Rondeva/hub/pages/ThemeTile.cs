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

    /// <summary>The first of the free places.</summary>
    public bool IsNext { get; set; }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (theme() is not null)
            painter.Plate(Position, Size + new Vector2(IsSelected ? 12 : 0), 20, IsSelected ? Look.Emerald : Look.PanelEdge.Lighter(0.3f * Glow), true);
        else if (IsNext)
            Invite(painter);
        else
        {
            painter.Round(Position, Size, 20, Look.TextOnGround.Fade(0.07f + 0.1f * Glow));
            painter.Draw("icon_plus", Position, new(72), 0, Look.TextOnGround.Fade(0.3f + 0.5f * Glow));
        }
    }

    /// <summary>Marbles in all colours.</summary>
    void Invite(Painter painter)
    {
        const int hues = 5;
        painter.Plate(Position, Size, 20, Look.Panel.Lighter(0.1f * Glow), true);
        painter.Rim(Position, Size, 20, 0.2f);
        for (var place = 0; place < hues; place++)
            painter.Draw("skin401", Position + new Vector2((place - (hues - 1) / 2f) * 112, 50), new(104 + 8 * Glow), 0, Colour.OfHue(360f / hues * place, 0.72f, 1));
        painter.Text("Mix your own", Position - new Vector2(0, 90), Look.Body, Look.Text);
    }
}
