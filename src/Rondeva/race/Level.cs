using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>The track of a race: segments one below the other, and the finish under the last.</summary>
/// <param name="LowestView">The lowest place that the camera shows.</param>
/// <param name="Pen">Where finishers wait for the end of the race.</param>
public sealed record Level(Vector2 LowestView, Vector2 Pen)
{
    public const float SegmentHeight = 17;

    /// <summary>Height of the finish line.</summary>
    public float Finish => LowestView.Y - Camera.HalfHeight;

    /// <summary>Where lost marbles come back, above the beginning of a segment.</summary>
    public const float CheckpointAbove = 1.5f;
    const float PenBelow = 3.25f;

    /// <summary>A segment's own space begins so far above its height.</summary>
    const float SegmentTop = 1.25f;

    /// <summary>In high windows, and far behind the track, more is seen than the camera's half height.</summary>
    const float HighestView = Camera.HalfHeight + 2.5f;

    static readonly Template checkpoint = new("checkpoint", () => new Node
    {
        Tag = "Checkpoint",
        Parts = { new Body(Polygon.Box(2 * Walls.Inner, 0.6f)) { Trigger = true } },
    });

    /// <summary>Takes the place of the track before it.</summary>
    /// <param name="luck">Where several lay the same level, it is the same for all.</param>
    public static Level Load(Venue venue, IEnumerable<int> tracks, Theme theme, Random? luck = null)
    {
        Scenes.Find("Level")?.Remove();
        var level = new Node("Level");
        Scenes.Current.World.Children.Add(level);
        if (theme.HasStars)
            level.Parts.Add(new Stars { Layer = -4 });
        var lights = new Node();
        level.Children.Add(lights);
        List<Node> laid = [];
        var (y, last) = (venue.Track, venue.Track);
        (Colour Wall, Colour Light)? above = null;
        foreach (var track in tracks)
        {
            if (Segment(track, luck) is not { } template)
                continue;
            var light = TrackColours.Light(track, theme);
            laid.Add(Scenes.Copy(template, new(0, y), level));
            ObstacleColors.TintAll(laid[^1], TrackColours.Rails(track, theme), theme.IsPure);
            lights.Children.Add(Shine.At(new(0, y), light, theme.LeastLight, y == venue.Track ? HighestView - y : 0, above?.Light));
            var sides = Scenes.Copy(Walls.Sides, new(0, y), level);
            var own = sides.Get<Form>()!.Colour = TrackColours.Sides(track, theme);
            if (above is { } before)
                level.Children.Add(new Node { At = new(0, y + Walls.Top), Parts = { new Passage(before.Wall, own) { Layer = 2 } } });
            above = (own, light);
            Scenes.Copy(checkpoint, new(0, y + CheckpointAbove), level);
            last = y;
            y -= SegmentHeight;
        }
        foreach (var scenery in Beside(laid, lights, venue))
            level.Parts.Add(scenery);
        return EndingAt(last - venue.FinishBelow, level);
    }

    /// <summary>What is seen of the tracks in a wide window. Where nothing stands behind the gate, the first one is seen there once more.</summary>
    static IEnumerable<Scenery> Beside(List<Node> tracks, Node lights, Venue venue)
    {
        var top = HighestView;
        List<(Node Track, float Higher)> seen = [.. tracks.Select(track => (track, 0f))];
        if (!venue.HasPainting && tracks.Count > 0)
            seen.Insert(0, (tracks[0], SegmentHeight));
        for (var i = 0; i < seen.Count; i++)
        {
            // What players build may reach into the track above or below.
            var near = seen[Math.Max(0, i - 1)..Math.Min(seen.Count, i + 2)];
            var bottom = seen[i].Track.At.Y + seen[i].Higher + SegmentTop - SegmentHeight;
            yield return new([.. near], lights, top, bottom, isEnd: i == seen.Count - 1) { Layer = 2 };
            top = bottom;
        }
    }

    /// <summary>Puts a finish there, and the pen below it.</summary>
    public static Level EndingAt(float finish, Node? parent = null)
    {
        var pen = new Vector2(0, finish - PenBelow);
        Scenes.Copy(Race.Finish.Line, new(0, finish), parent);
        Scenes.Copy(Race.Finish.Pen, pen, parent);
        return new(new(0, finish + Camera.HalfHeight), pen);
    }

    static Template? Segment(int number, Random? luck) =>
        Playlist.Customs.SlotOf(number) is { } custom ? CustomTrack(custom) : TrackLibrary.Load(number, luck);

    /// <summary>A track of the player's own. One that was never saved is laid as far as it has been built.</summary>
    static Template CustomTrack(int slot) => new("customTrack" + slot, () => ObstacleCatalogue.Build(OwnTracks.Load(slot)));
}
