using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>Two ways side by side, of which one holds. A press changes to the other.</summary>
public sealed class Either : Tile
{
    const float Edge = 10;

    readonly Func<bool> isFirst;
    float? side;

    public Either(string name, string first, string second, Func<bool> isFirst, Action change) : base(name + "Toggler", change)
    {
        this.isFirst = isFirst;
        Children.Add(new Label(name + "Text").Follows(it => Write(it, isFirst())));
        Children.Add(new Label { Colour = Look.SoftText }.Follows(it => Write(it, !isFirst())));

        void Write(Label label, bool ofFirst) =>
            (label.Text, label.At, label.Width) = (ofFirst ? first : second, new((ofFirst ? -1 : 1) * Size.X / 4, 0), Size.X / 2 - 60);
    }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var wanted = isFirst() ? -1 : 1;
        side = (side ?? wanted) + (wanted - (side ?? wanted)) * Math.Min(1, Clock.RealDelta * 16);
        painter.Round(Position, Size, Look.Corner, Look.Field.Lighter(0.06f * Math.Max(0, Glow)));
        painter.Round(Position + new Vector2(side.Value * Size.X / 4, 0), new(Size.X / 2 - 2 * Edge, Size.Y - 2 * Edge), Look.Corner - Edge, Look.Emerald);
    }
}
