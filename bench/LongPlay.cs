using System.Diagnostics;
using Rondeva;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Bench;

/// <summary>Race after race, and all pages between them, until the game takes no more memory than it did before.</summary>
static class LongPlay
{
    const int Rounds = 5;
    const int Most = 60;

    static readonly Mode[] modes = [Mode.Elimination, Mode.Teams, Mode.League, Mode.Battle];

    static long Memory => Process.GetCurrentProcess().WorkingSet64 >> 20;

    public static void Play()
    {
        var (races, highest, calm) = (0, 0L, 0);
        for (; calm < Rounds && races < Most; races += modes.Length)
        {
            foreach (var mode in modes)
            {
                Show(mode.Scene, 120);
                Show("MainMenu", 20);
            }
            LeafThrough(Scenes.Current.Find<MainMenu>()!);
            calm = Memory > highest + 1 ? 0 : calm + 1;
            highest = Math.Max(highest, Memory);
        }
        Console.WriteLine($"Memory after {races} races: {highest} MB{(calm < Rounds ? ", and still growing" : "")}");
    }

    static void Show(string scene, int frames)
    {
        Scenes.Load(scene);
        Pass(frames);
    }

    static void LeafThrough(MainMenu menu)
    {
        foreach (var page in Enum.GetValues<Page>())
        {
            menu.Page = page;
            Pass(20);
        }
        foreach (var annex in MainMenu.Annexes)
        {
            menu.Enter(annex);
            Pass(20);
        }
    }

    static void Pass(int frames)
    {
        for (var i = 0; i < frames; i++)
            Window.Frame(0.05f);
    }
}
