using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

/// <summary>A game that does nothing but change its settings, in a process of its own so that a test can kill it.</summary>
static class SettingsWriter
{
    public const int Keys = 1500;

    static void Main(string[] arguments)
    {
        var (folder, changesScenes) = (arguments[0], arguments[1] == "scenes");
        Settings.Open(folder);
        ChangeAll();
        Settings.Close();

        Settings.Open(folder);
        Console.WriteLine("ready");
        while (true)
        {
            ChangeAll();
            Settings.Frame();
            if (changesScenes)
                Settings.Flush();
            Thread.Sleep(1);
        }
    }

    static void ChangeAll()
    {
        var now = Environment.TickCount;
        for (var i = 0; i < Keys; i++)
            Settings.Set($"key{i}", now);
    }
}
