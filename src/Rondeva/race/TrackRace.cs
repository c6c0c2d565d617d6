using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>A race down a track: who has finished it, and where a lost marble comes back.</summary>
public class TrackRace : Contest
{
    public const int MostMarbles = 309;

    const float Top = 0.5f;

    /// <summary>So many finishers end the race.</summary>
    public static int maximum = 1;

    public static int finishedmarbles;

    /// <summary>As which one the player's marble has come through.</summary>
    protected static int OwnPlace { get; private set; }

    /// <summary>By the marble's number, from 1.</summary>
    public static readonly bool[] finished = new bool[MostMarbles + 1];

    /// <summary>Where finishers wait for the end of the race.</summary>
    public static Vector2 finishPosition = new(0, -20);

    /// <summary>The lowest place that the camera shows.</summary>
    public static Vector2 finishCamera = new(0, -11.75f);

    public static float emeraldReward;

    /// <summary>A marble that leaves the track comes back at its last checkpoint, not at the top.</summary>
    protected virtual bool HasCheckpoints => false;

    public override void Created()
    {
        base.Created();
        maximum = 1;
        emeraldReward = 0;
        ForgetFinishers();
    }

    public static void ForgetFinishers()
    {
        finishedmarbles = 0;
        Array.Clear(finished);
    }

    public override void Touched(MarbleScript marble, Node other)
    {
        if (other.Tag == "Killer")
        {
            Burst.At(marble.Node.At, Look.Danger);
            Lost(marble);
        }
        else if (other.Name == "finish(Clone)")
            Finish(marble);
    }

    public override void Watch(MarbleScript marble)
    {
        if (Math.Abs(marble.Node.At.X) > Walls.Inner)
            Lost(marble);
    }

    void Lost(MarbleScript marble)
    {
        // Finishers lie in their pen until the race is over. One that gets out must neither race nor count again.
        if (finished[marble.Number])
            marble.Node.At = finishPosition;
        else
            marble.Return(HasCheckpoints ? marble.lastCheckpointPosition.Y : Top);
    }

    public void Finish(MarbleScript marble)
    {
        var place = marble.Node.At;
        marble.Node.At = finishPosition;
        if (finished[marble.Number])
            return;
        finished[marble.Number] = true;
        finishedmarbles++;
        Burst.At(place, marble.Trail);
        var isOwn = marble.Node.Get<MoveOnSwipe>() is not null;
        if (isOwn && finishedmarbles <= maximum)
            (MoveOnSwipe.hasPlayerFinished, OwnPlace) = (true, finishedmarbles);
        // A whole field would hide the line behind its faces.
        if (isOwn || finishedmarbles == 1 || finishedmarbles == maximum)
            Scenes.Current.World.Children.Add(new Node { At = place, Parts = { new Arrival(marble, finishedmarbles) { Layer = 21 } } });
        Finished(marble);
    }

    /// <summary>Called once for every finisher.</summary>
    protected virtual void Finished(MarbleScript marble) { }
}
