using Rondeva.Engine;

namespace Rondeva;

/// <summary>Everything that must be known before the first scene opens.</summary>
public static class App
{
    public static void Prepare()
    {
        Scenes.Register("MainMenu", Start);
    }

    static void Start(Scene scene)
    {
    }
}
