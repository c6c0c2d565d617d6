using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>A place for a marble of the player's own: for sale, empty, or worn by one.</summary>
sealed class MarbleSlot(int slot, Removal removal) : Place($"PickCustomSkin{slot}", "icon_image", () => Press(slot, removal))
{
    /// <summary>A picture, which becomes a marble.</summary>
    static readonly Sketch cat = new([new() { obsID = 44 }]);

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
                (painter, at, high) => painter.Marble(Looks.NumberOf(slot), Looks.NoEyes, at, high), () => TakeOff(slot));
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

    protected override void DrawOwn(Painter painter)
    {
        var wide = Math.Min(Size.X, Size.Y) * (1 + 0.04f * Glow);
        painter.Marble(Looks.NumberOf(slot), Looks.NoEyes, Position, wide);
        var (bin, side) = (Position + new Vector2(0.36f, -0.36f) * wide, Math.Clamp(wide * 0.25f, 56, Look.Touch));
        painter.Draw("ui_circle", bin, new(side), 0, Look.Button.Lighter(0.13f * Glow));
        painter.Draw("icon_trash", bin, new(side * 0.6f), 0, Look.Text);
    }

    protected override void DrawExample(Painter painter, Vector2 at, Vector2 room)
    {
        var unit = Math.Min(room.Y, room.X);
        var away = unit > 100 && room.X > 1.9f * unit ? 1.1f * unit : 0;
        if (away > 0)
        {
            var photo = at - new Vector2(away, 0);
            painter.Plate(photo, new Vector2(1.5f, 1.8f) * unit, 20, Look.Text, true);
            painter.Round(photo + new Vector2(0, 0.14f * unit), new Vector2(1.32f) * unit, 12, Look.Calm.Lighter(0.4f));
            cat.Draw(painter, photo + new Vector2(0, 0.12f * unit), 1.08f * unit, Look.Text, default);
            painter.Draw("icon_next", at, new(0.4f * unit), 0, Look.Text);
        }
        var ball = at + new Vector2(away, 0);
        painter.Marble(Looks.Plain, Looks.NoEyes, ball, 1.8f * unit);
        cat.Draw(painter, ball, 1.05f * unit, Look.Text, default);
    }
}
