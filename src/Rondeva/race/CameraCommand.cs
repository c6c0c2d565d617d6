using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Goes down the track with the player's marble. Once that is through, or in a race that is only watched, the player drags the view.</summary>
public sealed class CameraCommand : Component
{
    /// <summary>Units in a step, when the marble has come back far away.</summary>
    const float Fastest = 2;

    float? grabbed;

    static Vector2 Within(float height) => new(0, Math.Min(0, Math.Max(height, TrackRace.finishCamera.Y)));

    public override void Step()
    {
        if (RaceControls.OnlyWatches || MoveOnSwipe.Marble is not { } marble)
            return;
        // Soft while the marble bounces, and faster the further it gets away, so that even a boosted one stays in sight.
        var way = Within(marble.At.Y).Y - Node.At.Y;
        var haste = 0.2f + 0.1f * Math.Min(3, Math.Abs(way));
        Node.At = new(0, Node.At.Y + Math.Clamp(way * haste, -Fastest, Fastest));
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
