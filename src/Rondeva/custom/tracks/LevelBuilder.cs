using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>What dragging does, or which panel is open for the selected obstacle.</summary>
enum Tool
{
    Move,
    Rotate,
    Scale,
    MovementAnimation,
    RotationAnimation,
    Velocity,
}

/// <summary>The track that is being built: what has been placed, what is selected, and what the buttons do to it.</summary>
sealed class LevelBuilder(Trial trial) : Component
{
    /// <summary>What obstacles wear on this track.</summary>
    public Colour Colour => trial.Colour;

    /// <summary>So far beside an obstacle a press still finds it.</summary>
    public const float Near = 0.12f;

    /// <summary>From one point of a path to a new one.</summary>
    const float Onward = 1.2f;

    /// <summary>So far above and below the middle of the view nothing lies over the track.</summary>
    float InSight => 0.66f * Scene.Camera.Reach;

    readonly List<Placed> obstacles = [];
    bool hasChanged;

    /// <summary>The slot, 1..12, that the track is built for.</summary>
    public static int numberTrack { get; set; } = 1;

    public IReadOnlyList<Placed> Obstacles => obstacles;

    public Placed? Selected { get; private set; }

    public Tool Tool { get; set; }

    /// <summary>The forms to choose from are shown.</summary>
    public bool IsAdding { get; set; }

    /// <summary>Marbles run through the track as it is.</summary>
    public bool IsTrying { get; private set; }

    /// <summary>The player is asked whether the track is finished.</summary>
    public bool IsAsking { get; private set; }

    /// <summary>The player wants to go, and the track can't be kept.</summary>
    public bool IsStuck { get; private set; }

    /// <summary>A marble has come through the track as it is. Whoever goes on with it another day needn't try it again.</summary>
    public bool IsProven
    {
        get => Settings.GetInt($"isProven{numberTrack}") == 1;
        private set => Settings.Set($"isProven{numberTrack}", value ? 1 : 0);
    }

    /// <summary>What went wrong last, until the next press.</summary>
    public string Fault { get; private set; } = "";

    /// <summary>What a press there means: the uppermost one, or else one that is near.</summary>
    public Placed? At(Vector2 point) => obstacles.FindLast(it => it.Has(point, 0)) ?? obstacles.FindLast(it => it.Has(point, Near));

    public override void Started()
    {
        Clock.Scale = 0;
        foreach (var data in OwnTracks.Unfinished(numberTrack))
            Place(data);
        // The track that was here before may have been thrown away.
        IsProven &= OwnTracks.HasUnfinished(numberTrack);
        if (obstacles.Count == 0 && OwnTracks.HasUnfinished(numberTrack))
            Fault = "Your track can't be read now. A new one would take its place.";
    }

    public override void Frame()
    {
        if (Pointer.IsDown)
            Fault = "";
        if (IsTrying && trial.Through > 0)
            IsProven = true;
        // What couldn't be written is tried again after the next press.
        if (hasChanged && !Pointer.IsHeld && Fault == "")
            Keep();
    }

    public void Select(Placed? obstacle)
    {
        Selected = obstacle;
        // Panels stay open for the next one, except where its path would have to be begun.
        if (obstacle is null || Tool is Tool.Rotate or Tool.MovementAnimation)
            Tool = Tool.Move;
    }

    /// <summary>Changes the selected obstacle, shows it so, and has it kept.</summary>
    public void Set(Action<ObstacleData> change)
    {
        if (Selected is not { } selected)
            return;
        change(selected.Data);
        selected.Show(trial);
        Changed();
    }

    void Changed() => (hasChanged, IsProven) = (true, false);

    /// <summary>Puts a new one into the middle of what is seen, below the gate.</summary>
    public void Add(int form)
    {
        Scene.Camera.Put(new(0, Math.Min(0, Scene.Camera.At.Y)));
        var data = New(form);
        Add(data, Beside(data, Scene.Camera.At));
    }

    /// <summary>Puts a new one there and selects it. None where there are too many.</summary>
    public Placed? Add(int form, Vector2 at) => Add(New(form), at);

    static ObstacleData New(int form) => new() { obsID = form, isRotation = ObstacleCatalogue.All[form].Turns };

    Placed? Add(ObstacleData data, Vector2 at)
    {
        if (obstacles.Count >= OwnTracks.MostObstacles)
        {
            Fault = $"A track holds {OwnTracks.MostObstacles} obstacles at most.";
            return null;
        }
        if (IsTrying)
            PlayClick();
        data.MoveTo(at);
        var placed = Place(data);
        Select(placed);
        IsAdding = false;
        Changed();
        return placed;
    }

    Placed Place(ObstacleData data)
    {
        var placed = new Placed(data);
        obstacles.Add(placed);
        placed.Show(trial);
        return placed;
    }

    /// <summary>That spot, or the nearest one beside it where it covers no other and isn't in the wall.</summary>
    Vector2 Beside(ObstacleData data, Vector2 spot)
    {
        var size = new Placed(data).Size;
        Vector2 down = new(0, -size.Y), right = new(size.X, 0);
        var (near, far) = size.Y <= size.X ? (down, right) : (right, down);
        var reach = Math.Max(Math.Abs(spot.X), Walls.Inner - size.X / 2);
        Vector2[] ways = [near, -near, far, -far];
        var around = from steps in Enumerable.Range(1, 8) from way in ways select spot + steps * way into at where Math.Abs(at.X) <= reach select at;
        return Free([spot, .. around], reach, obstacles.Select(other => other.Data.position), at => !obstacles.Any(other =>
            Vector2.Distance(at, other.Data.position) < near.Length() * 0.9f || other.Has(at, near.Length() / 2)));
    }

    /// <summary>The first of these spots in sight that is free. Where none is, the one below the gate that is farthest from all that are taken.</summary>
    Vector2 Free(IEnumerable<Vector2> spots, float reach, IEnumerable<Vector2> taken, Func<Vector2, bool> isFree)
    {
        const int fine = 12;
        var (middle, pitch, steps) = (Scene.Camera.At, new Vector2(reach, -InSight) / fine, Enumerable.Range(-fine, 2 * fine + 1));
        var all = steps.SelectMany(y => steps.Select(x => middle + new Vector2(x, y) * pitch)).Select(at => ObstacleData.Inside(at with { Y = Math.Min(at.Y, 0) }));
        return spots.Where(at => at == ObstacleData.Inside(at) && Math.Abs(at.Y - middle.Y) < InSight).Append(ObstacleData.Inside(middle)).Where(isFree)
            .Concat(all.OrderByDescending(at => taken.Min(other => Vector2.DistanceSquared(at, other)))).First();
    }

    public void DuplicateClick()
    {
        if (Selected is { Data: var source })
            Add(source.Copy(), Beside(source, source.position));
    }

    /// <summary>What leans to the left leans to the right then.</summary>
    public void MirrorClick() => Set(it => (it.scale.X, it.rotation) = (-it.scale.X, ObstacleData.Folded(-it.rotation)));

    public void RemoveClick()
    {
        if (Selected is not { } selected)
            return;
        selected.Remove();
        obstacles.Remove(selected);
        Select(null);
        Changed();
    }

    /// <summary>A first look shows what a path can be. It moves nothing before the player has touched it.</summary>
    public void MovementAnimationClick()
    {
        Tool = Tool.MovementAnimation;
        if (Selected?.Data.coordinates.Count == 0)
            AddPoint();
    }

    public void MovementSwitchClick()
    {
        Set(it => it.isMovement = !it.isMovement);
        if (Selected?.Data is { isMovement: true, coordinates.Count: 0 })
            AddPoint();
    }

    public void MovementAnimationAddPoint()
    {
        AddPoint();
        Set(it => it.isMovement = true);
    }

    /// <summary>A path begins where the obstacle stands, with a second point in the middle of what is seen, and goes on from its last one.</summary>
    void AddPoint() => Set(it =>
    {
        if (it.coordinates.Count >= ObstacleData.MostPoints)
        {
            Fault = $"A path has {ObstacleData.MostPoints} points at most.";
            return;
        }
        if (it.coordinates.Count == 0)
            it.coordinates.Add(it.position);
        var last = it.coordinates[^1];
        var way = it.coordinates.Count > 1 ? Vector2.Normalize(last - it.coordinates[^2]) * Onward : new(Onward, 0);
        Vector2 aside = new(way.Y, -way.X);
        it.coordinates.Add(Free([Scene.Camera.At, last + way, last + aside, last - aside], Walls.Inner, it.coordinates,
            at => it.coordinates.All(point => Vector2.Distance(at, point) > Onward / 2)));
    });

    public void MovementAnimationRemovePoint() => Set(it => (it.isMovement, it.coordinates) = (false, []));

    public void PlayClick()
    {
        (IsTrying, IsAdding) = (!IsTrying, false);
        foreach (var obstacle in obstacles)
            obstacle.Node!.Shown = !IsTrying;
        if (IsTrying)
            trial.Begin(obstacles.Select(it => it.Data));
        else
            trial.End();
    }

    /// <summary>There is nothing to ask about an empty track.</summary>
    public void ExitClick()
    {
        if (obstacles.Count == 0)
            MenuClick();
        else
            SaveClick();
    }

    public void SaveClick()
    {
        Select(null);
        (IsAsking, IsAdding, Clock.Scale) = (true, false, 0);
    }

    public void ResumeClick() => (IsAsking, IsStuck, Clock.Scale) = (false, false, IsTrying ? 1 : 0);

    /// <summary>The track stays unfinished, and waits in its slot. So does one that couldn't be read, as long as nobody builds in its place.</summary>
    public void MenuClick()
    {
        if (!hasChanged || Keep())
            Workshop.ComeBack();
        else
            (IsAsking, IsStuck) = (true, true);
    }

    public void SaveMenuClick()
    {
        if (!Try(() => OwnTracks.Save(numberTrack, [.. obstacles.Select(it => it.Data)])))
            return;
        Playlist.SetUse(numberTrack, TrackUse.Kept);
        Workshop.ComeBack();
    }

    /// <summary>Unfinished work outlives whatever ends the game.</summary>
    bool Keep()
    {
        hasChanged = !Try(() => OwnTracks.Keep(numberTrack, [.. obstacles.Select(it => it.Data)]));
        return !hasChanged;
    }

    bool Try(Action write)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write(fault.Message);
            Fault = "Nothing could be saved. Is the disk full?";
            return false;
        }
    }
}
