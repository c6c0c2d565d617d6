using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>Shows which obstacle is selected, what the tool in hand will do, and which paths obstacles take.</summary>
sealed class Handles(LevelBuilder builder) : Visual
{
    static readonly Colour chosen = Colour.Of(0.043f, 0.674f, 0.886f);

    public override void Draw(Painter painter)
    {
        if (builder.IsTrying)
            return;
        foreach (var obstacle in builder.Obstacles)
            if (obstacle.Data.coordinates.Count > 1 && (obstacle.Data.isMovement || obstacle == builder.Selected && builder.Tool == Tool.MovementAnimation))
                Path(painter, obstacle.Data, obstacle == builder.Selected ? chosen : Look.TextOnGround.Fade(0.35f));
        // With the whole track free, the pointer can point at things.
        if (Desk.IsBeside && !Pointer.IsHeld && builder.At(Pointer.InWorld) is { } pointed && pointed != builder.Selected)
            Frame(painter, pointed, chosen.Fade(0.5f));
        if (builder.Selected is not { } selected)
            return;
        if (builder.Tool == Tool.Rotate)
            Ring(painter, selected);
        else
            Frame(painter, selected, chosen);
        if (builder.Tool != Tool.MovementAnimation)
            return;
        for (var point = selected.Data.coordinates.Count - 1; point >= 0; point--)
        {
            painter.Draw("animation_point", selected.Data.coordinates[point], new(0.42f));
            painter.Text($"{point + 1}", selected.Data.coordinates[point] + new Vector2(0, 0.32f), 0.24f, Look.TextOnGround);
        }
    }

    static void Path(Painter painter, ObstacleData data, Colour colour)
    {
        for (var point = 1; point < data.coordinates.Count; point++)
            painter.Line(data.coordinates[point - 1], data.coordinates[point], 0.05f, colour);
    }

    static void Frame(Painter painter, Placed selected, Colour colour)
    {
        var (lowest, highest) = selected.Box;
        var pose = Matrix3x2.CreateScale(Math.Sign(selected.Data.scale.X), Math.Sign(selected.Data.scale.Y))
            * Matrix3x2.CreateRotation(selected.Data.rotation * MathF.PI / 180) * Matrix3x2.CreateTranslation(selected.Data.position);
        Vector2[] corners = [lowest, new(lowest.X, highest.Y), highest, new(highest.X, lowest.Y)];
        for (var i = 0; i < corners.Length; i++)
            painter.Line(Vector2.Transform(corners[i], pose), Vector2.Transform(corners[(i + 1) % corners.Length], pose), 0.035f, colour);
    }

    static void Ring(Painter painter, Placed selected)
    {
        var (centre, radius) = (selected.Data.position, selected.Ring);
        var knob = centre + radius * Dial.At(0.25f - selected.Data.rotation / 360);
        painter.Ring(centre, radius, 0.05f, chosen);
        painter.Draw("ui_circle", knob, new(0.28f), 0, chosen);
        painter.Draw("ui_circle", knob, new(0.17f), 0, Colour.White);
    }
}
