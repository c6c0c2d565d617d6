using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>A race down a track: who has finished it, and where a lost marble comes back.</summary>
public class TrackRace(Setup setup) : Contest(setup)
{
    /// <summary>The track of this race, which may not have been laid yet.</summary>
    public Level Level { get; protected set; } = new(default, default);

    protected virtual Venue Venue => Setup.IsClassic ? Venue.Classic : Venue.Stacked;

    /// <summary>So many finishers end the race. More can get through in the same step.</summary>
    public int Wanted { get; protected set; } = 1;

    /// <summary>How many have come through.</summary>
    public int Through { get; private set; }

    /// <summary>The gate has opened.</summary>
    public bool IsOpen { get; private set; }

    /// <summary>The first one through.</summary>
    public MarbleScript? Winner { get; private set; }

    /// <summary>Laid so far. Friends who race online have laid as many.</summary>
    int races;

    /// <summary>As which one the player's marble has come through, 0 before.</summary>
    public int OwnPlace { get; protected set; }

    /// <summary>Height of the marble that is the furthest down and still races.</summary>
    public float Front
    {
        get
        {
            var front = 0f;
            foreach (var runner in Runners)
                if (runner.Place == 0)
                    front = Math.Min(front, runner.Node.At.Y);
            return front;
        }
    }

    public override bool OnlyWatches => IsWatched || OwnPlace > 0;

    /// <summary>Puts a level into the scene, counted from 0.</summary>
    public void Lay(int level) => Lay(Setup.Levels[level]);

    protected void Lay(IEnumerable<int> tracks, Random? luck = null)
    {
        var theme = Setup.Theme.At(races++);
        (Scene.Camera.Background, Scene.Camera.Ground) = (theme.Ground, TrackColours.Lit(tracks.FirstOrDefault(), theme));
        Level = Level.Load(Venue, tracks, theme, luck);
        IsOpen = false;
    }

    public override void GateOpened() => IsOpen = true;

    public override Component Cameraman() => new CameraCommand(this, Venue.Headroom);

    protected void ForgetFinishers() => (Through, Winner, OwnPlace) = (0, null, 0);

    public override void Touched(MarbleScript marble, Node other)
    {
        if (other.Tag == "Killer")
        {
            Burst.At(marble.Node.At, Look.Danger);
            Lost(marble);
        }
        else if (other.Tag == "Finish")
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
        if (marble.Place > 0)
            marble.Node.At = Level.Pen;
        else
            marble.Return(Setup.HasCheckpoints ? marble.lastCheckpointPosition.Y : Venue.Top);
    }

    public void Finish(MarbleScript marble)
    {
        var at = marble.Node.At;
        marble.Node.At = Level.Pen;
        if (marble.Place > 0)
            return;
        marble.Place = ++Through;
        Winner ??= marble;
        Burst.At(at, marble.Racer.Trail);
        var isOwn = IsOwn(marble.Racer);
        if (isOwn)
        {
            OwnPlace = Through;
            Burst.At(at, Look.Gold, 0.5f, 4);
            Spray.At(at, marble.Racer.Trail, 1.8f);
        }
        // A whole field would hide the line behind its faces.
        if (isOwn || Through == 1 || Through == Wanted)
            new Arrival(marble, isOwn: isOwn) { Layer = 21 }.Show(at);
        Finished(marble);
    }

    /// <summary>Called once for every finisher.</summary>
    protected virtual void Finished(MarbleScript marble) { }
}
