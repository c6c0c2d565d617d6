using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Online;

/// <summary>Tells whose marble it is.</summary>
sealed class NameTag(int player) : Visual
{
    const float Line = 0.19f;

    readonly string name = Connection.Client?.Find(player)?.Name ?? "";

    int Player => player;

    /// <summary>Names of marbles that roll side by side stand above each other.</summary>
    int Others(Vector2 at) => Scene.FindAll<NameTag>().Count(other => other.Player < player && other.Place.Position - at is { X: > -0.9f and < 0.9f, Y: > -Line and < Line });

    public override void Draw(Painter painter)
    {
        var at = Place.Position;
        at.Y += 0.27f + Others(at) * Line;
        if (painter.Sees(at, 1))
            painter.Text(name, at, 0.17f, Look.TextOnGround.Fade(0.85f));
    }
}
