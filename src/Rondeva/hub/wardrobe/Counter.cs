using System.Globalization;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Serves the player at the shelves: tells names, hands emeralds over, and says how many are missing.</summary>
sealed class Counter : Control
{
    const float Flight = 0.42f;
    const float Burst = 0.5f;
    const int Sparks = 12;

    /// <summary>Where the emeralds are counted.</summary>
    static readonly Vector2 balance = new(0, 1200);

    readonly IReadOnlyList<Ware> wares;
    readonly Label text = new("WareText") { Height = Look.Small };
    readonly List<(Ware Ware, double Since)> bought = [];
    Ware? refused;
    double refusedSince = -10;

    public Counter(MainSkins skins, IReadOnlyList<Ware> wares)
    {
        this.wares = wares;
        Children.Add(text);
        this.Follows(_ => Serve());
        skins.Bought += item => bought.Add((Of(item), Clock.RealNow));
        skins.Refused += Refuse;
    }

    bool IsRefusing => refused is { Visible: true, Missing: > 0 } && Clock.RealNow - refusedSince < 2;

    Ware Of(Item item) => wares.First(ware => ware.Item == item);

    void Refuse(Item item)
    {
        (refused, refusedSince) = (Of(item), Clock.RealNow);
        refused.Shake();
        var gems = Scene!.Find("GemsUI")!;
        gems.Animate(0.5f, part => gems.Scale = new(1 + MathF.Sin(part * 25) * 0.12f * (1 - part), 1), true);
    }

    void Serve()
    {
        // What was said on one page isn't repeated on the next.
        if (!IsRefusing)
            refused = null;
        bought.RemoveAll(one => !one.Ware.Visible || Clock.RealNow - one.Since > 2 * (Flight + Burst));
        var ware = IsRefusing ? refused : wares.FirstOrDefault(ware => ware is { IsHovered: true, Visible: true });
        text.Shown = ware is not null && (IsRefusing || ware.Item.Name != "");
        if (ware is null || !text.Shown)
            return;
        text.At = ware.Position + new Vector2(0, 98);
        text.Text = IsRefusing ? string.Create(CultureInfo.InvariantCulture, $"{ware.Missing:0.##} more emerald{(ware.Missing == 1 ? "" : "s")} needed") : ware.Item.Name;
        text.Colour = IsRefusing ? Look.Text : Look.Field;
    }

    public override void Draw(Painter painter)
    {
        foreach (var (ware, since) in bought)
            DrawPurchase(painter, ware, (float)(Clock.RealNow - since));
        if (bought.Count > 0)
            DrawCost(painter, bought[^1].Ware.Item.Price, (float)(Clock.RealNow - bought[^1].Since) / (Flight + Burst));
        if (!text.Shown)
            return;
        var wide = painter.Measure(text.Text, text.Height) + 56;
        var reach = Scene!.CanvasSize.X / 2 - Look.Gap - wide / 2;
        text.At = text.At with { X = Math.Clamp(text.At.X, -reach, reach) };
        painter.Round(text.At, new(wide, 62), Look.Corner, IsRefusing ? Look.Danger : Look.Text);
    }

    static void DrawCost(Painter painter, int price, float part) =>
        painter.Text($"-{price}", balance + new Vector2(240, -40 * part), Look.Heading, Look.Gold.Fade(Math.Max(0, 1 - part * part)));

    /// <summary>Emeralds fly from the balance to the marble, which sparkles once it is paid.</summary>
    static void DrawPurchase(Painter painter, Ware ware, float passed)
    {
        var to = ware.Position;
        for (var emerald = 0; emerald < ware.Item.Price; emerald++)
        {
            var part = (passed - emerald * 0.08f) / Flight;
            if (part is > 0 and < 1)
                painter.Draw("emerald", Vector2.Lerp(balance, to, part * part) + new Vector2(MathF.Sin(part * MathF.PI) * 120 * (emerald - 1), 0), new(80));
        }
        var burst = (passed - Flight) / Burst;
        if (burst is <= 0 or >= 1)
            return;
        for (var spark = 0; spark < Sparks; spark++)
        {
            var way = new Vector2(MathF.Cos(spark * MathF.Tau / Sparks), MathF.Sin(spark * MathF.Tau / Sparks));
            painter.Draw("spark", to + way * (90 + 110 * MathF.Sqrt(burst)), new(64 * (1 - burst)), 0, Look.Gold);
        }
    }
}
