using System.Diagnostics;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Race;

namespace Rondeva.TrackLab;

/// <summary>Plays whole games on the pitches, and tells how lively they were.</summary>
static class Pitches
{
    const float Patience = 900;

    /// <summary>Neighbouring seeds give nearly the same first numbers, and one side would seem to be favoured.</summary>
    public static void Scatter(int seed)
    {
        var mixed = (ulong)seed * 0x9E3779B97F4A7C15;
        mixed = (mixed ^ mixed >> 30) * 0xBF58476D1CE4E5B9;
        Chance.Seed((int)(mixed >> 33));
    }

    static Racer[] Field(int team, int marbles) =>
        [.. Enumerable.Range(1, marbles).Select(i => new Racer((team - 1) * 11 + i, Looks.Plain, Looks.NoEyes, Colour.White, team))];

    public static void Football(int marbles, int runs, int seed, bool nudges)
    {
        var (left, right, won, lost, seconds, longest, longestExtra, frames) = (0, 0, 0, 0, 0f, 0f, 0f, 0);
        var (slow, rests, longestRest) = (0, 0, 0f);
        var watch = Stopwatch.StartNew();
        for (var run = 0; run < runs; run++)
        {
            Scatter(seed + run);
            var setup = new Setup(Mode.Football) { Field = [.. Field(1, marbles), .. Field(2, marbles)], Marbles = marbles, Rule = 6, IsHome = true, IsWatched = !nudges, Theme = Theme.Of(1) };
            var match = Open<FootballMatch>(scene => FootballCommand.Build(scene, setup));
            var still = new Dictionary<int, float>();
            var (time, extra) = (0f, 0f);
            for (; time < Patience && match.Controls.View == View.Race; time += Clock.StepLength, frames++)
            {
                Game.Frame(Clock.StepLength);
                PlayOn(match);
                extra += match.IsExtraTime ? Clock.StepLength : 0;
                var ball = Scenes.Find("Ball")!;
                if (nudges)
                    Nudge(match, ball);
                slow += ball.Body!.Velocity.Length() < 3 ? 1 : 0;
                foreach (var runner in match.Runners)
                {
                    var stands = runner.Node.Body!.Velocity.Length() < 0.1f && !runner.Node.Name.StartsWith("Keeper");
                    var rest = still[runner.Number] = stands ? still.GetValueOrDefault(runner.Number) + Clock.StepLength : 0;
                    rests += Math.Abs(rest - 10) < Clock.StepLength / 2 ? 1 : 0;
                    longestRest = Math.Max(longestRest, rest);
                }
            }
            var (own, other) = (match.GoalsOf(match.Home), match.GoalsOf(match.Away));
            (left, right, seconds) = (left + other, right + own, seconds + time);
            (won, lost) = (won + (own > other ? 1 : 0), lost + (own < other ? 1 : 0));
            (longest, longestExtra) = (Math.Max(longest, time), Math.Max(longestExtra, extra));
        }
        Console.WriteLine($"football {marbles,2} a side, {runs} matches{(nudges ? ", nudging" : "")}: " +
            $"{(left + right) * 60 / seconds:0.0} goals a minute, {left} left and {right} right, won {won} lost {lost}; " +
            $"longest {longest:0} s, extra time {longestExtra:0} s; ball slow {100f * slow / frames:0}%; " +
            $"{rests * 60 / seconds:0.00} rests over 10 s a minute, longest {longestRest:0} s; {watch.Elapsed.TotalMilliseconds / frames:0.00} ms a step");
    }

    public static void Beat(int marbles, int runs, int seed, bool nudges, bool isClassic)
    {
        var (goals, own, seconds, longest, longestRest, frames, none) = (0, 0, 0f, 0f, 0f, 0, 0);
        var watch = Stopwatch.StartNew();
        for (var run = 0; run < runs; run++)
        {
            Scatter(seed + run);
            var setup = new Setup(Mode.Beat) { Field = Field(1, marbles), Marbles = marbles, Rule = 6, IsWatched = !nudges, Theme = Theme.Of(1) };
            var arena = isClassic ? BeatArena.Classic : BeatArena.Standard;
            var beat = Open<BeatCommand>(scene => BeatScene.Build(scene, new BeatCommand(setup, arena), arena));
            var still = new Dictionary<int, float>();
            var time = 0f;
            for (; time < Patience && beat.Controls.View == View.Race; time += Clock.StepLength, frames++)
            {
                Game.Frame(Clock.StepLength);
                PlayOn(beat);
                if (nudges)
                    Nudge(beat, new(8.1f, 0.5f));
                foreach (var runner in beat.Runners)
                {
                    var stands = runner.Node.Body!.Velocity.Length() < 0.05f && beat.Time > 0;
                    longestRest = Math.Max(longestRest, still[runner.Number] = stands ? still.GetValueOrDefault(runner.Number) + Clock.StepLength : 0);
                }
            }
            (goals, own, seconds, longest) = (goals + beat.Goals.Values.Sum(), own + beat.Goals[1], seconds + time, Math.Max(longest, time));
            none += beat.Goals.Values.Count(count => count == 0);
        }
        Console.WriteLine($"beat with {marbles}, {runs} games{(nudges ? ", nudging" : "")}: {goals * 60 / seconds:0.0} goals a minute, " +
            $"the first marble {(float)own / runs:0.0} a game, each other {(float)(goals - own) / runs / (marbles - 1):0.0}; " +
            $"longest {longest:0} s; longest rest {longestRest:0} s; {100f * none / runs / marbles:0}% without a goal; {watch.Elapsed.TotalMilliseconds / frames:0.00} ms a step");
    }

    /// <summary>Whole cups, with the buttons that a player would press.</summary>
    public static void Cups(int marbles, int runs, int seed)
    {
        var (won, matches, longest) = (0, 0, 0f);
        for (var run = 0; run < runs; run++)
        {
            Scatter(seed + run);
            var cup = Open<WorldCupCommand>(scene => WorldCupScene.Build(scene, new(Mode.WorldCup)
            {
                Marbles = marbles, Rule = 6, Nation = run % Nations.All.Length, HasHalves = run % 2 == 0, Theme = Theme.Of(1),
            }));
            for (var time = 0f; !cup.Cup.IsOver; time += Clock.StepLength)
            {
                Game.Frame(Clock.StepLength);
                Nudge(cup, Scenes.Find("Ball")!);
                if (cup.Controls.View != View.End || cup.Cup.IsOver)
                    continue;
                longest = Math.Max(longest, time);
                time = 0;
                ((Button)Scenes.Find("NextStageButton")!).Press();
            }
            (won, matches) = (won + (cup.Cup.HasWon ? 1 : 0), matches + cup.Cup.Match - 1);
        }
        Console.WriteLine($"{runs} cups with {marbles} a side: {matches} matches, {won} cups won, longest match {longest:0} s");
    }

    /// <summary>After a draw somebody has to ask for more.</summary>
    static void PlayOn(Contest game)
    {
        if (game.Controls.View == View.End && Scenes.Find("NextStageButton") is Button more)
            more.Press();
    }

    static T Open<T>(Action<Scene> build) where T : Contest
    {
        Scenes.Register("Pitch", build);
        Scenes.Load("Pitch");
        Game.Frame(Clock.StepLength);
        return Scenes.Current.Find<T>()!;
    }

    static (string Swipe, Vector2 Way)[] Swipes(float steep) =>
    [
        ("Right", new(1, 0)), ("Left", new(-1, 0)), ("Up", new(0, 1)), ("Down", new(0, -1)),
        .. from across in new[] { 1, -1 } from up in new[] { 1, -1 } select ((up > 0 ? "Up" : "Down") + (across > 0 ? "Right" : "Left"), Vector2.Normalize(new(across, steep * up))),
    ];

    /// <summary>Aims at where the ball will be.</summary>
    static void Nudge(FootballMatch match, Node ball)
    {
        const float speed = 8;
        if (match.Steered is { } steered)
            Nudge(match, ball.At + (ball.Body!.Velocity - steered.Node.Body!.Velocity) * (Vector2.Distance(ball.At, steered.Node.At) / speed));
    }

    /// <summary>A simple player: whenever there is mana, and a swipe leads towards the goal and forward.</summary>
    static void Nudge(Contest contest, Vector2 goal)
    {
        if (contest.Steered is not { } steered || steered.manaAmount < MoveOnSwipe.manaMax)
            return;
        var way = goal - steered.Node.At;
        var isFootball = contest is FootballMatch;
        var forward = isFootball && contest.Runner(1)!.Node.At.X > 0 ? -1 : 1;
        var (swipe, along) = Swipes(isFootball ? 1 : 2).MaxBy(one => Vector2.Dot(one.Way, way));
        if (way.Length() < (isFootball ? 4 : 3) && way.X * forward > 0 && Vector2.Dot(along, way) > (isFootball ? 0.92f : 0.97f) * way.Length())
            steered.Swiped(swipe);
    }
}
