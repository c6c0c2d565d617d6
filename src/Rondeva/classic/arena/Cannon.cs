using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>Swings to and fro in its corner of the field, also while the game is paused.</summary>
sealed class Cannon(Gunner owner, Seat seat) : Visual
{
    const float Width = 0.9f;
    const float Barrel = 1.15f;

    /// <summary>From the middle to that of the barrel.</summary>
    const float Reach = 0.62f;

    const float Recoil = 0.15f;

    double shotAt = double.NegativeInfinity;
    float charge;

    public Gunner Owner => owner;

    /// <summary>Whoever has thrown the owner out, or has taken the cannon from there.</summary>
    public Gunner? Captor { get; set; }

    float Part => (MathF.Sin((float)(Clock.RealNow * Math.PI * seat.Swings % Math.Tau)) + 1) / 2;

    public Vector2 Way
    {
        get
        {
            var (sin, cos) = MathF.SinCos((seat.From + 90 * Part) * MathF.PI / 180);
            return new(cos, sin);
        }
    }

    /// <summary>It looks into the middle of the field, and shoots fast.</summary>
    public bool IsQuick => 90 * Part > seat.Quick.Begin && 90 * Part < seat.Quick.End;

    /// <summary>0 for a single point, 1 for a thousand and more: the more there is to shoot, the brighter it glows.</summary>
    float Load => owner.IsOut ? 0 : Math.Min(1, MathF.Log10(Math.Max(owner.Points, owner.Shots + 1)) / 3);

    public void Kick() => shotAt = Clock.RealNow;

    public override void Draw(Painter painter)
    {
        var master = Captor ?? owner;
        var (at, way) = (Node.At, Way);
        var kick = Math.Max(0, 1 - (float)(Clock.RealNow - shotAt) / Recoil);
        var (barrel, angle) = (at + way * (Reach - 0.15f * kick), MathF.Atan2(way.Y, way.X) * 180 / MathF.PI);
        charge += (Load - charge) * Math.Min(1, Clock.RealDelta * 6);
        painter.Draw("ui_glow", at, new(Width * (1.6f + 2.4f * charge)), 0, master.Colour.Lighter(0.4f).Fade(0.3f + 0.6f * charge));
        painter.Draw("cannon", barrel, new(Barrel), angle, master.Light);
        painter.Draw("cannon_rings", barrel, new(Barrel), angle);
        if (kick > 0)
            painter.Draw("ui_glow", barrel + way * Reach, new(1.3f * kick), 0, Colour.White.Fade(kick));
        painter.Draw("ui_circle", at, new(Width), 0, Hollows.Dark);
        painter.Draw("ui_circle", at, new(Width - 0.06f), 0, Look.Gold);
        painter.Draw("ui_circle", at, new(Width - 0.14f), 0, Hollows.Dark);
        painter.Marble(master.Racer.Skin, Looks.NoEyes, at, Width - 0.19f);
        if (owner.Shots > 0)
            Rest(painter, at);
        else
            master.Mark(painter, at, Width / 2);
    }

    /// <summary>How many shots of the volley are still to come.</summary>
    void Rest(Painter painter, Vector2 at)
    {
        var text = $"{owner.Shots}";
        var height = Math.Min(0.46f, (Width - 0.2f) / painter.Measure(text, 1));
        painter.Draw("ui_circle", at, new(Width - 0.19f), 0, Hollows.Dark.Fade(0.6f));
        painter.Text(text, at, height, Colour.White);
    }
}
