using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>
/// The race or match that a scene holds. Marbles tell it what happens to them, and it decides what that means. All that
/// changes while it runs is kept here, so the next one starts clean.
/// </summary>
public abstract partial class Contest(Setup setup) : Component
{
    const float EmeraldStep = 0.0125f;

    static Contest? current;

    readonly List<MarbleScript> runners = [];

    /// <summary>None in a scene that only shows marbles.</summary>
    public static Contest? Current => current.Exists() ? current : null;

    public Setup Setup => setup;

    public Mode Mode => setup.Mode;

    /// <summary>The marbles that are in the scene now.</summary>
    public IReadOnlyList<MarbleScript> Runners => runners;

    /// <summary>What the player does to the own marble, while there is one.</summary>
    public MoveOnSwipe? Steered => Runner(Own)?.Node.Get<MoveOnSwipe>();

    /// <summary>Number of the marble that the player steers.</summary>
    protected virtual int Own => Mode.Steered;

    /// <summary>No marble is the player's: from the start, or since the player is out.</summary>
    public bool IsWatched { get; protected set; } = setup.IsWatched;

    public bool IsOwn(Racer racer) => !IsWatched && racer.Number == Own;

    /// <summary>Emeralds for a win.</summary>
    public float Reward { get; protected set; } = setup.Prize ?? 0;

    /// <summary>How fast a marble may go while no boost has lifted the limit.</summary>
    public virtual float SpeedCap => 7;

    /// <summary>While one has.</summary>
    public virtual float LiftedCap => 70;

    public RaceControls Controls => field ??= Scene.Find<RaceControls>()!;

    public override void Created() => current = this;

    public override void Started() => Scene.Find<RewardCommand>()?.LoadAd();

    public MarbleScript? Runner(int number) => runners.Find(runner => runner.Number == number);

    /// <summary>Puts a marble into the scene.</summary>
    protected MarbleScript Enter(Racer racer, Vector2 at)
    {
        var marble = Make(racer, IsOwn(racer));
        marble.At = at;
        Dress(marble, racer);
        Scene.World.Children.Add(marble);
        var runner = marble.Get<MarbleScript>()!;
        runners.Add(runner);
        return runner;
    }

    protected virtual Node Make(Racer racer, bool isOwn) => MarbleScript.New(racer, isOwn, Setup.HasTrails, Physique);

    /// <summary>On a pitch they are larger, and livelier.</summary>
    protected virtual Physique Physique { get; } = new();

    /// <summary>Puts on a marble what only this mode shows.</summary>
    protected virtual void Dress(Node marble, Racer racer) { }

    protected void RemoveRunners()
    {
        foreach (var runner in runners)
            runner.Node.Remove();
        runners.Clear();
    }

    /// <summary>The marble has begun to touch something.</summary>
    public virtual void Touched(MarbleScript marble, Node other) { }

    /// <summary>Asked in every frame, for every marble.</summary>
    public virtual void Watch(MarbleScript marble) { }

    /// <summary>The start gate has let the marbles go.</summary>
    public virtual void GateOpened() { }

    /// <summary>A win brings a step more for every threshold that the settings reach.</summary>
    protected void Promise(int setting, params ReadOnlySpan<int> thresholds)
    {
        if (Setup.Prize is not null)
            return;
        foreach (var threshold in thresholds)
            if (setting >= threshold)
                Reward += EmeraldStep;
    }

    /// <summary>From now on the player's marble is one like all others.</summary>
    protected void GiveUp()
    {
        if (Steered is { } steered)
        {
            steered.Enabled = false;
            steered.Node.Find("PointPlayer")?.Remove();
        }
        IsWatched = true;
    }
}
