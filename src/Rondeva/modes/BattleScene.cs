using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

public static class BattleScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var driver = new BattleCommand(setup);
        var scores = new ScoreBar(from racer in setup.Field
                                  select new Scorer("ScoreMarblesText", () => driver.Points[racer.Number]) { Face = racer, IsOwn = !setup.IsWatched && racer.Number == setup.Mode.Steered, IsShining = () => driver.Shining == racer.Number });
        RaceScreen.Build(scene, driver, new Group("InfoUI") { Parts = { scores } });
    }
}
