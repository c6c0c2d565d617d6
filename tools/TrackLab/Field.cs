using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Rondeva.TrackLab;

/// <summary>A race without players: the game's own track, gate and marbles, and a clock.</summary>
static class Field
{
    static readonly Playlist playlist = new("trial");
    static StartPlaces places = StartPlaces.InGate();

    public static int Escapes;
    public static bool Checkpoints;

    /// <summary>Seconds since the gate opened.</summary>
    public static float Time { get; private set; }
    public static List<Lap> Laps { get; } = [];

    /// <summary>Where marbles lay still for long, outside any queue.</summary>
    public static List<(Vector2 At, float Seconds)> Rests { get; } = [];

    public static void Open(int[] tracks, int marbles, int seed)
    {
        Chance.Seed(seed);
        Escapes = 0;
        var wait = Chance.Float(2.5f, 3.5f);
        Time = -wait;
        Laps.Clear();
        Rests.Clear();
        for (var segment = 1; segment <= Playlist.Segments; segment++)
            playlist[1, segment] = tracks.ElementAtOrDefault(segment - 1);
        Scenes.Register("Trial", scene =>
        {
            scene.World.Children.Add(new Node { Parts = { new TrialRace(Checkpoints) } });
            Level.Load(playlist, 1);
            if (marbles > 0)
                Starter.Place(wait);
            for (var i = 0; i < marbles; i++)
                scene.World.Children.Add(Racer(i));
        });
        Scenes.Load("Trial");
        Game.Frame(0);
    }

    static Node Racer(int index)
    {
        const int inGate = 120, inRow = 17;
        if (index == 0)
            places = StartPlaces.InGate();
        var marble = Marbles.New(index + 1, Looks.Plain, 100, Colour.White);
        // Those that the gate can't hold lie on top of it.
        marble.At = index < inGate ? places.Take() : new((index % inRow - inRow / 2) * 0.27f, 5 + (index - inGate) / inRow * 0.27f);
        var lap = new Lap(marble.At);
        Laps.Add(lap);
        marble.Parts.Add(lap);
        return marble;
    }

    /// <summary>Lets the field run until all are through or the time is up.</summary>
    public static void Run(float until, Action? eachStep = null)
    {
        while (Time < until && (Laps.Count == 0 || Laps.Exists(lap => lap.Finished is null)))
        {
            Game.Frame(Clock.StepLength);
            Time += Clock.StepLength;
            eachStep?.Invoke();
        }
        foreach (var lap in Laps.Where(lap => lap.Finished is null))
            lap.EndRest();
    }
}
