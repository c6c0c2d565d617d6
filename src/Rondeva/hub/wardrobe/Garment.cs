using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;

namespace Rondeva.Hub;

/// <summary>A skin or a pair of eyes on its shelf.</summary>
sealed class Garment : Ware
{
    /// <summary>Of the marble, in a cell so wide.</summary>
    const float Wide = 190, Cell = 214;

    readonly Item item;
    readonly int index;
    readonly MainSkins skins;
    double appeared;
    double seen;
    bool isUp;

    public Garment(Item item, int index, MainSkins skins) : base((item.IsEyes ? "PickEyes" : "PickSkin") + item.Number, () => skins.Pick(item))
    {
        (this.item, this.index, this.skins) = (item, index, skins);
        if (item.BoughtKey is { } key)
            Children.Add(Lock(key.Replace("bought", "locked")).Follows(it => (it.Shown, it.At) = (isUp && Price > 0, new(Mark.X + Shaken, Mark.Y))));
    }

    /// <summary>Its name stands beneath it.</summary>
    public bool IsNamed { get; set; }

    public bool IsOffered => skins.Offers(item);

    public override int Price => skins.PriceOf(item);

    public override string Tip => IsRefused ? base.Tip : IsNamed ? "" : item.Name;

    /// <summary>Between two rows. What is missing is told below the emeralds, as that is a long line.</summary>
    protected override float TipHeight => IsRefused ? Gems.Shown.Position.Y - 96 - Position.Y : -118 * Scaled;

    /// <summary>Where a lock is, or the sign of what is worn.</summary>
    Vector2 Mark => new Vector2(68, -68) * Scaled;

    /// <summary>A marble may come a little closer to those above and below it than to its neighbours.</summary>
    float Scaled => Math.Min(Size.X, Size.Y + 12) / Cell;

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        // The marbles of a page that opens pop up one after another.
        if (Clock.RealNow - seen > 0.2)
            appeared = Clock.RealNow + index * 0.006;
        seen = Clock.RealNow;
        var part = Math.Clamp((float)(seen - appeared) / 0.2f, 0, 1);
        isUp = part == 1;
        if (part == 0)
            return;
        // Below the ring of what is worn.
        if (IsNamed)
            painter.Text(item.Name, Position - new Vector2(0, Size.Y * 0.54f + 36), Look.Body, Look.Text);

        var isWorn = skins.Wears(item);
        var wide = Wide * Scaled * (1 + 0.1f * Glow) * Motions.Spring(part);
        var at = Position + new Vector2(Shaken, 0);
        if (isWorn)
            painter.Draw("ui_glow", at, new(wide * 1.5f), 0, Look.Emerald);
        painter.Draw("ui_glow", at - new Vector2(0, wide * 0.1f), new(wide * 1.24f), 0, Colour.Black.Fade(0.5f));
        painter.Marble(item.IsEyes ? skins.currentmarbleid : item.Number, item.IsEyes ? item.Number : 0, at, wide, Shaken);
        if (isWorn)
        {
            painter.Draw("ui_circlering", at, new(wide * 1.13f), 0, Look.Emerald);
            var mark = at + Mark;
            painter.Draw("ui_circle", mark, new(68 * Scaled), 0, Look.Emerald);
            painter.Draw("icon_check", mark, new(44 * Scaled), 0, Look.Text);
        }
    }
}
