using Rondeva.Classic;
using Rondeva.Classic.Pages;
using Rondeva.Custom;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;
using Rondeva.Modes;
using Rondeva.Online;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva;

/// <summary>Everything that must be known before the first scene opens.</summary>
public static class App
{
    public static void Prepare()
    {
        Settings.Balances.Add(Player.GemsKey);
        MainMenu.Annexes.AddRange(new[] { OnlineScene.Annex, Workshop.Annex, ClassicPages.Annex }.Except(MainMenu.Annexes));
        Pictures.Expected = new(TrackLibrary.All.Concat(TrackPool.Official).Select(TrackButton.PictureOf));
        Scenes.Register("MainMenu", MainMenuScene.Build);
        Register(Mode.Elimination, (scene, setup) => RaceScreen.BuildChase(scene, new EliminationCommand(setup)));
        Register(Mode.Teams, TeamsScene.Build);
        Register(Mode.League, LeagueScene.Build);
        Register(Mode.Battle, BattleScene.Build);
        Register(Mode.Beat, BeatScene.Build);
        Register(Mode.Football, FootballCommand.Build);
        Register(Mode.WorldCup, WorldCupScene.Build);
        foreach (var (name, build) in new (string, Action<Scene>)[] { ("LevelBuilder", LevelBuilderScene.Build), ("TEST", TestLevel.Build) })
            Scenes.Register(name, scene =>
            {
                FirstRun.Keep();
                build(scene);
            });
        // Friends who have never played a classic race come as they are, not all in white.
        Launcher.ClassicMarble = () => Edition.OfPlayer.Own is { IsBare: false } own ? own : Mode.Online.Own!;
        Scenes.Register(Mode.Online.Scene, OnlineScene.Build);
        foreach (var edition in Edition.All)
            foreach (var (kind, build) in ClassicRaces.All)
                Register(edition[kind], build);
    }

    /// <summary>Friends needn't wait to see that the player has gone.</summary>
    public static void End()
    {
        Connection.Close();
        Game.End();
    }

    static void Register(Mode mode, Action<Scene, Setup> build) => Scenes.Register(mode.Scene, scene =>
    {
        // The hub has done so, unless the game was started with this scene.
        FirstRun.Keep();
        build(scene, Setup.Of(mode));
    });
}
