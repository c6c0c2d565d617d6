using Rondeva.Engine;
using Rondeva.Online;

namespace Rondeva;

static class Program
{
    static int Main(string[] arguments)
    {
        if (Service.Run(arguments) is { } served)
            return served;
        Log.KeepIn(UserFolders.Data);
        AppDomain.CurrentDomain.UnhandledException += (_, fault) => Log.Write($"{fault.ExceptionObject}");
        App.Prepare();
        if (Window.Open("Rondeva", rehearsed: Mode.Elimination.Scene) is { } missing)
        {
            Console.Error.WriteLine(missing);
            return 1;
        }
        Game.Begin(UserFolders.Data);
        Window.Run();
        App.End();
        Window.Close();
        return 0;
    }
}
