using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Online;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>The player's own game in this process, as the host of a friend.</summary>
public sealed class WaysOutOfARoom : IDisposable
{
    readonly TempFolder folder = new();
    readonly Friends friends = new(1, null);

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
        Game.Begin(folder.Path, "MainMenu");
        Settings.Set("finishedTutorial", 1);
        Settings.Set(Connection.AddressKey, $"127.0.0.1:{friends.Port}");
        Launcher.RoomName = "Home";
        Game.Frame(0.02f);
        var menu = Scenes.Current.Find<MainMenu>()!;
        menu.Enter(OnlineScene.Annex);
        var launcher = Scenes.Current.Find<Launcher>()!;
        Until(() => launcher.Panel == Lobby.Title);
        launcher.CreateRoom();
        Until(() => launcher.Panel == Lobby.Room);
        friends[0].Client.Join("Home");
        Until(() => friends[0].Client.Players.Count == 2);

        menu.Page = page;
        Game.Frame(0.02f);
        menu.HomeClick();

        Until(() => friends[0].Client.IsMaster);
        Assert.Equal((Page.Home, null), (menu.Page, Connection.Client));
    }
}
