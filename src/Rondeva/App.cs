using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Modes;

namespace Rondeva;

/// <summary>Everything that must be known before the first scene opens.</summary>
public static class App
{
    public static void Prepare()
    {
        Scenes.Register("MainMenu", MainMenuScene.Build);
        Scenes.Register("Elimination", EliminationScene.Build);
        Scenes.Register("Teams", TeamsScene.Build);
        Scenes.Register("League", LeagueScene.Build);
        Scenes.Register("Battle", BattleScene.Build);
    }
}
