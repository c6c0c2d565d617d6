using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>A place for a marble of the player's own: for sale, empty, or worn by one.</summary>
sealed class MarbleSlot : Ware, IPlace
{
    readonly int slot;

    public MarbleSlot(int slot, Removal removal) : base($"PickCustomSkin{slot}", () => Press(slot, removal))
    {
        this.slot = slot;
        Children.Add(new PriceTag("", this).Follows(it => (it.Shown, it.At) = (Price > 0 && (IsNext || IsHovered), new(Math.Clamp(At.X, -570, 570) - At.X, IsNext ? -0.34f * Size.Y : -Size.Y / 2 - 34))));
    }

    public override int Price => PriceOf(slot);

    public int? Cost => IsFilled ? null : Price;

    public bool IsNext { get; set; }

    /// <summary>The line stands where it hides no other marble.</summary>
    protected override float TipHeight => IsNext ? base.TipHeight : -Size.Y / 2 - 100;

    bool IsFilled => Price == 0 && Looks.IsMade(slot);

    static int PriceOf(int slot) => Settings.GetInt(BoughtKey(slot)) == 2 ? 0 : 5;

    static string BoughtKey(int slot) => $"customskin{slot}bought";

    static void Press(int slot, Removal removal)
    {
        if (PriceOf(slot) is > 0 and var price)
            Player.Buy(BoughtKey(slot), price, 2);
        else if (Looks.IsMade(slot))
            removal.Ask("Throw this marble away?", IsWorn(slot) ? "You wear it. Another one of yours takes its place." : "", () => TakeOff(slot));
        else
            MarbleEditor.Open(slot);
    }

    static bool IsWorn(int slot) => Mode.All.Any(mode => mode.LineUp?.Slots.Any(marble => marble.IsOwn && marble.Skin == Looks.NumberOf(slot)) == true);

    /// <summary>The place stays bought. Whoever wore it gets something else at once.</summary>
    static void TakeOff(int slot)
    {
        Looks.SetMade(slot, false);
        Opponents.Dress();
    }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var (at, size) = (Position + new Vector2(Shaken, 0), new Vector2(Math.Min(Size.X, Size.Y)));
        if (IsFilled)
            painter.Marble(Looks.NumberOf(slot), Looks.NoEyes, at, size.X * (1 + 0.08f * Glow));
        else if (IsNext)
            Invite(painter, at, size);
        else
            painter.Draw("ui_circle", at, size, 0, Look.TextOnGround.Fade(0.16f + 0.15f * Glow));
    }

    /// <summary>A marble that waits for its picture. Once it is paid for, it asks for one.</summary>
    void Invite(Painter painter, Vector2 at, Vector2 size)
    {
        if (Pictures.FindLarge("skin401") is { } ball)
            painter.Draw(ball, at, size * (1 + 0.03f * Glow), 0, Look.Emerald.Lighter(0.13f * Glow));
        var scale = size.X / 434;
        // On a small one no words could be read.
        if (scale < 0.6f)
        {
            painter.Draw("icon_image", at + new Vector2(0, 40 * scale), new(220 * scale), 0, Look.Text);
            return;
        }
        painter.Draw("icon_image", at + new Vector2(0, 112 * scale), new(120 * scale), 0, Look.Text);
        var (first, second) = Price > 0 ? ("Your own", "marble") : ("Choose", "a picture");
        painter.Text(first, at + new Vector2(0, 6 * scale), Look.Heading * scale, Look.Text);
        painter.Text(second, at - new Vector2(0, 78 * scale), Look.Heading * scale, Look.Text);
    }
}
