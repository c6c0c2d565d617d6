using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>A place for a marble of the player's own: for sale, empty, or worn by one.</summary>
sealed class MarbleSlot : Ware
{
    readonly int slot;

    public MarbleSlot(int slot, Removal removal) : base($"PickCustomSkin{slot}", () => Press(slot, removal))
    {
        this.slot = slot;
        Children.Add(new PriceTag("", this).Follows(it => it.Shown = Price > 0));
    }

    public override int Price => PriceOf(slot);

    static int PriceOf(int slot) => Settings.GetInt(BoughtKey(slot)) == 2 ? 0 : 5;

    static string BoughtKey(int slot) => $"customskin{slot}bought";

    static int Skin(int slot) => Looks.FirstCustom + slot - 1;

    static void Press(int slot, Removal removal)
    {
        if (PriceOf(slot) is > 0 and var price)
            Player.Buy(BoughtKey(slot), price, 2);
        else if (Looks.IsMade(Skin(slot)))
            removal.Ask("Throw this marble away?", () => TakeOff(slot));
        else
            MarbleEditor.Open(slot);
    }

    /// <summary>The place stays bought.</summary>
    static void TakeOff(int slot)
    {
        Settings.Set($"iscustomskin{slot}", 1);
        Settings.Set("mymarbleamount", Math.Max(0, Settings.GetInt("mymarbleamount") - 1));
    }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var at = Position + new Vector2(Shaken, 0);
        if (Price == 0 && Looks.IsMade(Skin(slot)))
        {
            painter.Marble(Skin(slot), Looks.NoEyes, at, Size.X * (1 + 0.08f * Glow));
            return;
        }
        painter.Draw("ui_circle", at, Size, 0, Look.PanelEdge.Lighter(0.3f * Glow));
        painter.Draw("ui_circle", at, Size - new Vector2(10), 0, Look.Field);
        if (Price == 0)
            painter.Draw("track_plus", at, new(84 + 10 * Glow));
    }
}
