using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Online;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>The player's own game in this process, and a friend who does as the test says.</summary>
public sealed class LobbyTests : IDisposable
{
    readonly TempFolder folder = new();
    readonly Friends friends = new(1, null);
    readonly MainMenu menu;
    readonly Launcher launcher;

    public LobbyTests()
    {
        Game.Begin(folder.Path, "MainMenu");
        Settings.Set("finishedTutorial", 1);
        Settings.Set(Connection.AddressKey, $"127.0.0.1:{friends.Port}");
        Game.Frame(0.02f);
        (menu, launcher) = (Scenes.Current.Find<MainMenu>()!, Scenes.Current.Find<Launcher>()!);
        menu.Enter(OnlineScene.Annex);
        Until(() => launcher.Panel == Lobby.Title);
    }

    RoomClient Friend => friends[0].Client;

    public void Dispose()
    {
        Connection.Close();
        folder.Dispose();
        friends.Dispose();
    }

    void Until(Func<bool> so) => friends.Until(() =>
    {
        Game.Frame(1 / 60f);
        return so();
    });

    [Theory]
    [InlineData(Page.Annex)]
    [InlineData(Page.Properties)]
    [InlineData(Page.Skins)]
    public void Home_leaves_the_room_from_every_page(Page page)
    {
        Launcher.RoomName = "Home";
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        Friend.Join("Home");
        Until(() => Friend.Players.Count == 2);

        menu.Page = page;
        Game.Frame(0.02f);
        menu.HomeClick();

        Until(() => Friend.IsMaster);
        Assert.Equal((Page.Home, null), (menu.Page, Connection.Client));
    }

    [Fact]
    public void A_host_who_orders_what_is_no_race_keeps_nothing_from_the_others()
    {
        Friend.Create("Home", []);
        Until(() => Friend.Stage == Stage.Room);
        launcher.JoinRoom("Home");
        Until(() => launcher.Panel == Lobby.Room);

        Friend.Load("LevelBuilder");
        Friend.SetRoom(new() { ["battlePoints"] = 7 });

        Until(() => launcher.Client!.Properties.Int("battlePoints") == 7);
        Assert.Equal("MainMenu", Scenes.Name);
    }
}
