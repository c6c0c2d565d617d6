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
    /// <summary>From an obstacle to its copy, and from one point of a path to a new one.</summary>
    static readonly Vector2 aside = new(0.35f, -0.35f), onward = new(1.2f, 0);

    readonly List<Placed> obstacles = [];
    bool hasChanged;

    /// <summary>The place, 1..12, that the track is built for.</summary>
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

    /// <summary>What went wrong last, until the next press.</summary>
    public string Fault { get; private set; } = "";

    public override void Started()
    {
        Clock.Scale = 0;
        foreach (var data in OwnTracks.Unfinished(numberTrack))
            Place(data);
    }

    public override void Frame()
    {
        if (Pointer.IsDown)
            Fault = "";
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
        selected.Show(trial.Colour);
        hasChanged = true;
    }

    /// <summary>Puts a new one into the middle of what is seen.</summary>
    public void Add(int form) => Add(form, Free(Scene.Camera.At, aside, obstacles.Select(it => it.Data.position)));

    /// <summary>Puts a new one there and selects it. None where there are too many.</summary>
    public Placed? Add(int form, Vector2 at)
    {
        var data = new ObstacleData { obsID = form, isRotation = ObstacleCatalogue.All[form].Turns };
        data.MoveTo(at, data);
        return Add(data);
    }

    Placed? Add(ObstacleData data)
    {
        if (obstacles.Count >= OwnTracks.MostObstacles)
        {
            Fault = $"{OwnTracks.MostObstacles} obstacles are the most.";
            return null;
        }
        var placed = Place(data);
        Select(placed);
        (IsAdding, hasChanged) = (false, true);
        return placed;
    }

    Placed Place(ObstacleData data)
    {
        var placed = new Placed(data);
        obstacles.Add(placed);
        placed.Show(trial.Colour);
        return placed;
    }

    /// <summary>That place, or one in line with it where nothing else stands.</summary>
    static Vector2 Free(Vector2 place, Vector2 step, IEnumerable<Vector2> taken) => new[] { 0, 1, -1, 2, -2, 3, -3 }.Select(steps => place + steps * step)
        .FirstOrDefault(at => at == ObstacleData.Inside(at) && taken.All(other => Vector2.Distance(at, other) > step.Length() / 2), place);

    public void DuplicateClick()
    {
        if (Selected is not { Data: var source })
            return;
        var copy = source.Copy();
        copy.MoveTo(Free(source.position, aside, obstacles.Select(it => it.Data.position)), source);
        Add(copy);
    }

    public void RemoveClick()
    {
        if (Selected is not { } selected)
            return;
        selected.Remove();
        obstacles.Remove(selected);
        Select(null);
        hasChanged = true;
    }

    /// <summary>A path begins where the obstacle stands, and with a second point in sight.</summary>
    public void MovementAnimationClick()
    {
        Tool = Tool.MovementAnimation;
        if (Selected?.Data.coordinates.Count == 0)
            MovementAnimationAddPoint();
    }

    public void MovementAnimationAddPoint() => Set(it =>
    {
        if (it.coordinates.Count >= ObstacleData.MostPoints)
        {
            Fault = $"{ObstacleData.MostPoints} points are the most.";
            return;
        }
        if (it.coordinates.Count == 0)
            it.coordinates.Add(it.position);
        it.coordinates.Add(Free(ObstacleData.Inside(Scene.Camera.At), onward, it.coordinates));
        it.isMovement = true;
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

    public void ResumeClick() => (IsAsking, Clock.Scale) = (false, IsTrying ? 1 : 0);

    /// <summary>The track stays unfinished, and waits in its place.</summary>
    public void MenuClick()
    {
        if (Keep())
            Workshop.ComeBack();
    }

    public void SaveMenuClick()
    {
        if (!Try(() => OwnTracks.Save(numberTrack, [.. obstacles.Select(it => it.Data)])))
            return;
        if (!Playlist.IsSaved(numberTrack))
        {
            Settings.Set($"isMyTrack{numberTrack}", 1);
            Settings.Set("mytrackamount", Settings.GetInt("mytrackamount") + 1);
        }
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
