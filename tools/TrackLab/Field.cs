using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.TrackLab;

/// <summary>A race without players: the game's own track, gate and marbles, and a clock.</summary>
static class Field
{
    static Func<int, Vector2> startOf = _ => default;
    static int inGate;

    public static int Escapes;
    public static bool Checkpoints;

    /// <summary>Seconds since the gate opened.</summary>
    public static float Time { get; private set; }
    public static List<Lap> Laps { get; } = [];

    /// <summary>Where marbles lay still for long, outside any queue.</summary>
    public static List<(Vector2 At, float Seconds)> Rests { get; } = [];

    public static Venue VenueOf(int track) => TrackLibrary.IsClassic(track) ? Venue.Classic : Venue.Stacked;

    /// <param name="seats">Where the marbles start, one by one. Without them they start as such a field does in the game.</param>
    public static void Open(int[] tracks, int marbles, int seed, bool isSteered = false, IReadOnlyList<Vector2>? seats = null)
    {
        Pitches.Scatter(seed);
        Escapes = 0;
        var venue = VenueOf(tracks[0]);
        var isClassic = venue == Venue.Classic;
        Time = 0;
        Laps.Clear();
        Rests.Clear();
        Scenes.Register("Trial", scene =>
        {
            var setup = new Setup(Mode.Elimination) { Levels = [tracks], Theme = Theme.Of(1), HasCheckpoints = Checkpoints, IsClassic = isClassic };
            var race = new LabRace(setup);
            scene.World.Children.Add(new Node { Parts = { race } });
            race.Lay(0);
            if (marbles == 0)
                return;
            Time = -(isClassic ? Starter.CloseFairly(venue.Gate) : Starter.CloseExactly(venue.Gate, Chance.Float(2.5f, 3.5f))).Remaining;
            var grid = seats ?? (isClassic && marbles > 2 && marbles <= venue.SmallGrid.Count ? venue.SmallGrid : venue.Grid);
            var dealt = new StartGrid(grid);
            (startOf, inGate) = (index => isClassic ? grid[index] : dealt.Take(), grid.Count);
            for (var i = 0; i < marbles; i++)
                scene.World.Children.Add(Racer(i, isSteered && i == 0));
        });
        Scenes.Load("Trial");
        Game.Frame(0);
    }

    static Node Racer(int index, bool isSteered)
    {
        const int inRow = 17;
        var marble = MarbleScript.New(new(index + 1, Looks.Plain, Looks.NoEyes, Colour.White), isSteered, hasTrail: false);
        // Those that the gate can't hold lie on top of it.
        marble.At = index < inGate ? startOf(index) : new((index % inRow - inRow / 2) * 0.27f, 5 + (index - inGate) / inRow * 0.27f);
        var lap = new Lap(marble.At);
        Laps.Add(lap);
        marble.Parts.Add(lap);
        return marble;
    }

    /// <summary>One that passes through all others of its kind.</summary>
    public static Node Single(int number, Vector2 at, bool isSteered = false)
    {
        var marble = MarbleScript.New(new(number, Looks.Plain, Looks.NoEyes, Colour.White), isSteered, hasTrail: false);
        marble.At = at;
        marble.Parts.Add(new Lap(at));
        Scenes.Current.World.Children.Add(marble);
        foreach (var fixture in marble.Body!.Solid!.FixtureList)
            fixture.CollisionGroup = -1;
        return marble;
    }

    /// <summary>Lets the field run until all are through or the time is up.</summary>
    public static void Run(float until, Action? eachStep = null)
    {
        while (Time < until && (Laps.Count == 0 || Laps.Exists(lap => lap.Finished is null)))
            Step(eachStep);
        foreach (var lap in Laps.Where(lap => lap.Finished is null))
            lap.EndRest();
    }

    public static void Step(Action? eachStep = null)
    {
        Game.Frame(Clock.StepLength);
        Time += Clock.StepLength;
        eachStep?.Invoke();
    }
}
