using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>An item on its shelf: a marble to press, with its price while it has one.</summary>
public sealed class Ware : Control
{
    const float Wide = 216;

    readonly Item item;
    readonly int place;
    readonly Action<Item> pick;
    float grown;
    float shaken;
    double appeared;
    double seen;

    public Ware(Item item, int place, Action<Item> pick) : base((item.IsEyes ? "PickEyes" : "PickSkin") + item.Number)
    {
        (this.item, this.place, this.pick) = (item, place, pick);
        TakesPointer = true;
    }

    public Item Item => item;

    bool IsWorn => item.Number == (item.IsEyes ? MainSkins.currenteyeid : MainSkins.currentmarbleid);

    /// <summary>How many emeralds the player lacks to have it.</summary>
    public float Missing => IsLocked ? item.Price - MainMenu.gemsCount : 0;

    bool IsLocked => MainSkins.isMyOrEnemy && !item.IsOwned;

    public override void Released(bool onControl)
    {
        if (onControl)
            pick(item);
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
        if (part == 0)
            return;

        grown += ((IsHeld ? -0.06f : IsHovered ? 0.1f : 0) - grown) * Math.Min(1, Clock.RealDelta * 16);
        var wide = Wide * (1 + grown) * Motions.Spring(part);
        var at = Position + new Vector2(shaken, 14);
        if (IsWorn)
            painter.Put("ui_glow", at, wide * 1.5f, Look.Emerald);
        painter.Put("ui_glow", at - new Vector2(0, wide * 0.1f), wide * 1.24f, Colour.Black.Fade(0.5f));
        painter.Marble(item.IsEyes ? MainSkins.currentmarbleid : item.Number, item.IsEyes ? item.Number : 0, at, wide, shaken);
        if (IsWorn)
        {
            painter.Put("ui_circlering", at, wide * 1.13f, Look.Emerald);
            painter.Put("ui_circle", at + new Vector2(76, -76), 68, Look.Emerald);
            painter.Put("icon_check", at + new Vector2(76, -76), 44, Look.Text);
        }
        else if (IsLocked && part == 1)
            DrawPrice(painter, at - new Vector2(0, 118));
    }

    void DrawPrice(Painter painter, Vector2 at)
    {
        painter.Pill(at, 158, Look.Field);
        painter.Put("icon_lock", at - new Vector2(46, 0), 44, Look.SoftText);
        painter.Text($"{item.Price}", at, Look.Small, Look.Text);
        painter.Put("emerald", at + new Vector2(44, 0), 46, Colour.White);
    }
}

static class Badges
{
    public static void Put(this Painter painter, string picture, Vector2 at, float wide, Colour tint)
    {
        if (Pictures.Find(picture) is { } found)
            painter.Draw(found, at, new(wide), 0, tint);
    }

    /// <summary>The ground of a small text.</summary>
    public static void Pill(this Painter painter, Vector2 at, float wide, Colour colour)
    {
        const float high = Look.Small * 1.4f;
        if (Pictures.Find("ui_round") is { } round)
            painter.Frame(round, at, new(wide, high), high / 2, colour);
    }
}
