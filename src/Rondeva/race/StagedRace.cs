using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>
/// A game of one race or more: sets them up, watches the finish, and lets chance finish them. A mode says who starts,
/// how many must finish, and what comes after a race.
/// </summary>
public abstract class StagedRace(Setup setup) : TrackRace(setup)
{
    /// <summary>Seconds without any headway after which marbles count as stuck.</summary>
    const float Patience = 30;

    /// <summary>Seconds that they get back for a unit of headway: whoever was freed and is stuck again at once doesn't wait as long again.</summary>
    const float Earned = 6;

    Starter? gate;
    int currentLevel;
    bool hasEnded;
    double seenUntil;
    float headway, waited;

    /// <summary>Which race of the game this is, from 1.</summary>
    public int Lap { get; private set; } = 1;

    /// <summary>How many there will be, where that is known. The last one decides.</summary>
    public virtual int Laps => 1;

    /// <summary>How far the game has come, as players are told.</summary>
    public virtual string Progress => Laps > 1 ? $"{char.ToUpperInvariant(Mode.RaceWord[0])}{Mode.RaceWord[1..]} {Lap} of {Laps}" : "";

    public override string Announcement => IsOpen ? "" : Progress;

    /// <summary>How many are through, and how many will be when the race ends.</summary>
    public override string Quota => $"{Told} / {Wanted}";

    /// <summary>Two may come in within one step, but no more are told of than there are places.</summary>
    int Told => Math.Min(Through, Wanted);

    public override int? LastPlaces => !OnlyWatches && Through > 0 && Wanted < Runners.Count && Wanted - Through is > 0 and <= 10 and var left ? left : null;

    public override bool IsStuck => waited >= Patience;

    public override bool CanHurry => OnlyWatches && !Setup.IsClassic;

    /// <summary>The tracks of this race.</summary>
    public int[] Tracks => Setup.Levels[currentLevel];

    protected Button Next => Onward("NextStageButton", $"Next {Mode.RaceWord}", "icon_next", NextStageClick);

    /// <summary>From a race that the player has got through. A classic game can also be left there.</summary>
    protected Button[] WaysOn => Setup.IsClassic ? [Next, Menu(false)] : [Next];

    /// <summary>The player is through, and may go on to the next race.</summary>
    protected void Advance(string text, string note) => Show(new(text, WaysOn) { Face = Runner(Own)!.Racer, Note = note, IsGood = true });

    /// <summary>Where the marbles wait for the start.</summary>
    protected virtual IReadOnlyList<Vector2> Grid => Venue.Grid;

    /// <summary>Which start of the grid a marble keeps from race to race, where they aren't dealt.</summary>
    protected virtual int SeatOf(Racer racer) => racer.Number - 1;

    /// <summary>Whether a marble of the race before starts again.</summary>
    protected virtual bool GoesOn(MarbleScript marble) => marble.Place > 0;

    /// <summary>Whoever isn't through in time is out of the game.</summary>
    protected virtual bool SendsHome => false;

    /// <summary>Whether a marble that still rolls can get through.</summary>
    protected virtual bool MayFinish(MarbleScript marble) => true;

    /// <summary>Closes the gate in front of the next race.</summary>
    protected virtual Starter CloseGate() =>
        Venue.KeepsStarts ? Starter.CloseFairly(Venue.Gate) : Starter.Close(Venue.Gate, Setup.StartingTime, Setup.HasCountdown);

    /// <summary>What comes after a race. Time stands still by then.</summary>
    protected abstract void EndRace();

    /// <summary>The first race, with these marbles.</summary>
    protected void StartRace(IEnumerable<Racer> field)
    {
        currentLevel = LevelAfter(-1);
        SetUp([.. field]);
        TrackLibrary.Prepare(Setup.Levels.SelectMany(tracks => tracks).Distinct());
    }

    /// <summary>The next race, on the next level, with the marbles that go on.</summary>
    protected void StartNewRace() => StartNewRace(Runners.Where(GoesOn).Select(runner => runner.Racer));

    protected void StartNewRace(IEnumerable<Racer> field)
    {
        Lap++;
        currentLevel = LevelAfter(currentLevel);
        SetUp([.. field]);
    }

    /// <summary>For each classic race one is drawn anew, even if it is the same again.</summary>
    int LevelAfter(int level) =>
        Setup.IsClassic ? Chance.Int(0, Setup.Levels.Count)
        : level + 1 < Setup.Levels.Count ? level + 1
        : Setup.Loops ? 0 : level;

    void SetUp(Racer[] field)
    {
        Controls.Begin();
        Scene.Find<CameraCommand>()!.Begin();
        Lay(currentLevel);
        gate = CloseGate();
        RemoveRunners();
        // After a race that chance has ended, this may still be seen.
        foreach (var moment in Scene.FindAll<Moment>())
            moment.Node.Remove();
        var grid = new StartGrid(Grid);
        foreach (var racer in field)
            Enter(racer, Venue.KeepsStarts ? Grid[SeatOf(racer)] : grid.Take());
        ForgetFinishers();
        (hasEnded, headway, waited) = (false, 0, 0);
        // What the race before has left is cleared away beside the next frame, not in the middle of the race.
        Game.Post(() => GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false));
    }

    protected virtual bool IsDecided => Through >= Wanted;

    public override void Step()
    {
        if (!hasEnded && Runners.Count > 0 && IsDecided)
            Stop(Arrival.Length);
        // Another one through counts for more than the way of any marble.
        var reached = Through * 1000 - Front;
        waited = Math.Clamp(waited + Clock.StepLength - Earned * Math.Max(0, reached - headway), 0, Patience);
        headway = Math.Max(headway, reached);
    }

    void Stop(float seen)
    {
        hasEnded = true;
        seenUntil = Clock.RealNow + seen;
        Controls.Stop(View.Finish);
        if (SendsHome)
            foreach (var runner in Runners.Where(runner => !GoesOn(runner)))
                new Dropout { Layer = 20 }.Show(runner.Node.At);
    }

    /// <summary>After a race everything stands still until the last one through has been seen.</summary>
    public override void Frame()
    {
        if (Controls.View != View.Finish || Clock.RealNow < seenUntil)
            return;
        Controls.Stop(View.End);
        EndRace();
    }

    /// <summary>As which one the marble has come through, or how it lies in the field.</summary>
    public int PlaceOf(MarbleScript marble) =>
        marble.Place > 0 ? marble.Place : 1 + Runners.Count(runner => runner.Place > 0 || runner.Node.At.Y < marble.Node.At.Y);

    protected string HowFar(MarbleScript marble)
    {
        var place = $"Place {PlaceOf(marble)}";
        return marble.Place > 0 ? place : $"{place}. Only {Told} {(Told == 1 ? "is" : "are")} through.";
    }

    protected static string InPoints(int count) => count == 1 ? "1 point" : $"{count} points";

    public virtual void NextStageClick() => StartNewRace();

    public override void ContinueWatchingClick()
    {
        base.ContinueWatchingClick();
        Runner(Own)?.Place = 0;
        NextStageClick();
    }

    /// <summary>Chance decides who of the marbles still racing gets through.</summary>
    public override void RandomClick()
    {
        if (hasEnded)
            return;
        Log.Write($"requiredNumber: {Wanted - Through}");
        var racing = Runners.Where(runner => runner.Place == 0 && MayFinish(runner)).ToList();
        Chance.Shuffle(racing);
        foreach (var runner in racing.Take(Wanted - Through))
            Finish(runner);
        if (gate.Exists())
            gate.Die();
        // Nobody has come through the line, so there is nothing to see there.
        Stop(0);
    }

    /// <summary>Sends the marbles still racing back to the start, and the view with them. No gate is left, so their own places wouldn't be fair.</summary>
    public override void RestartClick()
    {
        var grid = new StartGrid(Grid);
        foreach (var runner in Runners)
            if (runner.Place == 0)
                runner.Node.At = grid.Take();
        (headway, waited) = (0, 0);
        Scene.Find<CameraCommand>()!.Begin();
    }
}
