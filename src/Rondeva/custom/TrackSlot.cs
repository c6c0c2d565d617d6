using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>A slot for a track: free, the track, or what there is of it so far.</summary>
/// <param name="name">Its own.</param>
/// <param name="slot">The track's number among the player's own.</param>
/// <param name="tip">What is said of a finished one.</param>
/// <param name="pressed">What a press does.</param>
sealed class TrackSlot(string name, int slot, string tip, Action pressed) : CustomSlot(name, "icon_plus", pressed)
{
    /// <summary>What a track may be made of, in a box two units high, and how far each reaches to the side. A narrow place shows only what is in the middle.</summary>
    static readonly (Sketch Sketch, float Height, float Reach)[] example = [.. new ObstacleData[]
    {
        new() { obsID = 0, position = new(-1.02f, -0.02f), scale = new(0.85f) },
        new() { obsID = 36, position = new(0.12f, 0.55f), scale = new(0.68f) },
        new() { obsID = 45, position = new(0.98f, 0.1f), scale = new(0.85f) },
        new() { obsID = 40, position = new(0.02f, -0.52f), scale = new(0.68f) },
        new() { obsID = 44, position = new(-1.02f, -0.62f), scale = new(0.62f) },
        new() { obsID = 41, position = new(-1.44f, 0.56f), scale = new(0.6f) },
        new() { obsID = 37, position = new(1.52f, 0.62f), scale = new(0.55f) },
        new() { obsID = 42, position = new(1.44f, -0.62f), scale = new(0.62f) },
    }.Select(it => (new Sketch([it], 0.1f), it.position.Y, MathF.Abs(it.position.X) + it.scale.X * ObstacleCatalogue.All[it.obsID].Reach.X))];

    /// <summary>Each with the way that it has come.</summary>
    static readonly (int Skin, int Eyes, Vector2 At, Vector2 From)[] marbles =
        [(30, 1, new(-0.9f, 0.24f), new(-1.14f, 0.55f)), (5, 7, new(0.62f, 0.78f), new(0.38f, 1.3f)), (23, 9, new(0.34f, 0), new(0.52f, 0.5f)),
            (1, 12, new(-0.33f, -0.02f), new(-0.46f, 0.5f))];

    /// <summary>On a page of its own there is room for more of them, further apart.</summary>
    const float Largest = 333;

    TrackSketch? sketch;
    (bool, bool) drawn;

    bool IsSaved => Playlist.IsSaved(slot);

    bool IsBegun => OwnTracks.HasUnfinished(slot);

    public override int Price => 0;

    public override int? Cost => IsSaved || IsBegun ? null : 0;

    protected override string Invitation => "Build a track";

    protected override void DrawExample(Painter painter, Vector2 at, Vector2 room)
    {
        var unit = Math.Min(Math.Min(room.Y, Math.Max(Largest, room.X / 2)), room.X / 0.55f);
        Vector2 Apart(float height) => at + new Vector2(0, height * Math.Max(0, room.Y - unit));
        foreach (var (sketch, height, reach) in example)
            if (reach * unit < room.X)
                sketch.Draw(painter, Apart(height), unit, Look.Text, default);
        foreach (var (skin, eyes, rest, from) in marbles)
        {
            if ((MathF.Abs(rest.X) + 0.2f) * unit > room.X)
                continue;
            var spot = rest + new Vector2(0, 0.03f * Motions.Wave(3, skin));
            var side = Vector2.Normalize(new(spot.Y - from.Y, from.X - spot.X)) * 0.15f * unit;
            var middle = Apart(rest.Y);
            painter.Band(middle + spot * unit, side, middle + from * unit, default, Looks.TrailOf(skin).Fade(0.7f), Looks.TrailOf(skin).Fade(0));
            painter.Marble(skin, eyes, middle + spot * unit, 0.4f * unit);
        }
    }

    protected override void DrawOwn(Painter painter)
    {
        if (drawn != (IsSaved, IsBegun))
            (sketch, drawn) = (new(Playlist.Customs.NumberOf(slot), IsSaved ? () => OwnTracks.Load(slot) : () => OwnTracks.Unfinished(slot)),
                (IsSaved, IsBegun));
        painter.Plate(Position, Size, 20, IsSaved ? Look.Emerald.Lighter(0.3f * Glow) : Look.Gold, true);
        sketch?.Draw(painter, Position, Size - new Vector2(12));
        if (IsSaved)
            return;
        painter.Draw("ui_circle", Position, new(170 + 12 * Glow), 0, Look.Field);
        painter.Draw("icon_edit", Position, new(96 + 8 * Glow), 0, Look.Gold);
    }

    public override string Tip => IsSaved ? tip : "";
}
