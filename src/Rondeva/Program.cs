using Rondeva.Engine;

namespace Rondeva;

static class Program
{
    static int Main()
    {
        App.Prepare();
        if (Window.Open("Rondeva") is { } missing)
        {
            Console.Error.WriteLine(missing);
            return 1;
        }
        Game.Begin(UserFolders.Data);
        Window.Run();
        Game.End();
        Window.Close();
        return 0;
    }
}
