using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>An item on its shelf: a marble to press, with its price while it has one.</summary>
public sealed class Ware : Control
{
    const float Wide = 200;

    readonly Item item;
    readonly int place;
    readonly MainSkins skins;
    float grown;
    float shaken;
    double appeared;
    double seen;
    bool isUp;

    public Ware(Item item, int place, MainSkins skins) : base((item.IsEyes ? "PickEyes" : "PickSkin") + item.Number)
    {
        (this.item, this.place, this.skins) = (item, place, skins);
        TakesPointer = true;
        if (item.BoughtKey is { } key)
            Children.Add(new Lock(key.Replace("bought", "locked"), this).Follows(it => it.Shown = IsLocked));
    }

    public Item Item => item;

    bool IsWorn => skins.Wears(item);

    /// <summary>How many emeralds the player lacks to have it.</summary>
    public float Missing => IsLocked ? item.Price - Player.gemsCount : 0;

    bool IsLocked => skins.IsOwn && !skins.Owns(item);

    public override void Released(bool onControl)
    {
        if (onControl)
            skins.Pick(item);
    }

    /// <summary>Says no.</summary>
    public void Shake() => this.Animate(0.45f, part => shaken = MathF.Sin(part * 22) * 20 * (1 - part), true);

    public override void Draw(Painter painter)
    {
        // The marbles of a page that opens pop up one after another.
        if (Clock.RealNow - seen > 0.2)
            appeared = Clock.RealNow + place * 0.006;
        seen = Clock.RealNow;
        var part = Math.Clamp((float)(seen - appeared) / 0.2f, 0, 1);
        isUp = part == 1;
        if (part == 0)
            return;

        grown += ((IsHeld ? -0.06f : IsHovered ? 0.1f : 0) - grown) * Math.Min(1, Clock.RealDelta * 16);
        var wide = Wide * (1 + grown) * Motions.Spring(part);
        var at = Position + new Vector2(shaken, 26);
        if (IsWorn)
            painter.Draw("ui_glow", at, new(wide * 1.5f), 0, Look.Emerald);
        painter.Draw("ui_glow", at - new Vector2(0, wide * 0.1f), new(wide * 1.24f), 0, Colour.Black.Fade(0.5f));
        painter.Marble(item.IsEyes ? skins.currentmarbleid : item.Number, item.IsEyes ? item.Number : 0, at, wide, shaken);
        if (IsWorn)
        {
            painter.Draw("ui_circlering", at, new(wide * 1.13f), 0, Look.Emerald);
            painter.Draw("ui_circle", at + new Vector2(76, -76), new(68), 0, Look.Emerald);
            painter.Draw("icon_check", at + new Vector2(76, -76), new(44), 0, Look.Text);
        }
    }

    /// <summary>Lets presses through: pressing a locked item buys it.</summary>
    sealed class Lock(string name, Ware ware) : Control(name)
    {
        public override void Draw(Painter painter)
        {
            if (!ware.isUp)
                return;
            var at = Position + new Vector2(ware.shaken, -108);
            painter.Round(at, new(150, 50), Look.Corner, Look.Field);
            painter.Draw("icon_lock", at - new Vector2(46, 0), new(36), 0, Look.SoftText);
            painter.Text($"{ware.item.Price}", at, Look.Small, Look.Text);
            painter.Draw("emerald", at + new Vector2(44, 0), new(38));
        }
    }
}
