using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>How much of the field everybody has, as one bar. A crown stands on the largest part.</summary>
sealed class Shares(IReadOnlyList<Gunner> gunners, float width) : Visual
{
    const float Height = 0.2f;

    readonly float[] parts = new float[gunners.Count];

    public override void Draw(Painter painter)
    {
        var (all, first) = (gunners.Sum(gunner => gunner.Tiles), gunners.MaxBy(gunner => gunner.Tiles));
        var x = -width / 2;
        for (var i = 0; i < parts.Length; i++)
        {
            var share = width * gunners[i].Tiles / all;
            parts[i] = parts[i] == 0 ? share : parts[i] + (share - parts[i]) * Math.Min(1, Clock.RealDelta * 5);
            var middle = Node.At + new Vector2(x + parts[i] / 2, 0);
            painter.Round(middle, new(Math.Max(0, parts[i] - 0.06f), Height), Height / 2, gunners[i].Colour.Lighter(0.2f), gunners[i].Colour);
            gunners[i].Mark(painter, middle, Height);
            if (gunners[i] == first)
                painter.Draw("crown", middle + new Vector2(0, 0.17f), new(0.5f));
            x += parts[i];
        }
    }
}
