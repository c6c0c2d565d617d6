using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>The marble being dressed, with all that it wears. It never quite stands still.</summary>
sealed class DressedMarble(MainSkins skins, string name = "") : Control(name)
{
    const int Links = 26;

    float popped = 1;

    /// <summary>How far it rolls to each side, and up and down.</summary>
    public Vector2 Way { get; init; }

    /// <summary>Where its trail is blown to, in own widths a second.</summary>
    public Vector2 Wind { get; init; }

    public float Speed { get; init; } = 1;

    /// <summary>It jumps when it gets something new.</summary>
    public void Pop() => this.Animate(0.4f, part => popped = 0.72f + 0.28f * Motions.Spring(part), true);

    public override void Draw(Painter painter)
    {
        var wide = Size.X * popped;
        var now = (float)(Clock.RealNow % 1000) * Speed;
        DrawTrail(painter, now, wide * 0.3f);
        var at = SpotOf(now, 0);
        var lean = (Position.X - at.X) / Way.X * 12;
        painter.Draw("ui_glow", at - new Vector2(0, wide * 0.09f), new(wide * 1.2f), 0, Colour.Black.Fade(0.45f));
        painter.Marble(skins.currentmarbleid, skins.currenteyeid, at, wide, lean);
    }

    void DrawTrail(Painter painter, float now, float wide)
    {
        Vector2 Side(int link, float wide)
        {
            var way = SpotOf(now, link) - SpotOf(now, link + 1);
            return Vector2.Normalize(new(-way.Y, way.X)) * wide * (1 - (float)link / Links);
        }

        // A rim, so that a dark trail is seen before a dark page, and a white one before a white one.
        foreach (var (colour, side) in new[] { (Look.TextOnGround.Fade(0.4f), wide + 9), (skins.currenttrail, wide) })
            for (var link = 0; link < Links; link++)
                painter.Band(SpotOf(now, link), Side(link, side), SpotOf(now, link + 1), Side(link + 1, side), Tint(colour, link), Tint(colour, link + 1));

        static Colour Tint(Colour colour, int link) => colour.Fade(MathF.Sqrt(1 - (float)link / Links));
    }

    Vector2 SpotOf(float now, int link)
    {
        var ago = link * 0.02f;
        var time = now - ago * Speed;
        var blown = Wind * (Size.X * ago);
        // The wind makes it flutter, the more the further it is from the marble.
        var flutter = new Vector2(-blown.Y, blown.X) * (0.12f * MathF.Sin(now * 4 - link * 0.2f));
        return Position + new Vector2(MathF.Sin(time) * Way.X, MathF.Sin(time * 2) * Way.Y) + blown + flutter;
    }
}
