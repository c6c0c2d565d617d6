using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>What is seen of something being paid: emeralds fly to it, and it sparkles.</summary>
public sealed class Purchase : Control
{
    const float Flight = 0.42f;
    const float Burst = 0.5f;
    const float Fan = 360;
    const int Sparks = 12;

    int price;
    double since;
    Control? from, to;

    public void Begin(int emeralds, Control payer, Control payee) => (price, since, from, to) = (emeralds, Clock.RealNow, payer, payee);

    public override void DrawOver(Painter painter)
    {
        if (from is null || to is not { Visible: true })
            return;
        var passed = (float)(Clock.RealNow - since);
        for (var emerald = 0; emerald < price; emerald++)
        {
            var part = (passed - emerald * 0.08f) / Flight;
            if (part is > 0 and < 1)
            {
                // However many they are, they fan out as far on both sides.
                var aside = new Vector2(MathF.Sin(part * MathF.PI) * Fan * ((emerald + 0.5f) / price - 0.5f), 0);
                painter.Draw("emerald", Vector2.Lerp(from.Position, to.Position, part * part) + aside, new(80));
            }
        }
        var burst = (passed - Flight) / Burst;
        if (burst is <= 0 or >= 1)
            return;
        for (var spark = 0; spark < Sparks; spark++)
            painter.Draw("spark", to.Position + Dial.At((float)spark / Sparks) * (90 + 110 * MathF.Sqrt(burst)), new(64 * (1 - burst)), 0, Look.Gold);
    }
}
