using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;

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

/// <summary>The buttons that every race has, and the double tap that frees marbles which are stuck.</summary>
public sealed class RaceControls : Component
{
    const float DoubleTap = 0.2f;
    const float Push = 10;

    double tapped = double.NegativeInfinity;

    /// <summary>The one layer that is seen.</summary>
    public View View { get; set; }

    /// <summary>1, or 2 for double speed. A pause doesn't change it.</summary>
    public int Speed { get; private set; } = 1;

    /// <summary>Nothing is left for the player to steer, so the race may be hurried and the view moved.</summary>
    public static bool OnlyWatches => MainMenu.spectator || MoveOnSwipe.hasPlayerFinished;

    /// <summary>A race begins, at normal speed.</summary>
    public void Begin()
    {
        Speed = 1;
        ResumeClick();
    }

    /// <summary>Time stands still while the player looks at something else.</summary>
    public void Stop(View view)
    {
        Clock.Scale = 0;
        View = view;
    }

    /// <summary>Does nothing to a race that has ended in this very frame, while its buttons are still seen.</summary>
    public void PauseClick()
    {
        if (View == View.Race)
            Stop(View.Pause);
    }

    public void ResumeClick()
    {
        Clock.Scale = Speed;
        View = View.Race;
    }

    public void SpeedClick()
    {
        if (View != View.Race)
            return;
        Speed = 3 - Speed;
        Clock.Scale = Speed;
    }

    public void MenuClick() => Scenes.LoadFirst();

    public override void LateFrame()
    {
        if (!Pointer.IsUp || Pointer.IsOnControl || Pointer.HasSwept || Clock.Scale == 0 || !OnlyWatches)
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
