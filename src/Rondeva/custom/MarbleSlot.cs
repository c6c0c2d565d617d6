using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Custom;

/// <summary>A place for a marble of the player's own: for sale, empty, or worn by one.</summary>
sealed class MarbleSlot(int slot, Action<string, Action> ask) : Tile($"PickCustomSkin{slot}", null)
{
    const int Price = 5;

    Purchase? purchase;
    float shaken;
    double refused = double.NegativeInfinity;

    bool IsBought => Settings.GetInt(BoughtKey) == 2;

    bool IsMade => Looks.IsMade(Skin);

    int Skin => Looks.FirstCustom + slot - 1;

    string BoughtKey => $"customskin{slot}bought";

    public override void Released(bool onControl)
    {
        if (!onControl)
            return;
        if (!IsBought)
            Buy();
        else if (IsMade)
            ask("Throw this marble away?", TakeOff);
        else
            MarbleEditor.Open(slot);
    }

    void Buy()
    {
        if (Player.gemsCount >= Price)
        {
            Player.gemsCount -= Price;
            Settings.Set(BoughtKey, 2);
            purchase = new(Price);
            return;
        }
        refused = Clock.RealNow;
        this.Animate(0.45f, part => shaken = MathF.Sin(part * 22) * 20 * (1 - part), true);
        Gems.Shake();
    }

    /// <summary>The place stays bought.</summary>
    void TakeOff()
    {
        Settings.Set($"iscustomskin{slot}", 1);
        Settings.Set("mymarbleamount", Math.Max(0, Settings.GetInt("mymarbleamount") - 1));
    }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var at = Position + new Vector2(shaken, 0);
        if (IsBought && IsMade)
        {
            painter.Marble(Skin, Looks.NoEyes, at, Size.X * (1 + 0.08f * Glow));
            return;
        }
        painter.Draw("ui_circle", at, Size, 0, Look.PanelEdge.Lighter(0.3f * Glow));
        painter.Draw("ui_circle", at, Size - new Vector2(10), 0, Look.Field);
        if (IsBought)
            painter.Draw("track_plus", at, new(84 + 10 * Glow));
        else
        {
            painter.Draw("emerald", at + new Vector2(0, 22), new(64));
            painter.Text($"{Price}", at - new Vector2(0, 38), Look.Small, Look.Text);
        }
    }

    public override void DrawOver(Painter painter)
    {
        if (purchase is { IsOver: false } paid)
        {
            paid.Draw(painter, Gems.At, Position);
            paid.DrawCost(painter, Gems.At - new Vector2(0, 100));
        }
        if (IsBought || Clock.RealNow - refused > 2)
            return;
        Tell(painter, Gems.Missing(Price - Player.gemsCount), Look.Danger);
    }
}
