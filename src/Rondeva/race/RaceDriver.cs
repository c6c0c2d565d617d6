using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>
/// Runs the races of a mode: sets them up, watches the finish, and lets chance finish them. A mode says who starts,
/// how many must finish, and what comes after a race.
/// </summary>
public abstract class RaceDriver : TrackRace
{
    const float EmeraldStep = 0.0125f;

    readonly List<MarbleScript> marbles = [];
    Starter? gate;
    int currentLevel;
    bool hasEnded;
    double seenUntil;

    protected abstract Mode Mode { get; }

    protected RaceControls Controls => field ??= Scene.Find<RaceControls>()!;

    /// <summary>Number of the marble that the player steers.</summary>
    protected virtual int Own => 1;

    /// <summary>The marbles of this race, by their numbers.</summary>
    protected IReadOnlyList<MarbleScript> Marbles => marbles;

    /// <summary>Height of the marble that is the furthest down and still races.</summary>
    public float Front
    {
        get
        {
            var front = 0f;
            foreach (var marble in marbles)
                if (!finished[marble.Number])
                    front = Math.Min(front, marble.Node.At.Y);
            return front;
        }
    }

    /// <summary>How many are through, and how many will be when the race ends.</summary>
    public virtual string Quota => $"{finishedmarbles} / {maximum}";

    protected override bool HasCheckpoints => Mode.Checkpoint == 1;

    protected MarbleScript? Marble(int number) => marbles.Find(marble => marble.Number == number);

    /// <summary>Emeralds for a win: a step for every threshold that the settings reach.</summary>
    protected static void Promise(int setting, params ReadOnlySpan<int> thresholds)
    {
        foreach (var threshold in thresholds)
            if (setting >= threshold)
                emeraldReward += EmeraldStep;
    }

    public override void Started()
    {
        MainMenu.spectator = Mode.Spectator == 1;
        Scene.Find<RewardCommand>()?.LoadAd();
    }

    /// <summary>Puts on a marble what only this mode shows.</summary>
    protected virtual void Dress(Node marble, Slot slot) { }

    protected virtual StartPlaces Places() => StartPlaces.InGate();

    /// <summary>Whether a marble of the race before starts again.</summary>
    protected virtual bool GoesOn(MarbleScript marble) => finished[marble.Number];

    /// <summary>What comes after a race. Time stands still by then.</summary>
    protected abstract void EndRace();

    /// <summary>The first race, with these marbles.</summary>
    protected void StartRace(IEnumerable<Slot> field)
    {
        currentLevel = 1;
        SetUp([.. field]);
    }

    /// <summary>The next race, on the next level, with the marbles that go on.</summary>
    protected void StartNewRace()
    {
        currentLevel++;
        if (currentLevel > Mode.Playlist!.Amount)
            currentLevel = Mode.Loop == 1 ? 1 : Mode.Playlist.Amount;
        SetUp([.. marbles.Where(GoesOn).Select(marble => Mode.LineUp![marble.Number])]);
    }

    void SetUp(Slot[] field)
    {
        Controls.Begin();
        Scene.Find<CameraCommand>()!.Begin();

        Level.Load(Mode.Playlist!, currentLevel);
        if (gate.Exists())
            gate.Die();
        gate = Starter.Place();
        foreach (var marble in marbles)
            marble.Node.Remove();
        marbles.Clear();
        // Those whom chance has put through may still be rising from where they were.
        foreach (var arrival in Scene.FindAll<Arrival>())
            arrival.Node.Remove();
        var places = Places();
        foreach (var slot in field)
        {
            var marble = Race.Marbles.New(slot, !MainMenu.spectator && slot.Flat == Own);
            marble.At = places.Take();
            Dress(marble, slot);
            Scene.World.Children.Add(marble);
            marbles.Add(marble.Get<MarbleScript>()!);
        }
        ForgetFinishers();
        hasEnded = false;
        // What the race before has left is cleared away now, not in the middle of this one.
        GC.Collect();
    }

    public override void Step()
    {
        if (!hasEnded && marbles.Count > 0 && finishedmarbles >= maximum)
            Stop(Arrival.Length);
    }

    void Stop(float seen)
    {
        hasEnded = true;
        seenUntil = Clock.RealNow + seen;
        Controls.Stop(View.Finish);
    }

    /// <summary>After a race everything stands still until the last one through has been seen.</summary>
    public override void Frame()
    {
        if (Controls.View != View.Finish || Clock.RealNow < seenUntil)
            return;
        Controls.Stop(View.End);
        EndRace();
    }

    public virtual void NextStageClick() => StartNewRace();

    /// <summary>The player is out, and stays to see who wins.</summary>
    public virtual void ContinueWatchingClick()
    {
        MainMenu.spectator = true;
        finished[Own] = false;
        NextStageClick();
    }

    /// <summary>To the standings or the roster, and from there back to the end panel.</summary>
    public void InfoClick() => Controls.Stop(View.Info);

    public void BackClick() => Controls.Stop(View.End);

    /// <summary>Chance decides who of the marbles still racing gets through.</summary>
    public void RandomClick()
    {
        if (hasEnded)
            return;
        Log.Write($"requiredNumber: {maximum - finishedmarbles}");
        var racing = marbles.Where(marble => !finished[marble.Number]).ToList();
        Chance.Shuffle(racing);
        foreach (var marble in racing.Take(maximum - finishedmarbles))
            Finish(marble);
        if (gate.Exists())
            gate.Die();
        // Nobody has come through the line, so there is nothing to see there.
        Stop(0);
    }

    /// <summary>Sends the marbles still racing back to the start, and the view with them. A pause stays one.</summary>
    public void RestartClick()
    {
        var places = Places();
        foreach (var marble in marbles)
            if (!finished[marble.Number])
                marble.Node.At = places.Take();
        Scene.Find<CameraCommand>()!.Begin();
    }

    /// <summary>Shows the end of a race or of the game, and pays for a win.</summary>
    protected void Show(Ending ending)
    {
        if (ending.Reward > 0)
            MainMenu.gemsCount += ending.Reward;
        Scene.Find<EndPanel>()!.Show(ending);
    }
}
