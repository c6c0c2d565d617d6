using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Modes;

/// <summary>One of the two teams of a match. Its first marble keeps the goal.</summary>
public sealed record Side(string Name, string Short, Racer[] Team);

public enum Period
{
    Whole,
    First,
    Second,
}

/// <summary>
/// Two teams, a ball and a clock. The player's team is the first of the two. A mode says who plays, and what comes after
/// a match.
/// </summary>
public abstract class FootballMatch(Setup setup) : Contest(setup)
{
    /// <summary>From the middle of the pitch. Beyond it the ball is pushed on into the net.</summary>
    public const float GoalLine = 8.1f;

    /// <summary>Its number among the hues of the tracks.</summary>
    const int Hue = 1;

    /// <summary>At the kick-off, for the team on the left. Half a turn around the centre spot makes them the other team's.</summary>
    static readonly Vector2[] starts =
    [
        new(-7.65f, 1.25f), new(-1.5f, 0), new(-2.25f, -1.5f), new(-2.25f, 1.5f), new(-3.75f, -2.25f), new(-3.75f, 2.25f),
        new(-4.5f, -0.75f), new(-4.5f, 0.75f), new(-6.25f, 0), new(-6.25f, -1.5f), new(-6.25f, 1.5f),
    ];

    readonly int[] goals = new int[2];
    readonly double[] scored = [double.NegativeInfinity, double.NegativeInfinity];
    Side[] sides = [];
    Node? ball;
    float delay;
    bool isRunning;

    public Banner Banner { get; } = new();

    /// <summary>The player's team plays at home.</summary>
    public bool IsHome { get; private set; }

    public Period Period { get; private set; }

    /// <summary>The next goal decides, however long it takes.</summary>
    public bool IsExtraTime { get; private set; }

    /// <summary>Seconds on the match clock.</summary>
    public float Time { get; private set; }

    public int Length => Setup.Rule * 15;

    public override float SpeedCap => 70;

    /// <summary>Before the kick-off everybody stands where they should.</summary>
    public override bool CanFree => base.CanFree && delay < 0;

    protected override Physique Physique { get; } = new(Width: 0.625f, Mass: 0.05f, Bounce: 0.9f, Drag: 0.2f);

    /// <summary>The player's team stands on the left.</summary>
    bool IsLeft => IsHome == (Period != Period.Second);

    protected int Ahead => goals[0] - goals[1];

    protected override string Result => $"{Home.Short} {GoalsOf(Home)} - {GoalsOf(Away)} {Away.Short}";

    public Side Home => sides[IsHome ? 0 : 1];

    public Side Away => sides[IsHome ? 1 : 0];

    public int GoalsOf(Side side) => goals[Array.IndexOf(sides, side)];

    public static Colour ColourOf(int team) => team == 1 ? Look.Emerald : Look.Danger;

    public static Colour ColourOf(Side side) => ColourOf(side.Team[0].Team);

    public static bool Contains(Vector2 at) => Math.Abs(at.X) < 9.2f && Math.Abs(at.Y) < 4.3f;

    public override void Started()
    {
        base.Started();
        Promise(Setup.Marbles, 4, 5, 7, 9, 11);
        Promise(Setup.Rule, 1, 3, 5, 7, 8);
        Scene.Bodies.Gravity = default;
        var pitch = Scenes.Copy(TrackLibrary.Load("pitches/football.txt")!);
        Scene.Camera.Ground = Setup.Theme.Turf;
        ObstacleColors.TintAll(pitch, TrackColours.Pitch(Hue, Setup.Theme), Setup.Theme.IsPure);
        var wall = Scene.Camera.Background = TrackColours.Stands(Hue, Setup.Theme);
        Stands.Under(pitch.Find("Stands")!, wall);
        pitch.Children.Add(new Node
        {
            Parts = { new Turf(Setup.Theme, new(2 * GoalLine, 8)) { Layer = -4 },
                new Stands(Stands.Around(new(5.7f, 1.6f), 2.4f, 1.85f), wall, Supporter) { Layer = 1 } },
        });
        // They hold all marbles on the pitch, but not the ball.
        foreach (var line in Scene.FindAll("GoalLine"))
            line.Body!.IsGhost = true;
        foreach (var side in new[] { -1, 1 })
            pitch.Children.Add(new Node
            {
                At = new(side * 9.1f, 0), Parts = { new Net(new(2, 3), () => ColourOf(side < 0 == IsLeft ? 1 : 2)) { Layer = -2 } },
            });
        foreach (var wheel in Scene.FindAll<ObstacleAnimation>())
        {
            wheel.IsSweeping = false;
            // No two matches open alike, and no end gains by it.
            if (Chance.Int(0, 2) == 0)
                wheel.Sweeps = [.. wheel.Sweeps.Select(key => key with { Value = -key.Value })];
        }
    }

    /// <summary>Those of the home team sit on the left, whatever side it plays on.</summary>
    (Colour, double) Supporter(Vector2 seat)
    {
        var team = seat.X < 0 == IsHome ? 1 : 2;
        return (ColourOf(team), scored[team - 1]);
    }

    /// <summary>A match begins.</summary>
    protected void KickOff(Side own, Side other, bool isHome, string what)
    {
        Controls.Begin();
        (sides, IsHome, Time, isRunning, IsExtraTime) = ([own, other], isHome, 0, false, false);
        Array.Clear(goals);
        Period = Setup.HasHalves ? Period.First : Period.Whole;
        LineUp();
        Banner.Say($"{Home.Name} - {Away.Name}", what, Look.Gold, Home.Team[1], Away.Team[1]);
    }

    protected void OfferExtraTime(params Button[] more)
    {
        var team = sides[0].Team;
        Show(new("Draw. Go to extra time", [Onward("NextStageButton", "EXTRA TIME", "icon_timer", PlayExtraTime), .. more])
        {
            Face = team[1], WinnerName = "", Mates = [.. team.Where((_, i) => i != 1)], Note = Result,
        });
    }

    /// <summary>A draw goes on to the next goal. The teams stay on their sides.</summary>
    void PlayExtraTime()
    {
        Controls.GoOn();
        IsExtraTime = true;
        LineUp();
        Banner.Say("EXTRA TIME", "The next goal wins", Look.Gold);
    }

    void ChangeSides()
    {
        Period = Period.Second;
        LineUp();
        Banner.Say("HALF TIME", "The teams change sides", Look.Gold);
    }

    void LineUp()
    {
        delay = Chance.Float(1, 3);
        ball?.Remove();
        Scene.World.Children.Add(ball = Ball.New(this));
        RemoveRunners();
        foreach (var racer in sides.SelectMany(side => side.Team))
            Enter(racer, StartOf(racer));
    }

    Vector2 StartOf(Racer racer) => starts[Array.IndexOf(sides[racer.Team - 1].Team, racer)] * (racer.Team == 1 == IsLeft ? 1 : -1);

    bool IsKeeper(Racer racer) => sides[racer.Team - 1].Team[0] == racer;

    protected override Node Make(Racer racer, bool isOwn)
    {
        var isKeeper = IsKeeper(racer);
        var marble = MarbleScript.New(racer, isOwn, Setup.HasTrails, isKeeper ? Physique with { Bounce = 0.8f } : Physique);
        if (!isKeeper)
        {
            marble.Parts.Add(new Restless(ball!));
            if (isOwn)
                marble.Parts.Add(new Striker(ball!, new(IsLeft ? GoalLine : -GoalLine, 0)));
            return marble;
        }
        var at = StartOf(racer);
        marble.Name = at.X < 0 ? "KeeperLeft" : "KeeperRight";
        // To the other post and back.
        marble.Parts.Add(new ObstacleAnimation
        {
            Path = [new(0, at), new(1, at * new Vector2(1, -1)), new(2, at)],
        });
        return marble;
    }

    /// <summary>Marbles of a team may look as different as they like: the ring tells whose they are. The player's own is white.</summary>
    protected override void Dress(Node marble, Racer racer)
    {
        foreach (var picture in marble.Parts.OfType<Sprite>())
            picture.Size *= 0.82f;
        var ring = marble.Get<MoveOnSwipe>() is null ? ColourOf(racer.Team) : Colour.White;
        marble.Parts.Add(new Sprite { Picture = Pictures.Find("ui_circle"), Size = new(Physique.Width), Tint = ring, Layer = 9 });
        MarbleScript.AddRim(marble, ring, Physique.Width);
    }

    /// <summary>The time is up, or the goal that decides has fallen.</summary>
    protected virtual bool IsDecided => IsExtraTime ? Ahead != 0 : Time >= Length;

    public override void Step()
    {
        if (IsDecided)
        {
            EndMatch();
            return;
        }
        // At a whole second.
        if (Period == Period.First && Time >= Length / 2)
            ChangeSides();
        if (isRunning && !IsExtraTime)
            Time += Clock.StepLength;
        delay -= Clock.StepLength;
        if (delay < 0 && !isRunning)
            Begin();
        foreach (var runner in Runners)
            if (!Contains(runner.Node.At))
                Return(runner);
    }

    /// <summary>The wheels turn from the first kick-off on, and never rest again.</summary>
    void Begin()
    {
        isRunning = true;
        foreach (var wheel in Scene.FindAll<ObstacleAnimation>())
            wheel.IsSweeping = true;
    }

    void Return(MarbleScript runner)
    {
        runner.Node.At = StartOf(runner.Racer);
        (runner.Node.Body!.Velocity, runner.Node.Body.Spin) = (default, 0);
    }

    public void Score(bool isLeftGoal, MarbleScript? scorer, Vector2 at)
    {
        var team = isLeftGoal == IsLeft ? 2 : 1;
        goals[team - 1]++;
        scored[team - 1] = Clock.Now;
        var colour = ColourOf(team);
        Burst.At(at, colour, 1, 6);
        Burst.At(at, Colour.White, 0.5f, 3.5f);
        Spray.At(at, colour, 4);
        Banner.Say($"GOAL FOR {sides[team - 1].Short}!",
            scorer is null ? "" : scorer.Racer.Team == team ? scorer.Racer.Name : $"An own goal by {scorer.Racer.Name}", colour, scorer?.Racer);
    }

    /// <summary>What comes after a match.</summary>
    protected abstract void EndMatch();

    /// <summary>All but the keepers go back to their starts. Score and clock stay.</summary>
    public override void RestartClick()
    {
        ball!.Get<Ball>()!.Centre();
        foreach (var runner in Runners)
            if (!IsKeeper(runner.Racer))
                Return(runner);
    }
}
