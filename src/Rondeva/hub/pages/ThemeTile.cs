using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>A view into a race in the colours of a theme.</summary>
sealed class ThemeTile : Tile
{
    /// <summary>Among others.</summary>
    public const float Wide = 628;

    public ThemeTile(string name, Action? pressed, Func<Theme?> shown, string view = "") : base(name, pressed) => Children.Add(new Panel(view)
    {
        TakesPointer = false, HasShadow = false, Corner = Look.Corner - 6,
        Children =
        {
            new Image("", "icon_plus") { Size = new(112), Tint = Look.SoftText }.Follows(it => it.Shown = shown() is null),
            new Slopes(view == "" ? "" : view + "Obs").Follows(it => (it.Shown, it.Colour, it.Rolled, it.Larger) = (shown() is not null, shown()?.Obstacles ?? default, 10 * Glow, Size.X / Wide)),
        },
    }.Follows(it => (it.Size, it.Colour) = (Size - new Vector2(IsSelected ? 0 : 12), (shown()?.Ground ?? Look.Field).Lighter(0.06f * Glow))));

    public bool IsSelected { get; set; }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        painter.Plate(Position, Size + new Vector2(IsSelected ? 24 : 0), Look.Corner, IsSelected ? Look.Emerald : Look.Panel, true);
    }

    /// <summary>A marble on its way down.</summary>
    sealed class Slopes(string name) : Control(name)
    {
        public Colour Colour { get; set; }

        /// <summary>How far the marble has rolled.</summary>
        public float Rolled { get; set; }

        public float Larger { get; set; }

        public override void Draw(Painter painter)
        {
            Slope(painter, new(-110, 66), -0.2f);
            Slope(painter, new(110, -96), 0.2f);
            painter.Draw("skin401", Position + new Vector2(-90 + Rolled, 112) * Larger, new(76 * Larger));
        }

        void Slope(Painter painter, Vector2 at, float rise) =>
            painter.Line(Position + (at - new Vector2(170, 170 * rise)) * Larger, Position + (at + new Vector2(170, 170 * rise)) * Larger, 30 * Larger, Colour);
    }
}
