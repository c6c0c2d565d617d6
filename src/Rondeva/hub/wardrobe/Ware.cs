using System.Globalization;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Something for sale, in any shop. Pressing it buys it, or tells how many emeralds are missing.</summary>
abstract class Ware : Tile
{
    readonly Purchase purchase = new();
    bool isRefused;

    protected Ware(string name, Action pressed) : base(name, pressed) => Children.Add(purchase);

    /// <summary>In emeralds; 0 once there is nothing to pay.</summary>
    public abstract int Price { get; }

    /// <summary>How far it is moved to the side, saying no.</summary>
    protected float Shaken { get; private set; }

    protected override bool IsRefused => isRefused && Price > 0;

    public override string Tip => IsRefused ? Missing(Price - Player.gemsCount) : "";

    /// <summary>With the way to them: a new player would race for long before finding it.</summary>
    static string Missing(float emeralds) =>
        string.Create(CultureInfo.InvariantCulture, $"{emeralds:0.##} more emerald{(emeralds == 1 ? "" : "s")} needed. Wins in Classic bring the most.");

    public override void Released(bool isPress)
    {
        var (price, before) = (Price, Player.gemsCount);
        base.Released(isPress);
        if (!isPress || price == 0)
            return;
        isRefused = Player.gemsCount == before;
        if (isRefused)
        {
            this.Animate(0.45f, part => Shaken = MathF.Sin(part * 22) * 20 * (1 - part), true);
            Gems.Shake();
        }
        else
        {
            purchase.Begin(price, Gems.Shown, this);
            Gems.Pay(price);
        }
    }

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        isRefused &= IsHovered;
    }

    /// <summary>Told once for a whole shelf: what has a lock costs so much.</summary>
    public static Panel PriceOfEach(string name, string label, Vector2 at, Func<int> price) => new(name)
    {
        At = at, Size = new(340, 92), Corner = 46,
        Children =
        {
            new Image("", "icon_lock") { At = new(-116, 0), Size = new(48), Tint = Look.SoftText },
            new Label(label) { At = new(-58, 0) }.Follows(it => it.Text = $"{price()}"),
            new Image("", "emerald") { At = new(0, 0), Size = new(60) },
            new Label("", "each") { At = new(88, 0), Height = Look.Small },
        },
    };

    protected static Image Lock(string name) =>
        new(name, "ui_circle") { Size = new(62), Tint = Look.Field, Children = { new Image("", "icon_lock") { Size = new(38), Tint = Look.SoftText } } };

    /// <summary>Seen while there is something to pay. It lets presses through.</summary>
    protected sealed class PriceTag(string name, Ware ware) : Control(name)
    {
        public override void Draw(Painter painter)
        {
            var at = Position + new Vector2(ware.Shaken, 0);
            painter.Round(at, new(150, 54), Look.Corner, Look.Field);
            painter.Draw("icon_lock", at - new Vector2(45, 0), new(36), 0, Look.SoftText);
            painter.Text($"{ware.Price}", at - new Vector2(5, 0), 50, Look.Text);
            painter.Draw("emerald", at + new Vector2(40, 0), new(42));
        }
    }
}
