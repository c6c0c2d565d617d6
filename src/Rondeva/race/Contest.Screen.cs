using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>What the screen over a contest asks it: what there is to show, and which buttons do something.</summary>
public abstract partial class Contest
{
    /// <summary>Nothing is left for the player to steer now, so the view may be moved.</summary>
    public virtual bool OnlyWatches => IsWatched;

    /// <summary>No marble gets any further.</summary>
    public virtual bool IsStuck => false;

    /// <summary>Marbles may be shaken.</summary>
    public virtual bool CanFree => OnlyWatches || IsStuck;

    /// <summary>What is only watched may run at double speed, and chance may end it.</summary>
    public virtual bool CanHurry => false;

    /// <summary>Why a pause doesn't stop the time. None where it does.</summary>
    public virtual string? NoPause => null;

    /// <summary>Is told while everybody waits for the start.</summary>
    public virtual string Announcement => "";

    /// <summary>Stands in the corner while the game runs.</summary>
    public virtual string Quota => "";

    /// <summary>Before the quota: a flag where it counts finishers, a cup where it counts points.</summary>
    public virtual string QuotaIcon => "icon_flag";

    /// <summary>Places that are left, once only the last ones are and the player is still after one.</summary>
    public virtual int? LastPlaces => null;

    /// <summary>Moves the view, where it doesn't show everything at once.</summary>
    public virtual Component? Cameraman() => null;

    /// <summary>Chance ends the race.</summary>
    public virtual void RandomClick() { }

    public virtual void LeaveClick() => Scenes.LoadFirst();

    /// <summary>Sends the marbles back to where they started. A pause stays one.</summary>
    public virtual void RestartClick() { }

    /// <summary>The player is out, and stays to see who wins.</summary>
    public virtual void ContinueWatchingClick() => GiveUp();
}
