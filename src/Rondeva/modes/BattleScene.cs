using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Race;

namespace Rondeva.Modes;

static class BattleScene
{
    const float Row = 190;

    public static void Build(Scene scene)
    {
        var driver = new BattleCommand();
        RaceScreen.Build(scene, driver, _ => [Scores(driver)], RaceScreen.NextStage(driver));
    }

    /// <summary>Stands beside the track, where no marble rolls.</summary>
    static Group Scores(BattleCommand driver)
    {
        var scores = new Group("InfoUI") { At = new(-680, 1160) };
        for (var number = 1; number <= Mode.Battle.Marbles; number++)
        {
            var marble = number;
            var slot = Mode.Battle.LineUp![marble];
            scores.Children.Add(new Panel
            {
                At = new(0, (1 - marble) * Row), Size = new(76, Row - 16), Corner = 28, TakesPointer = false,
                Children =
                {
                    new Portrait("ScoreMarblesImage") { At = new(0, 36), Size = new(68) }.Wearing(slot),
                    new Label("ScoreMarblesText") { At = new(0, -40), Height = 64 }.Follows(it =>
                    {
                        it.Text = BattleCommand.points[marble].ToString();
                        it.Colour = driver.Shining == marble ? Look.Emerald.Lighter(0.3f) : Look.Text;
                    }),
                },
            });
        }
        return scores;
    }
}
