using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>What is seen of something being paid: emeralds fly to it, and it sparkles.</summary>
public sealed class Purchase(int price)
{
    const float Flight = 0.42f;
    const float Burst = 0.5f;
    const int Sparks = 12;

    readonly double since = Clock.RealNow;

    float Passed => (float)(Clock.RealNow - since);

    /// <param name="painter">Draws it.</param>
    /// <param name="balance">Where the emeralds are counted.</param>
    /// <param name="to">What is bought.</param>
    public void Draw(Painter painter, Vector2 balance, Vector2 to)
    {
        for (var emerald = 0; emerald < price; emerald++)
        {
            var part = (Passed - emerald * 0.08f) / Flight;
            if (part is > 0 and < 1)
                painter.Draw("emerald", Vector2.Lerp(balance, to, part * part) + new Vector2(MathF.Sin(part * MathF.PI) * 120 * (emerald - 1), 0), new(80));
        }
        var burst = (Passed - Flight) / Burst;
        if (burst is <= 0 or >= 1)
            return;
        for (var spark = 0; spark < Sparks; spark++)
            painter.Draw("spark", to + Dial.At((float)spark / Sparks) * (90 + 110 * MathF.Sqrt(burst)), new(64 * (1 - burst)), 0, Look.Gold);
    }
}
