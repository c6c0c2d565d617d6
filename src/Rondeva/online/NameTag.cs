using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Online;

/// <summary>Tells whose marble it is.</summary>
sealed class NameTag(int player) : Visual
{
    const float Size = 0.17f, Line = 0.19f;

    /// <summary>Of the arrow above the player's own marble, with room for a name.</summary>
    const float Arrow = 0.6f;

    readonly string name = Connection.Client?.Find(player)?.Name ?? "";

    int Player => player;

    /// <summary>Names stand above each other where marbles roll side by side, and above the arrow of the player's own.</summary>
    float Height()
    {
        var height = Pose.Position.Y + 0.27f;
        if (Scene.Find("PointPlayer") is { } own && IsBeside(own) && height - own.Position.Y is > -0.3f and < Arrow)
            height = own.Position.Y + Arrow;
        foreach (var other in Scene.FindAll<NameTag>().Where(other => other.Player < player && IsBeside(other.Node)).OrderBy(other => other.Player))
            if (Math.Abs(height - other.Height()) < Line)
                height = other.Height() + Line;
        return height;
    }

    bool IsBeside(Node other) => Math.Abs(other.Position.X - Pose.Position.X) < 0.8f;

    public override void Draw(Painter painter)
    {
        var at = Pose.Position;
        if (!painter.Sees(at, 1))
            return;
        // Beside a wall it stays on the ground.
        var farthest = Math.Max(0, Walls.Inner - painter.Measure(name, Size) / 2);
        painter.TextOver(Scene.Camera.Ground, name, new(Math.Clamp(at.X, -farthest, farthest), Height()), Size);
    }
}
