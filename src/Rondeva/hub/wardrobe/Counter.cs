using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Serves the player at the shelves: tells names, hands emeralds over, and says how many are missing.</summary>
sealed class Counter : Control
{
    readonly IReadOnlyList<Ware> wares;
    readonly Label text = new("WareText") { Height = Look.Small };
    readonly List<(Ware Ware, Purchase Purchase)> bought = [];
    Ware? refused;
    double refusedSince = -10;

    public Counter(MainSkins skins, IReadOnlyList<Ware> wares)
    {
        this.wares = wares;
        Children.Add(text);
        this.Follows(_ => Serve());
        skins.Bought += item => bought.Add((Of(item), new(item.Price)));
        skins.Refused += Refuse;
    }

    bool IsRefusing => refused is { Visible: true, Missing: > 0 } && Clock.RealNow - refusedSince < 2;

    Ware Of(Item item) => wares.First(ware => ware.Item == item);

    void Refuse(Item item)
    {
        (refused, refusedSince) = (Of(item), Clock.RealNow);
        refused.Shake();
        Gems.Shake();
    }

    void Serve()
    {
        // What was said on one page isn't repeated on the next.
        if (!IsRefusing)
            refused = null;
        bought.RemoveAll(one => !one.Ware.Visible || one.Purchase.IsOver);
        var ware = IsRefusing ? refused : wares.FirstOrDefault(ware => ware is { IsHovered: true, Visible: true });
        text.Shown = ware is not null && (IsRefusing || ware.Item.Name != "");
        if (ware is null || !text.Shown)
            return;
        text.At = ware.Position + new Vector2(0, 98);
        text.Text = IsRefusing ? Gems.Missing(ware.Missing) : ware.Item.Name;
        text.Colour = IsRefusing ? Look.Text : Look.Field;
    }

    public override void Draw(Painter painter)
    {
        foreach (var (ware, purchase) in bought)
            purchase.Draw(painter, Gems.At, ware.Position);
        if (bought.Count > 0)
            bought[^1].Purchase.DrawCost(painter, Gems.At + new Vector2(240, 0));
        if (!text.Shown)
            return;
        var wide = painter.Measure(text.Text, text.Height) + 56;
        var reach = Scene!.CanvasSize.X / 2 - Look.Gap - wide / 2;
        text.At = text.At with { X = Math.Clamp(text.At.X, -reach, reach) };
        painter.Round(text.At, new(wide, 62), Look.Corner, IsRefusing ? Look.Danger : Look.Text);
    }
}
