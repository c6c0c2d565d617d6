using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Custom;

/// <summary>The pointer and the view in the track editor. One press does one thing: it selects, begins to drag, or looks around.</summary>
sealed class Hand(LevelBuilder builder, Trial trial) : Component
{
    /// <summary>Nothing is to be seen below the finish and above the gate.</summary>
    const float Bottom = -16.75f, Top = 5.85f;

    /// <summary>From here the whole gate is seen below the buttons.</summary>
    float AtGate => Desk.IsBeside ? Top - Scene.Camera.Reach : 1.9f;

    /// <summary>As far as the view goes down.</summary>
    float Lowest => Bottom + Scene.Camera.Reach;

    /// <summary>So far beside a point of a path a press still finds it.</summary>
    const float MarkerNear = 0.3f;

    /// <summary>What the pointer does while it is held.</summary>
    Action<Vector2>? drag;
    bool isLooking;

    /// <summary>Where the player looked before a trial. None once the player looks elsewhere during it.</summary>
    float? lookedAt;
    Placed? chosen;
    bool wasTrying;

    /// <summary>Presses only move the view.</summary>
    public bool OnlyLooks { get; private set; }

    public void CameraClick() => OnlyLooks = !OnlyLooks;

    /// <summary>An empty track is first seen from its gate.</summary>
    public override void Started() => Scene.Camera.Put(new(0, builder.Obstacles.Count == 0 ? AtGate : 0));

    public override void Frame()
    {
        if (Pointer.IsDown && !Pointer.IsOnControl && !builder.IsAsking)
            drag = Press(Pointer.InWorld);
        // A tap on the empty ground lets go of what is selected. A drag only looks around.
        if (Pointer.IsUp && isLooking && !Pointer.HasSwept)
            builder.Select(null);
        drag?.Invoke(Pointer.InWorld);
        // In a window that has become less wide, more is seen.
        if (Pointer.Lift != 0 || Scene.Camera.At.Y < Lowest)
            GoTo(Scene.Camera.At.Y + Pointer.Lift);
        if (!Pointer.IsHeld)
            (drag, isLooking) = (null, false);
        if (builder.IsTrying != wasTrying)
            BeginOrEndTrial();
        if (builder.IsTrying)
            Follow();
        else if (!Pointer.IsHeld && builder.Selected is { } selected && builder.Tool != Tool.MovementAnimation && !IsSeen(selected))
            builder.Select(null);
    }

    Action<Vector2> Press(Vector2 point)
    {
        if (builder.IsTrying)
            lookedAt = null;
        if (builder.IsTrying || OnlyLooks)
            return Look(point);
        if (builder.IsAdding)
        {
            builder.IsAdding = false;
            return _ => { };
        }
        var there = builder.Obstacles.LastOrDefault(it => it.Has(point, 0));
        if (builder.Selected is { } selected)
        {
            if (builder.Tool == Tool.MovementAnimation && selected.Marker(point, MarkerNear) is var marker and >= 0)
                return to =>
                {
                    if (to != point)
                        builder.Set(it =>
                        {
                            it.MovePoint(marker, to);
                            it.isMovement = true;
                        });
                };
            if (builder.Tool == Tool.Rotate && Vector2.Distance(point, selected.Data.position) < selected.Ring + MarkerNear)
                return Turn(selected.Data, point);
            // What is selected can be dragged by its whole frame, except where another one is seen.
            if (selected.Has(point, LevelBuilder.Near) || there is null && selected.IsAround(point))
                return Move(selected.Data, point);
        }
        if (builder.At(point) is { } hit)
        {
            builder.Select(hit);
            return _ => { };
        }
        isLooking = true;
        return Look(point);
    }

    Action<Vector2> Move(ObstacleData obstacle, Vector2 point)
    {
        var grabbed = obstacle.position - point;
        return to =>
        {
            if (to != point)
                builder.Set(it => it.MoveTo(grabbed + to));
        };
    }

    Action<Vector2> Turn(ObstacleData obstacle, Vector2 point)
    {
        float Angle(Vector2 at) => MathF.Atan2(at.Y - obstacle.position.Y, at.X - obstacle.position.X) * 180 / MathF.PI;
        var (rotation, from) = (obstacle.rotation, Angle(point));
        return to =>
        {
            if (to != point)
                builder.Set(it => it.rotation = ObstacleData.Folded(rotation + Angle(to) - from));
        };
    }

    /// <summary>The point that was grabbed stays under the pointer.</summary>
    Action<Vector2> Look(Vector2 point) => to => LookAt(Scene.Camera.At.Y + point.Y - to.Y);

    /// <summary>The player wants to see what is there, whatever runs elsewhere.</summary>
    public void GoTo(float height)
    {
        lookedAt = null;
        LookAt(height);
    }

    /// <summary>Never higher than the track begins, unless the view still stands there. Without buttons above it, the gate belongs to it.</summary>
    void LookAt(float height) =>
        Scene.Camera.Put(new(0, Math.Clamp(height, Lowest, Math.Max(Desk.IsBeside ? AtGate : 0, Scene.Camera.At.Y))));

    bool IsSeen(Placed obstacle) => Math.Abs(obstacle.Data.position.Y - Scene.Camera.At.Y) < Scene.Camera.Reach + obstacle.Ring;

    void BeginOrEndTrial()
    {
        wasTrying = builder.IsTrying;
        if (wasTrying)
            (lookedAt, chosen) = (Scene.Camera.At.Y, builder.Selected);
        // What was added meanwhile stays in view.
        else if (lookedAt is { } height && builder.Selected == chosen)
            LookAt(height);
    }

    /// <summary>Keeps the first marble in view until all are through, or the player looks elsewhere.</summary>
    void Follow()
    {
        if (lookedAt is not null && trial.IsRunning && !builder.IsAsking)
            LookAt((float)(Scene.Camera.At.Y + (trial.Front + 0.4f * Scene.Camera.Reach - Scene.Camera.At.Y) * Math.Min(1, Clock.RealDelta * 5)));
    }
}
