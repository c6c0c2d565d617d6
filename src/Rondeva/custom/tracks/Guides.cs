using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>Marks on the ground of the track editor: a measure that moves with the view, and where lost marbles come back.</summary>
sealed class Guides(LevelBuilder builder) : Visual
{
    const float HalfWide = 1.35f, HalfHigh = 0.2f, Dash = 0.12f;

    public override void Draw(Painter painter)
    {
        if (builder.IsTrying)
            return;
        var colour = Look.TextOnGround;
        for (var y = MathF.Floor(ObstacleData.Highest.Y); y > ObstacleData.Lowest.Y; y--)
            for (var x = -2; x <= 2; x++)
                painter.Draw("ui_circle", new(x, y), new(0.05f), 0, colour.Fade(0.16f));
        // The ring for turning would run across it.
        if (builder.Tool == Tool.Rotate && builder.Selected is not null)
            return;
        for (var x = -HalfWide; x < HalfWide; x += 2 * Dash)
            foreach (var y in new[] { Level.CheckpointAbove - HalfHigh, Level.CheckpointAbove + HalfHigh })
                painter.Line(new(x, y), new(x + Dash, y), 0.03f, colour.Fade(0.4f));
        painter.Text("Lost marbles come back here", new(0, Level.CheckpointAbove), 0.2f, colour.Fade(0.7f));
    }
}
