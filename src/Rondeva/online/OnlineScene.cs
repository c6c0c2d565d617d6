using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;
using Rondeva.Race;
using Rondeva.Rooms;

namespace Rondeva.Online;

public static class OnlineScene
{
    public static readonly Annex Annex = new("OnlineButton", "Online", "icon_globe", LobbyPage.Build);

    public static void Build(Scene scene)
    {
        if (Connection.Client is not { Stage: Stage.Room } client)
        {
            // There is no race without a room.
            scene.World.Children.Add(new Node { Parts = { new WayBack() } });
            return;
        }
        var race = new OnlineRace(RoomRules.Race(client), client);
        var scorers = from racer in race.Setup.Field
                      select new Scorer("ScoreMarblesText", () => race.Scores[racer.Number])
                      {
                          Face = () => racer,
                          Title = client.Find(racer.Number)?.Name,
                          IsOwn = racer.Number == client.Own,
                          IsIn = () => race.IsHere(racer.Number),
                      };
        RaceScreen.Build(scene, race, new Group("InfoUI") { Parts = { new ScoreBar(scorers) } }, RaceScreen.Hint("OnlineHint", () => race.Hint));
    }

    sealed class WayBack : Component
    {
        public override void Frame()
        {
            Connection.Close();
            Scenes.LoadFirst();
        }
    }
}
