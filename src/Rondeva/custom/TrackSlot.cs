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
        new() { obsID = 10, position = new(-1.4f, -7.6f) },
        new() { obsID = 0, position = new(1.3f, -8), scale = new(1.3f) },
        new() { obsID = 16, position = new(-0.2f, -9.4f), isKiller = true },
        new() { obsID = 12, position = new(1, -11), scale = new(1.4f), rotation = 20 },
        new() { obsID = 9, position = new(-1.6f, -11.2f) },
        new() { obsID = 0, position = new(-1.2f, -13), scale = new(1.3f) },
        new() { obsID = 10, position = new(1.4f, -13.4f) },
    ];

    /// <summary>Buttons stand below the track.</summary>
    const float Below = 170;

    readonly int slot;
    TrackSketch? sketch;
    (bool, bool, bool) drawn;

    public TrackSlot(int slot, Action pressed) : base($"CustomTrackClick{slot}", pressed)
    {
        this.slot = slot;
        Children.Add(new Button("", "", "icon_plus") { TakesPointer = false }.Follows(it =>
        {
            (it.Shown, it.Colour) = (IsNext, Look.Emerald.Lighter(0.13f * Glow));
            var isWide = Size.X > 300;
            (it.Size, it.At) = (new(isWide ? 420 : Size.X, 150), new(0, 75 - Size.Y / 2));
            it.Text = isWide ? "Build a track" : "";
        }));
    }

    bool IsSaved => Playlist.IsSaved(slot);

    bool IsBegun => OwnTracks.HasUnfinished(slot);

    public int? Cost => IsSaved || IsBegun ? null : 0;

    public bool IsNext { get; set; }

    /// <summary>For a button below the track.</summary>
    /// <param name="side">1 is right, -1 left.</param>
    public Vector2 Foot(int side) => new Vector2(IsSaved ? 0 : side * 58, 66 - Size.Y / 2);

    public override void Draw(Painter painter)
    {
        base.Draw(painter);
        var now = (IsSaved, IsBegun, IsNext);
        if (drawn != now)
            (sketch, drawn) = (now == default ? null : new(Playlist.NumberOf(slot), IsSaved ? OwnTracks.Load(slot) : IsBegun ? OwnTracks.Unfinished(slot) : example), now);
        var (at, size) = (Position + new Vector2(0, Below / 2), Size - new Vector2(0, Below));
        if (sketch is null)
        {
            painter.Round(Position, Size, 20, Look.TextOnGround.Fade(0.12f + 0.15f * Glow));
            painter.Draw("icon_plus", Position, new(Math.Min(64, Size.X * 0.6f)), 0, Look.TextOnGround.Fade(0.6f));
            return;
        }
        painter.Round(at, size + new Vector2(12), 20, IsSaved || IsNext ? Look.Emerald.Lighter(0.3f * Glow) : Look.Gold);
        sketch.Draw(painter, at, size);
        if (IsSaved || IsNext)
            return;
        var foot = Position + Foot(-1);
        painter.Draw("ui_circle", foot, new(100 + 12 * Glow), 0, Look.Field);
        painter.Draw("icon_edit", foot, new(60 + 8 * Glow), 0, Look.Gold);
    }

    /// <summary>A finished one isn't opened again. Whoever presses it wants to race on it.</summary>
    public override string Tip => IsSaved ? "To race on it, choose it under Play, Tracks" : "";
}
