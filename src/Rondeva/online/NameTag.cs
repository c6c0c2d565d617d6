using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Online;

/// <summary>Tells whose marble it is.</summary>
sealed class NameTag(int player) : Visual
{
    readonly string name = Connection.Client?.Find(player)?.Name ?? "";

    public override void Draw(Painter painter)
    {
        var at = Place.Position + new Vector2(0, 0.27f);
        if (painter.Sees(at, 1))
            painter.Text(name, at, 0.17f, Look.TextOnGround.Fade(0.85f));
    }
}
