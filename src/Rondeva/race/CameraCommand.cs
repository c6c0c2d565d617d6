using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Goes down the track with the player's marble. Once that is through, or in a race that is only watched, the player drags the view.</summary>
public sealed class CameraCommand : Component
{
    /// <summary>Part of the way to the marble that is made in a step: fast enough to keep it in sight, soft enough for its bounces.</summary>
    const float Haste = 0.2f;

    float? grabbed;

    static Vector2 Within(float height) => new(0, Math.Min(0, Math.Max(height, TrackRace.finishCamera.Y)));

    public override void Step()
    {
        if (RaceControls.OnlyWatches || MoveOnSwipe.Marble is not { } marble)
            return;
        var goal = Within(marble.At.Y);
        Node.At = Vector2.Distance(Node.At, goal) < 0.001f ? goal : Vector2.Lerp(Node.At, goal, Haste);
    }

    public override void LateFrame()
    {
        if (!RaceControls.OnlyWatches || !Pointer.IsHeld || Pointer.IsOnControl)
        {
            grabbed = null;
            return;
        }
        // The point of the track that was grabbed stays under the pointer.
        grabbed ??= Pointer.InWorld.Y;
        ((Camera)Node).Put(Within(Node.At.Y + grabbed.Value - Pointer.InWorld.Y));
    }
}
