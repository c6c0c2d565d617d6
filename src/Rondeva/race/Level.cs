using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>The track of a race: up to five segments, one below the other, and the finish under the last.</summary>
public static class Level
{
    public const float SegmentHeight = 17;

    const float First = -1;
    const float CheckpointAbove = 1.5f;
    const float FinishBelow = 15.75f;
    const float PenBelow = 19;

    static readonly Template checkpoint = new("checkpoint", () => new Node
    {
        Tag = "Checkpoint",
        Parts = { new Body(Polygon.Box(2 * Walls.Inner, 0.6f)) { Trigger = true } },
    });

    /// <summary>Takes the place of the track before it.</summary>
    public static void Load(Playlist playlist, int level)
    {
        Scenes.Find("Level")?.Remove();
        var track = new Node("Level");
        Scenes.Current.World.Children.Add(track);
        var (y, last) = (First, First);
        for (var segment = 1; segment <= Playlist.Segments; segment++)
        {
            if (Segment(playlist[level, segment]) is not { } template)
                continue;
            Scenes.Copy(template, new(0, y), track);
            Scenes.Copy(Walls.Sides, new(0, y), track);
            Scenes.Copy(checkpoint, new(0, y + CheckpointAbove), track);
            last = y;
            y -= SegmentHeight;
        }
        Scenes.Copy(Finish.Line, new(0, last - FinishBelow), track);
        Scenes.Copy(Finish.Pen, new(0, last - PenBelow), track);
        TrackRace.finishCamera = new(0, last - FinishBelow + Camera.HalfHeight);
        TrackRace.finishPosition = new(0, last - PenBelow);
        ObstacleColors.TintAll(Scenes.Current, Theme.Current.Obstacles);
    }

    static Template? Segment(int number) =>
        number is >= Playlist.FirstCustom and < Playlist.FirstCustom + Playlist.Customs ? CustomTrack(number - Playlist.FirstCustom + 1) : TrackLibrary.Load(number);

    /// <summary>A track of the player's own. One that was never saved is an empty stretch.</summary>
    static Template CustomTrack(int slot) => new("customTrack" + slot, () => new Node { Tag = "CustomTrack" });
}
