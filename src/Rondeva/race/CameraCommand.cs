using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Goes down the track with the player's marble. Once that is through, or in a race that is only watched, the player drags the view.</summary>
/// <param name="headroom">So much higher than elsewhere it begins.</param>
public sealed class CameraCommand(TrackRace race, float headroom) : Component
{
    /// <summary>Units in a step, when the marble has come back far away.</summary>
    const float Fastest = 2;

    /// <summary>So far below the middle of the view the first marble rolls, as a part of what is seen below it.</summary>
    const float Ahead = 0.68f;

    /// <summary>So much of what a near view doesn't show it leaves out above the player's marble, to see almost as much as ever of what comes.</summary>
    const float Below = 0.9f;

    /// <summary>From so near the view lets itself be taken along by the race again.</summary>
    const float Near = 0.7f;

    /// <summary>Seconds of real time after the player's own finish, in which a last nudge isn't taken for a drag.</summary>
    const double Late = 1;

    float? grabbed;
    bool wasMoved;
    double freeFrom;

    /// <summary>So far above the middle of the view the player's marble rolls.</summary>
    float? lead;

    /// <summary>So far down the view has gone along. It doesn't go back up when the first marble is through.</summary>
    float followed;

    Camera View => (Camera)Node;

    /// <summary>What a near view doesn't show above and below.</summary>
    float Hidden => Camera.HalfHeight - View.Reach;

    float Highest => Hidden + headroom;

    float Within(float height) => Math.Min(Highest, Math.Max(height, race.Level.LowestView.Y - Hidden));

    /// <summary>A new race begins at the top.</summary>
    public void Begin()
    {
        (wasMoved, followed, lead) = (false, 0, null);
        View.Put(new(0, Highest));
    }

    public override void Step()
    {
        if (!race.OnlyWatches)
        {
            freeFrom = Clock.RealNow + Late;
            if (race.Steered?.Node.At.Y is { } height)
            {
                // Until the gate opens, all of it is seen. From there the view goes down at once.
                var most = Below * Hidden;
                lead = race.IsOpen && lead is { } now ? now + (most - now) * 0.06f : Math.Min(most, height - Highest);
                // Soft while the marble bounces, and faster the further it gets away, so that even a boosted one stays in sight.
                Glide(height - lead.Value, 0.2f, 0.1f);
            }
            followed = Node.At.Y - Ahead * View.Reach;
        }
        else if (grabbed is null)
        {
            // Until someone takes the view, it goes down with the first marble, keeps it low to show as many as it can
            // behind it, and waits for the others at the finish.
            var front = race.Front;
            wasMoved &= Math.Abs(Within(front + Ahead * View.Reach) - Node.At.Y) > Near;
            // Back up only to those that are stuck.
            followed = wasMoved || race.IsStuck ? front : Math.Min(followed, front);
            if (!wasMoved)
                Glide(followed + Ahead * View.Reach, 0.08f, 0.12f);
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
        var isFree = race.OnlyWatches && Clock.RealNow >= freeFrom;
        if (isFree && Pointer.Lift != 0)
        {
            wasMoved = true;
            View.Put(new(0, Within(Node.At.Y + Pointer.Lift)));
        }
        if (!isFree || !Pointer.IsHeld || Pointer.IsOnControl)
        {
            grabbed = null;
            return;
        }
        // The point of the track that was grabbed stays under the pointer.
        grabbed ??= Pointer.InWorld.Y;
        // A tap only frees stuck marbles.
        wasMoved |= Pointer.HasSwept;
        View.Put(new(0, Within(Node.At.Y + grabbed.Value - Pointer.InWorld.Y)));
    }
}
