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

/// <summary>The track editor: what has been placed, what is selected, and what the player does to it.</summary>
sealed class LevelBuilder(Trial trial, Colour colour) : Component
{
    /// <summary>As far as the view goes down.</summary>
    const float Lowest = -11.75f;

    /// <summary>So far beside an obstacle a press still finds it.</summary>
    const float Near = 0.12f;

    const float MarkerNear = 0.3f;

    static readonly Vector2 beside = new(0.35f, -0.35f);

    readonly List<Placed> obstacles = [];

    /// <summary>What the pointer does while it is held.</summary>
    Action<Vector2>? drag;
    bool isOnGround;

    /// <summary>Where the player looked before a trial. None once the player looks elsewhere during it.</summary>
    float? lookedAt;
    bool hasChanged;

    /// <summary>The place, 1..12, that the track is built for.</summary>
    public static int numberTrack { get; set; } = 1;

    public IReadOnlyList<Placed> Obstacles => obstacles;

    public Placed? SelectedObject { get; private set; }

    public Tool Tool { get; set; }

    /// <summary>The forms to choose from are shown.</summary>
    public bool addselected { get; set; }

    /// <summary>Presses only move the view.</summary>
    public bool cancontrolcamera { get; private set; }

    public bool playswitch { get; private set; }

    /// <summary>The player is asked whether the track is finished.</summary>
    public bool IsAsking { get; private set; }

    public int Through => trial.Through;

    /// <summary>What went wrong last, until the next press.</summary>
    public string Fault { get; private set; } = "";

    Camera Camera => Scene.Camera;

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
        if (Pointer.IsDown && !Pointer.IsOnControl && !IsAsking)
            drag = Press(Pointer.InWorld);
        // A tap on the empty ground lets go of what is selected. A drag only looks around.
        if (Pointer.IsUp && isOnGround && !Pointer.HasSwept)
            Select(null);
        drag?.Invoke(Pointer.InWorld);
        if (!Pointer.IsHeld)
            (drag, isOnGround) = (null, false);
        if (playswitch && lookedAt is not null && !IsAsking)
            LookAt((float)(Camera.At.Y + (trial.Front + 2 - Camera.At.Y) * Math.Min(1, Clock.RealDelta * 5)));
        if (hasChanged && !Pointer.IsHeld)
            Keep();
    }

    /// <summary>One press does one thing: it selects, or begins to drag.</summary>
    Action<Vector2> Press(Vector2 point)
    {
        if (playswitch)
            lookedAt = null;
        if (playswitch || cancontrolcamera)
            return Pan(point);
        addselected = false;
        if (SelectedObject is { } selected)
        {
            if (Tool == Tool.MovementAnimation && selected.Marker(point, MarkerNear) is var marker and >= 0)
                return to => Change(it => it.MoveMarker(marker, to));
            if (Tool == Tool.Rotate && Vector2.Distance(point, selected.Data.position) < selected.Ring + MarkerNear)
                return Turn(selected, point);
            if (selected.Has(point, Near))
                return Tool == Tool.Rotate ? Turn(selected, point) : Move(selected, point);
        }
        if ((obstacles.FindLast(it => it.Has(point, 0)) ?? obstacles.FindLast(it => it.Has(point, Near))) is not { } hit)
        {
            isOnGround = true;
            return Pan(point);
        }
        Select(hit);
        return _ => { };
    }

    Action<Vector2> Move(Placed obstacle, Vector2 point)
    {
        var grabbed = obstacle.Data.Copy();
        return to =>
        {
            if (to != point)
                Change(it => it.Data.MoveTo(grabbed.position + to - point, grabbed));
        };
    }

    Action<Vector2> Turn(Placed obstacle, Vector2 point)
    {
        float Angle(Vector2 at) => MathF.Atan2(at.Y - obstacle.Data.position.Y, at.X - obstacle.Data.position.X) * 180 / MathF.PI;
        var (rotation, from) = (obstacle.Data.rotation, Angle(point));
        return to =>
        {
            if (to != point)
                Change(it => it.Data.rotation = ObstacleData.Folded(rotation + Angle(to) - from));
        };
    }

    /// <summary>The point that was grabbed stays under the pointer.</summary>
    Action<Vector2> Pan(Vector2 point) => to => LookAt(Camera.At.Y + point.Y - to.Y);

    void LookAt(float height) => Camera.Put(new(0, Math.Clamp(height, Lowest, 0)));

    public void Select(Placed? obstacle)
    {
        SelectedObject = obstacle;
        // Panels stay open for the next one, except where its path would have to be begun.
        if (obstacle is null || Tool is Tool.Rotate or Tool.MovementAnimation)
            Tool = Tool.Move;
    }

    /// <summary>Changes the selected obstacle, shows it so, and has it kept.</summary>
    public void Change(Action<Placed> change)
    {
        if (SelectedObject is not { } selected)
            return;
        change(selected);
        selected.Show(colour);
        hasChanged = true;
    }

    public void Set(Action<ObstacleData> change) => Change(it => change(it.Data));

    /// <summary>Puts a new one into the track and selects it. None where there are too many.</summary>
    public Placed? Add(int form, Vector2 at)
    {
        var data = new ObstacleData { obsID = form, isRotation = ObstacleCatalogue.All[form].Turns };
        data.MoveTo(at, data);
        return Add(data);
    }

    /// <summary>Into the middle of what is seen.</summary>
    public void Add(int form) => Add(form, Camera.At);

    Placed? Add(ObstacleData data)
    {
        if (obstacles.Count >= OwnTracks.MostObstacles)
        {
            Fault = $"{OwnTracks.MostObstacles} obstacles are the most.";
            return null;
        }
        var placed = Place(data);
        Select(placed);
        (addselected, hasChanged) = (false, true);
        return placed;
    }

    Placed Place(ObstacleData data)
    {
        var placed = new Placed(data);
        obstacles.Add(placed);
        placed.Show(colour);
        return placed;
    }

    public void DuplicateClick()
    {
        if (SelectedObject is not { } source)
            return;
        var copy = source.Data.Copy();
        // At the edge there is only room on the other side.
        copy.MoveTo(source.Data.position + beside, source.Data);
        if (Vector2.Distance(copy.position, source.Data.position) < beside.Length() / 2)
            copy.MoveTo(source.Data.position - beside, source.Data);
        Add(copy);
    }

    public void RemoveClick()
    {
        if (SelectedObject is not { } selected)
            return;
        selected.Remove();
        obstacles.Remove(selected);
        Select(null);
        hasChanged = true;
    }

    /// <summary>A path begins with the obstacle's place and a point in sight.</summary>
    public void MovementAnimationClick()
    {
        Tool = Tool.MovementAnimation;
        if (SelectedObject!.Data.coordinates.Count == 0)
            MovementAnimationAddPoint();
    }

    public void MovementAnimationAddPoint() => Set(it =>
    {
        if (it.coordinates.Count >= ObstacleData.MostPoints)
            return;
        if (it.coordinates.Count == 0)
            it.coordinates.Add(it.position);
        var middle = Vector2.Clamp(Camera.At, ObstacleData.Lowest, ObstacleData.Highest);
        while (it.coordinates.Exists(point => Vector2.Distance(point, middle) < 0.5f) && middle.X < 2)
            middle.X += 0.6f;
        it.coordinates.Add(middle);
        it.isMovement = true;
    });

    public void MovementAnimationRemovePoint() => Set(it => (it.isMovement, it.coordinates) = (false, []));

    public void PlayClick()
    {
        playswitch = !playswitch;
        addselected = false;
        foreach (var obstacle in obstacles)
            obstacle.Node!.Shown = !playswitch;
        if (playswitch)
        {
            lookedAt = Camera.At.Y;
            trial.Begin(obstacles.Select(it => it.Data), colour);
            return;
        }
        trial.End();
        if (lookedAt is { } height)
            LookAt(height);
    }

    public void RestartMarble() => trial.Reset();

    public void CameraClick() => cancontrolcamera = !cancontrolcamera;

    public void SaveClick()
    {
        Select(null);
        (IsAsking, addselected, Clock.Scale) = (true, false, 0);
    }

    public void ResumeClick() => (IsAsking, Clock.Scale) = (false, playswitch ? 1 : 0);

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
        Try(() => OwnTracks.Forget(numberTrack));
        Workshop.ComeBack();
    }

    /// <summary>Unfinished work outlives whatever ends the game.</summary>
    bool Keep()
    {
        hasChanged = false;
        return Try(() =>
        {
            if (obstacles.Count == 0)
                OwnTracks.Forget(numberTrack);
            else
                OwnTracks.Keep(numberTrack, [.. obstacles.Select(it => it.Data)]);
        });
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
