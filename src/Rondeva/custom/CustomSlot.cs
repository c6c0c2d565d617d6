using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Custom;

/// <summary>A place for something of the player's own. The next free one shows what could be there, and a button.</summary>
abstract class CustomSlot : Ware
{
    const float Button = 150, Edge = 36;

    protected CustomSlot(string name, string icon, Action pressed) : base(name, pressed)
    {
        Children.Add(new Button("", "", icon) { TakesPointer = false }.Follows(it =>
        {
            (it.Shown, it.Colour) = (IsNext, Look.Emerald.Lighter(0.13f * Glow));
            (it.Size, it.At) = (new(Math.Min(Room.X - 2 * Edge, 760), Button), Foot);
            // A narrow one says the same in two lines.
            (it.Icon, it.Text) = it.Size.X > 440 ? (icon, Invitation) : (null, string.Join('\n', Invitation.Split(' ', 2)));
        }));
        Children.Add(new PriceTag("", this).Follows(it => (it.Shown, it.At) = (IsNext && Price > 0, Foot + new Vector2(0, Above))));
    }

    /// <summary>What it takes to fill it, in emeralds. None where there is something.</summary>
    public abstract int? Cost { get; }

    /// <summary>The one to be filled next.</summary>
    public bool IsNext { get; set; }

    protected abstract string Invitation { get; }

    /// <summary>From the button to the price.</summary>
    const float Above = Button / 2 + 40;

    /// <summary>So low that the button stands beside the picture.</summary>
    bool IsLow => Size.Y < 500 && Size.X > 1.5f * Size.Y;

    /// <summary>For the picture, and for the button.</summary>
    Vector2 Room => IsLow ? Size with { X = Size.X / 2 } : Size;

    Vector2 Foot => IsLow ? new(Size.X / 4, Price > 0 ? -32 : 0) : new(0, Edge + Button / 2 - Size.Y / 2);

    /// <summary>On the price, or on what is there.</summary>
    protected override float TipHeight => IsNext ? Foot.Y + Above : 0;

    protected abstract void DrawOwn(Painter painter);

    /// <summary>What could be there.</summary>
    /// <param name="painter">Draws it.</param>
    /// <param name="at">Its middle.</param>
    /// <param name="room">Half its size.</param>
    protected abstract void DrawExample(Painter painter, Vector2 at, Vector2 room);

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        if (!IsNext)
        {
            DrawOwn(painter);
            return;
        }
        DrawFree(painter, Look.Corner);
        var beneath = IsLow ? 0 : Edge + Button + (Price > 0 ? 40 : 0);
        var at = Position + new Vector2(Shaken - (Size.X - Room.X) / 2, beneath / 2);
        painter.Within(Position - new Vector2((Size.X - Room.X) / 2, 0), Room - new Vector2(8), () => DrawExample(painter, at, (Room - new Vector2(0, beneath)) / 2 - new Vector2(Edge / 3)));
    }
}
