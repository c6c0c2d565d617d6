using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

static class EliminationScene
{
    public static void Build(Scene scene)
    {
        var driver = new EliminationCommand();
        RaceScreen.Build(scene, driver, _ => [], RaceScreen.NextStage(driver), RaceScreen.ContinueWatching(driver));
    }
}
