using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Every marble shoots again and again. When the time is up the best one has won; several play on until the next goal.</summary>
public class BeatCommand(Setup setup, BeatArena arena) : Contest(setup)
{
    const float ShineTime = 1.2f;

    readonly Dictionary<int, int> goals = setup.Field.ToDictionary(racer => racer.Number, _ => 0);
    readonly Dictionary<int, double> scored = [];

    bool isRunning;
    Racer? golden;

    public Banner Banner { get; } = new();

    /// <summary>By the marble's number.</summary>
    public IReadOnlyDictionary<int, int> Goals => goals;

    /// <summary>Those who can still win.</summary>
    public IReadOnlyList<Racer> Left { get; private set; } = setup.Field;

    /// <summary>Seconds since the gate has opened.</summary>
    public float Time { get; private set; }

    public int Length => Setup.Rule * 15;

    public bool IsOvertime { get; private set; }

    public override float SpeedCap => 30;

    protected override string Result => IsWatched ? "" : $"You have {goals[Own]} {(goals[Own] == 1 ? "goal" : "goals")}.";

    public bool IsShining(int number) => Clock.Now < LastGoal(number) + ShineTime;

    double LastGoal(int number) => scored.GetValueOrDefault(number, double.NegativeInfinity);

    public override void Started()
    {
        base.Started();
        Promise(Setup.Marbles, 2, 3, 5, 7, 8);
        Promise(Setup.Rule, 1, 3, 5, 7, 8);
        Scene.Bodies.Gravity = new(0, -2.5f);
        arena.Stand(Setup.Theme, Supporter);
        Start();
    }

    /// <summary>Everybody has a block of the stands.</summary>
    (Colour, double) Supporter(float part)
    {
        var racer = Setup.Field[(int)(part * Setup.Field.Count)];
        return (racer.Trail, LastGoal(racer.Number));
    }

    protected override Physique Physique { get; } = new(Width: 0.5f, Mass: 0.05f, Bounce: 0.4f, Friction: 0.1f);

    void Start()
    {
        Controls.Begin();
        Starter.Close(arena.Gate, Setup.StartingTime, Setup.HasCountdown);
        RemoveRunners();
        var grid = arena.Grid;
        foreach (var racer in Left)
            Enter(racer, grid.Take());
    }

    public override void GateOpened() => isRunning = !IsOvertime;

    public override void Step()
    {
        foreach (var runner in Runners)
            if (!arena.Contains(runner.Node.At))
                Return(runner);
        if (golden is not null)
            Decide(IsOwn(golden), golden);
        else if (isRunning && (Time += Clock.StepLength) >= Length)
            EndTime();
    }

    public override void Touched(MarbleScript marble, Node other)
    {
        var body = marble.Node.Body!;
        if (other.Tag == "Killer")
        {
            // It happens all the time, so it is no alarm.
            Burst.At(marble.Node.At, Look.Danger.Fade(0.6f), 0.2f, 0.8f);
            Return(marble);
        }
        else if (other.Name == "Finish")
            Score(marble);
        else if (other.Name == "BeatVelocityLeft" && body.Velocity.X <= 0)
            body.Velocity -= new Vector2(5, 0);
    }

    void Return(MarbleScript marble)
    {
        marble.Node.At = arena.WayBack;
        marble.Node.Body!.Velocity = default;
    }

    void Score(MarbleScript marble)
    {
        goals[marble.Number]++;
        scored[marble.Number] = Clock.Now;
        var at = marble.Node.At;
        Burst.At(at, Look.Gold, 0.5f, 3.5f);
        if (IsOwn(marble.Racer))
            Spray.At(at, marble.Racer.Trail, 4);
        new Arrival(marble, "GOAL!", IsOwn(marble.Racer)) { Layer = 21 }.Show(at - new Vector2(0.6f, 0));
        Return(marble);
        // Of two in the same step, the player's goal counts.
        if (IsOvertime && (golden is null || IsOwn(marble.Racer)))
            golden = marble.Racer;
    }

    void EndTime()
    {
        isRunning = false;
        var best = goals.Values.Max();
        Left = [.. Left.Where(racer => goals[racer.Number] == best)];
        var own = Setup.Field.FirstOrDefault(IsOwn);
        if (Left.Count == 1)
            Decide(IsOwn(Left[0]), Left[0]);
        else if (own is not null && !Left.Contains(own))
            Lose($"{Result}\n{Left.Count} others lead with {best}.\nTheir next goal wins.");
        else if (Setup.IsClassic)
            PlayOn();
        else
        {
            var face = own ?? Left[0];
            Show(new("", Onward("NextStageButton", "EXTRA TIME", "icon_timer", PlayOn))
            {
                Face = face, WinnerName = own is null ? "" : null, Mates = [.. Left.Where(racer => racer != face)],
                Note = $"{Left.Count} marbles are level.\nThe next goal wins.",
            });
        }
    }

    public override void ContinueWatchingClick()
    {
        base.ContinueWatchingClick();
        PlayOn();
    }

    void PlayOn()
    {
        IsOvertime = true;
        Start();
        Banner.Say("EXTRA TIME", "The next goal wins", Look.Gold);
    }

    public override void RestartClick()
    {
        var grid = arena.Grid;
        foreach (var runner in Runners)
            runner.Node.At = grid.Take();
    }
}
