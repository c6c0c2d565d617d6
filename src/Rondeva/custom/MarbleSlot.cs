using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>A place for a marble of the player's own: for sale, empty, or worn by one.</summary>
sealed class MarbleSlot(int slot, Removal removal) : CustomSlot($"PickCustomSkin{slot}", "icon_image", () => Press(slot, removal))
{
    public override int Price => PriceOf(slot);

    public override int? Cost => Price == 0 && Looks.IsMade(slot) ? null : Price;

    protected override string Invitation => Price > 0 ? "Your own marble" : "Choose a picture";

    static int PriceOf(int slot) => Settings.GetInt(BoughtKey(slot)) == 2 ? 0 : 5;

    static string BoughtKey(int slot) => $"customskin{slot}bought";

    static void Press(int slot, Removal removal)
    {
        if (PriceOf(slot) is > 0 and var price)
            Player.Buy(BoughtKey(slot), price, 2);
        else if (Looks.IsMade(slot))
            removal.Ask("Throw this marble away?", IsWorn(slot) ? "You wear it. Another one of yours takes its place." : "",
                (painter, at, high) => painter.Marble(Looks.Customs.NumberOf(slot), Looks.NoEyes, at, high), () => TakeOff(slot));
        else
            MarbleEditor.Open(slot);
    }

    static bool IsWorn(int slot) => Mode.All.Any(mode => mode.LineUp?.Slots.Any(marble => marble.IsOwn && marble.Skin == Looks.Customs.NumberOf(slot)) == true);

    /// <summary>The place stays bought. Whoever wore it gets something else at once.</summary>
    static void TakeOff(int slot)
    {
        Looks.SetMade(slot, false);
        Opponents.Dress();
    }

    protected override void DrawOwn(Painter painter)
    {
        var wide = Math.Min(Size.X, Size.Y) * (1 + 0.04f * Glow);
        painter.Marble(Looks.Customs.NumberOf(slot), Looks.NoEyes, Position, wide);
        var (bin, side) = (Position + new Vector2(0.36f, -0.36f) * wide, Math.Clamp(wide * 0.25f, 56, Look.Touch));
        painter.Draw("ui_circle", bin, new(side), 0, Look.Button.Lighter(0.13f * Glow));
        painter.Draw("icon_trash", bin, new(side * 0.6f), 0, Look.Text);
    }

    protected override void DrawExample(Painter painter, Vector2 at, Vector2 room) => PhotoMarble.Draw(painter, at, room);
}
