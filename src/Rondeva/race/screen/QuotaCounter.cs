using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Counts those who are through. It grows, and turns gold and then red, while the last places go and the player has none yet.</summary>
sealed class QuotaCounter
{
    const int VeryFew = 3;

    /// <summary>The mana bar begins there.</summary>
    const float Largest = 1.4f;

    readonly Contest contest;
    readonly Vector2 at;
    readonly Label text = new("QuotaText") { At = new(24, 0), Width = 190, Height = Look.Small };
    float size = 1;
    int? shown;

    /// <param name="contest">Tells what it counts.</param>
    /// <param name="at">The middle of its left end.</param>
    public QuotaCounter(Contest contest, Vector2 at)
    {
        (this.contest, this.at) = (contest, at);
        Panel = new Panel
        {
            Size = new(270, 64), Corner = 32, HasShadow = false, TakesPointer = false,
            Children = { new Image("", contest.QuotaIcon) { At = new(-96, 0), Size = new(44) }, text },
        }.Follows(_ => Count());
    }

    public Panel Panel { get; }

    void Count()
    {
        Panel.Shown = contest.Quota != "";
        var left = contest.LastPlaces;
        text.Text = left is null ? contest.Quota : $"{left} left";
        Panel.Colour = (left is null ? Look.Field : left > VeryFew ? Look.Gold : Look.Danger).Fade(0.85f);
        text.Colour = left > VeryFew ? Look.DarkText : Look.Text;
        // Each place that goes is seen, and the fewer are left, the larger the number.
        if (left != shown)
            size = Math.Min(size + 0.25f, Largest);
        shown = left;
        var wanted = left is null ? 1 : 1.15f + (10 - left.Value) * 0.02f;
        size += (wanted - size) * Math.Min(1, Clock.RealDelta * 8);
        Panel.Scale = new(size);
        Panel.At = at + new Vector2(Panel.Size.X / 2 * size, 0);
    }
}
