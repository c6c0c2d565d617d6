using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>A place for a track: free, the track, or what there is of it so far.</summary>
sealed class TrackSlot : Tile, IPlace
{
    /// <summary>What a track may look like.</summary>
    static readonly ObstacleData[] example =
    [
        new() { obsID = 0, position = new(-1.4f, 0.2f), scale = new(1.3f) },
        new() { obsID = 10, position = new(1.3f, 0.1f) },
        new() { obsID = 12, position = new(0.2f, -1.5f), scale = new(1.4f), rotation = 20 },
        new() { obsID = 16, position = new(-1.7f, -2), isKiller = true },
        new() { obsID = 9, position = new(1.9f, -2.4f) },
        new() { obsID = 0, position = new(-1.2f, -4), scale = new(1.3f) },
        new() { obsID = 10, position = new(1.3f, -4.4f) },
        new() { obsID = 14, position = new(-0.4f, -6), rotation = 20 },
    ];

    readonly int slot;
    TrackSketch? sketch;
    (bool, bool, bool) drawn;

    public TrackSlot(int slot, Action pressed) : base($"CustomTrackClick{slot}", pressed)
    {
        this.slot = slot;
        Children.Add(new Button("", "", "icon_plus") { TakesPointer = false }.Follows(it =>
        {
            (it.Shown, it.Colour) = (IsNext, Look.Emerald.Lighter(0.13f * Glow));
            (it.Size, it.At) = (new(Math.Min(640, Size.X - 40), 150), new(0, 100 - Size.Y / 2));
            it.Text = Size.X > 360 ? "Build a track" : "";
        }));
    }

    bool IsSaved => Playlist.IsSaved(slot);

    bool IsBegun => OwnTracks.HasUnfinished(slot);

    public int? Cost => IsSaved || IsBegun ? null : 0;

    public bool IsNext { get; set; }

    /// <summary>Where a button hides little of the track.</summary>
    /// <param name="side">1 is right, -1 left.</param>
    public Vector2 LowerCorner(int side) => new Vector2(side * (Size.X / 2 - 66), 66 - Size.Y / 2);

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var now = (IsSaved, IsBegun, IsNext);
        if (drawn != now)
            (sketch, drawn) = (now == default ? null : new(Playlist.FirstCustom + slot - 1, IsSaved ? OwnTracks.Load(slot) : IsBegun ? OwnTracks.Unfinished(slot) : example, IsNext ? 5.8f : 7, IsNext ? 1.2f : 2.7f), now);
        if (sketch is null)
        {
            painter.Round(Position, Size, 14, Look.TextOnGround.Fade(0.07f + 0.1f * Glow));
            painter.Draw("icon_plus", Position, new(56), 0, Look.TextOnGround.Fade(0.25f + 0.5f * Glow));
            return;
        }
        painter.Round(Position, Size + new Vector2(12), 20, IsSaved || IsNext ? Look.Emerald.Lighter(0.3f * Glow) : Look.Gold);
        sketch.Draw(painter, Position, Size);
        if (IsSaved || IsNext)
            return;
        var corner = Position + LowerCorner(-1);
        painter.Draw("ui_circle", corner, new(100 + 12 * Glow), 0, Look.Field);
        painter.Draw("icon_edit", corner, new(60 + 8 * Glow), 0, Look.Gold);
    }

    /// <summary>A finished one isn't opened again. Whoever presses it wants to race on it.</summary>
    public override string Tip => IsSaved ? "To race on it, choose it under Play, Tracks" : "";
}
