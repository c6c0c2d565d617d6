using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Tests.Races;

/// <summary>A race on a track that is nothing but a gate and a finish. The test decides who reaches it.</summary>
sealed class Track : IDisposable
{
    readonly TempFolder folder = new();

    public Track(Mode mode, params (string Key, int Value)[] settings)
    {
        Chance.Seed(1);
        Game.Begin(folder.Path);
        if (mode.Playlist is { } playlist)
            playlist.Amount.Value = 1;
        // The gate stays closed for as long as it can.
        foreach (var (key, value) in settings.Prepend(("countdownTime", 12)))
            Settings.Set(key, value);
        Scenes.Load(mode.Scene);
        Run(0.1f);
    }

    public void Dispose() => folder.Dispose();

    public static void Run(float seconds)
    {
        for (; seconds > 0; seconds -= 0.02f)
            Game.Frame(0.02f);
    }

    public static StagedRace Running => Scenes.Current.Find<StagedRace>()!;

    public static Node Marble(int number) => Scenes.Find("Marble" + number)!;

    /// <summary>Drops marbles onto the finish, one after the other.</summary>
    public static void Finish(params int[] numbers)
    {
        foreach (var number in numbers)
        {
            Drop(number, Running.Level.Finish + 0.15f);
            Run(0.2f);
        }
        SeeTheEnd();
    }

    /// <summary>Waits while a race that has just ended stands still.</summary>
    static void SeeTheEnd()
    {
        while (Scenes.Current.Find<RaceControls>()?.View == View.Finish)
            Run(0.02f);
    }

    /// <summary>Takes a marble out of the gate, and out of its turning.</summary>
    public static Body Drop(int number, float height, float x = 0)
    {
        var marble = Marble(number);
        marble.At = new(x, height);
        marble.Body!.Velocity = default;
        return marble.Body;
    }

    public static void Press(string button)
    {
        Assert.True(Scenes.Find(button)!.Visible, $"{button} is hidden");
        ((Control)Scenes.Find(button)!).Released(true);
        Run(0.1f);
        SeeTheEnd();
    }

    public static void Tap() => Drag(new(0, -600), new(0, -600));

    public static void Drag(Vector2 from, Vector2 to)
    {
        Pointer.Report(from, true);
        Run(0.02f);
        Pointer.Report(to, false);
        Run(0.02f);
    }

    public static string Text(string label) => Scenes.Find(label) is Label { Visible: true } shown ? shown.Text : "";

    public static bool IsSeen(string name) => Scenes.Find(name) is { Visible: true };
}
