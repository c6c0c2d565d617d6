using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>A slot for a marble of the player's own: for sale, empty, or worn by one.</summary>
sealed class MarbleSlot(int slot, Removal removal) : CustomSlot($"PickCustomSkin{slot}", "icon_image", () => Press(slot, removal))
{
    public override int Price => PriceOf(slot);

    public override int? Cost => Price == 0 && Looks.IsMade(slot) ? null : Price;

    /// <summary>What is paid for stays in sight, also while it is empty.</summary>
    public override bool IsThere => Price == 0;

    protected override string Invitation => Price > 0 ? "Your own marble" : MarbleEditor.IsBegun(slot) ? "Finish your marble" : "Choose a picture";

    static int PriceOf(int slot) => Settings.GetInt(Looks.SlotKey(slot)) == 2 ? 0 : 5;

    static void Press(int slot, Removal removal)
    {
        if (PriceOf(slot) is > 0 and var price)
            Player.Buy(Looks.SlotKey(slot), price, 2);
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
        if (!Looks.IsMade(slot))
        {
            painter.Marble(Looks.Plain, Looks.NoEyes, Position, wide);
            painter.Draw("icon_image", Position, new(0.4f * wide), 0, Look.Button);
            return;
        }
        painter.Marble(Looks.Customs.NumberOf(slot), Looks.NoEyes, Position, wide);
        var (bin, side) = (Position + new Vector2(0.36f, -0.36f) * wide, Math.Clamp(wide * 0.25f, 56, Look.Touch));
        painter.Draw("ui_circle", bin, new(side), 0, Look.Button.Lighter(0.13f * Glow));
        painter.Draw("icon_trash", bin, new(side * 0.6f), 0, Look.Text);
    }

    protected override void DrawExample(Painter painter, Vector2 at, Vector2 room) => PhotoMarble.Draw(painter, at, room);

    /// <summary>Sells the next place while others are still empty. When none is, the rack offers it.</summary>
    public sealed class Spare : Ware
    {
        public Spare() : base("BuyCustomSkin", () => Player.Buy(Looks.SlotKey(Next), PriceOf(Next), 2))
        {
            Size = new(470, Look.Touch);
            Children.Add(new Button("", "Another one", "icon_plus")
            {
                At = new(75, 0), Size = new(320, Look.Touch), TextHeight = Look.Small, TakesPointer = false,
            });
            Children.Add(new PriceTag("", this) { At = new(-160, 0) });
        }

        /// <summary>0 once all are paid for.</summary>
        static int Next => Looks.Customs.Slots.FirstOrDefault(slot => PriceOf(slot) > 0);

        public override int Price => Next > 0 ? PriceOf(Next) : 0;

        public static bool IsOffered => Next > 0 && Looks.Customs.Slots.Any(slot => PriceOf(slot) == 0 && !Looks.IsMade(slot));
    }
}
