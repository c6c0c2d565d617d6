using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>What lies over a race.</summary>
public enum View
{
    Race,
    Pause,

    /// <summary>Nothing but the track, for the moment in which a race has ended.</summary>
    Finish,

    /// <summary>Standings, or the choice of a marble.</summary>
    Info,
    End,
}

/// <summary>The buttons that every race and match has, and the double tap that frees marbles which are stuck.</summary>
public sealed class RaceControls(Contest contest) : Component
{
    const float DoubleTap = 0.2f;
    const float Push = 10;

    double tapped = double.NegativeInfinity;

    /// <summary>The one layer that is seen.</summary>
    public View View { get; private set; }

    /// <summary>1, or 2 for double speed. A pause doesn't change it.</summary>
    public int Speed { get; private set; } = 1;

    /// <summary>Where others race on only the player closes the pause, and then sees what has come meanwhile: whoever wants to leave would otherwise be too slow.</summary>
    bool StaysPaused => View == View.Pause && contest.NoPause is not null;

    /// <summary>A race begins, at normal speed.</summary>
    public void Begin()
    {
        Speed = 1;
        if (StaysPaused)
            (Clock.Scale, Paused) = (Speed, View.Race);
        else
            GoOn();
    }

    /// <summary>Time stands still while the player looks at something else.</summary>
    public void Stop(View view)
    {
        Clock.Scale = 0;
        if (StaysPaused)
            Paused = view;
        else
            View = view;
    }

    public void GoOn()
    {
        Clock.Scale = Speed;
        View = View.Race;
    }

    /// <summary>What a pause covers: the race, or the choice before the next one. Nothing else can be paused.</summary>
    public View Paused { get; private set; }

    public void PauseClick()
    {
        if (View is not (View.Race or View.Info))
            return;
        Paused = View;
        if (contest.NoPause is null)
            Stop(View.Pause);
        else
            View = View.Pause;
    }

    public void ResumeClick()
    {
        if (View != View.Pause)
            return;
        View = Paused;
        if (Paused == View.Race)
            GoOn();
    }

    public void SpeedClick()
    {
        if (View != View.Race)
            return;
        Speed = 3 - Speed;
        Clock.Scale = Speed;
    }

    public void MenuClick() => contest.LeaveClick();

    public override void LateFrame()
    {
        if (!Pointer.IsUp || Pointer.IsOnControl || Pointer.HasSwept || Clock.Scale == 0 || !contest.CanFree)
            return;
        // The hand is no faster at double speed.
        if (Clock.RealNow - tapped > DoubleTap)
        {
            tapped = Clock.RealNow;
            return;
        }
        tapped = double.NegativeInfinity;
        Stucked();
    }

    /// <summary>Throws every marble up, each to a side of its own.</summary>
    void Stucked()
    {
        foreach (var marble in Scene.Tagged("Marble"))
            marble.Body?.Push(new Vector2(Chance.Int(-1, 2), 1) * Push);
    }
}
