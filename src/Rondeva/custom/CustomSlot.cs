using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Custom;

/// <summary>A slot for something of the player's own. The next free one shows what could be there, and a button.</summary>
abstract class CustomSlot : Ware
{
    const float Button = 150, Edge = 36, Low = 500;

    /// <summary>Width of a place, so high, whose button can be read: it stands below the picture, or in a low one beside it.</summary>
    public static float Least(float high) => high < Low ? 480 : 300;

    protected CustomSlot(string name, string icon, Action pressed) : base(name, pressed)
    {
        Children.Add(new Button("", "", icon) { TakesPointer = false }.Follows(it =>
        {
            (it.Shown, it.Colour) = (IsNext, Look.Emerald.Lighter(0.13f * Glow));
            (it.Size, it.At) = (new(Math.Min(Side - 2 * Edge, 760), Math.Min(Button, Size.Y - 46)), Foot);
            // A narrow one says the same in two lines, where there is room for them.
            (it.Icon, it.Text) = it.Size.X > 440 ? (icon, Invitation)
                : (null, it.Size.Y < 2.4f * Look.Body ? Invitation : string.Join('\n', Invitation.Split(' ', 2)));
        }));
        // On a corner, where neither the picture nor the button reaches. A low one has others close above.
        Children.Add(new PriceTag("", this).Follows(it => (it.Shown, it.At) = (IsNext && Price > 0, new(Size.X / 2 - 95, (IsLow ? -1 : 1) * (Size.Y / 2 + 4)))));
    }

    /// <summary>What it takes to fill it, in emeralds. None where there is something.</summary>
    public abstract int? Cost { get; }

    /// <summary>It is seen, whether it is the next one or not.</summary>
    public virtual bool IsThere => Cost is null;

    /// <summary>The one to be filled next.</summary>
    public bool IsNext { get; set; }

    protected abstract string Invitation { get; }

    /// <summary>So low that the button stands beside the picture.</summary>
    bool IsLow => Size.Y < Low && Size.X > 1.2f * Size.Y;

    /// <summary>Width for the button. One that is too low for two lines needs more.</summary>
    float Side => IsLow ? Math.Max(Size.X / 2, Math.Min(Size.X - 160, Size.Y < 200 ? 540 : 400)) : Size.X;

    /// <summary>For the picture, and its middle.</summary>
    (Vector2 Size, Vector2 At) Sight => IsLow ? (Size with { X = Size.X - Side }, new(-Side / 2, 0))
        : (Size - new Vector2(0, Edge + Button), new(0, (Edge + Button) / 2));

    Vector2 Foot => IsLow ? new((Size.X - Side) / 2, 0) : new(0, Edge + Button / 2 - Size.Y / 2);

    /// <summary>On what is there, or at the lower edge, where nothing is covered.</summary>
    protected override float TipHeight => IsNext ? -Size.Y / 2 - 18 : 0;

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
        var (size, at) = Sight;
        var room = (size - new Vector2(Edge)) / 2;
        painter.Within(Position + at, size - new Vector2(8), () => DrawExample(painter, Position + at + new Vector2(Shaken, 0), room));
    }
}
