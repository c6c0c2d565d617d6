using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>Goes down the track with the player's marble. Once that is through, or in a race that is only watched, the player drags the view.</summary>
public sealed class CameraCommand : Component
{
    /// <summary>Units in a step, when the marble has come back far away.</summary>
    const float Fastest = 2;

    float? grabbed;
    bool wasMoved;

    static float Within(float height) => Math.Min(0, Math.Max(height, TrackRace.finishCamera.Y));

    /// <summary>A new race begins at the top.</summary>
    public void Begin()
    {
        wasMoved = false;
        ((Camera)Node).Put(default);
    }

    public override void Step()
    {
        if (!RaceControls.OnlyWatches)
        {
            // Soft while the marble bounces, and faster the further it gets away, so that even a boosted one stays in sight.
            if (MoveOnSwipe.Marble is { } marble)
                Glide(marble.At.Y, 0.2f, 0.1f);
        }
        else if (!wasMoved && grabbed is null && Contest.Current is RaceDriver race)
        {
            // Until someone takes the view, it goes down with the first marble and waits for the others at the finish.
            Glide(Math.Min(Node.At.Y, race.Front), 0.08f, 0);
        }
    }

    void Glide(float height, float haste, float more)
    {
        var way = Within(height) - Node.At.Y;
        haste += more * Math.Min(3, Math.Abs(way));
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
        // A tap only frees stuck marbles.
        wasMoved |= Pointer.HasSwept;
        ((Camera)Node).Put(new(0, Within(Node.At.Y + grabbed.Value - Pointer.InWorld.Y)));
    }
}
