using Rondeva.Custom;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Modes;
using Rondeva.Online;
using Rondeva.Race;

namespace Rondeva;

/// <summary>Everything that must be known before the first scene opens.</summary>
public static class App
{
    public static void Prepare()
    {
        foreach (var annex in new[] { OnlineScene.Annex, Workshop.Annex })
            if (!MainMenu.Annexes.Contains(annex))
                MainMenu.Annexes.Add(annex);
        Scenes.Register("MainMenu", MainMenuScene.Build);
        Register(Mode.Elimination, (scene, setup) => RaceScreen.Build(scene, new EliminationCommand(setup)));
        Register(Mode.Teams, TeamsScene.Build);
        Register(Mode.League, LeagueScene.Build);
        Register(Mode.Battle, BattleScene.Build);
        Scenes.Register("LevelBuilder", scene =>
        {
            FirstRun.Keep();
            LevelBuilderScene.Build(scene);
        });
        Scenes.Register(Mode.Online.Scene, OnlineScene.Build);
    }

    static void Register(Mode mode, Action<Scene, Setup> build) => Scenes.Register(mode.Scene, scene =>
    {
        // The hub has done so, unless the game was started with this scene.
        FirstRun.Keep();
        build(scene, Setup.Of(mode));
    });
}
