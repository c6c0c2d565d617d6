using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

public static class BattleScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var race = new BattleCommand(setup);
        var scores = new ScoreBar(from racer in setup.Field
                                  select new Scorer("ScoreMarblesText", () => race.Points[racer.Number])
                                  {
                                      Face = () => racer, IsOwn = race.IsOwn(racer), IsShining = () => race.Shining == racer.Number,
                                  });
        RaceScreen.Build(scene, race, new Group("InfoUI") { Parts = { scores } });
    }
}
