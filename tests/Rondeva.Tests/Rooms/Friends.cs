using System.Net;
using Rondeva.Online;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>A service and some players on this machine, with all that each of them is told. Whatever they do, the service makes no mistake.</summary>
sealed class Friends : IDisposable
{
    readonly RoomServer server;
    readonly List<Friend> friends = [];
    Exception? fault;

    public Friends(int count, string? room = "Home", int mostOfAddress = 60)
    {
        server = new(mostOfAddress) { Failed = fault => this.fault = fault };
        Assert.True(server.Start(0));
        for (var i = 0; i < count; i++)
            Add($"Player {i + 1}");
        if (room is null)
            return;
        friends[0].Client.Open(room);
        Until(() => friends[0].Told(What.RoomProperties).Any());
        foreach (var friend in friends.Skip(1))
        {
            friend.Client.Join(room);
            Until(() => friend.Client.Stage == Stage.Room);
        }
        Until(() => friends.TrueForAll(friend => friend.Client.Players.Count == count));
        friends.ForEach(friend => friend.Heard.Clear());
    }

    public Friend this[int number] => friends[number];

    public int Port => server.Port;

    /// <summary>In the lobby.</summary>
    public Friend Add(string name, int? port = null)
    {
        var friend = new Friend(name, port ?? server.Port);
        friends.Add(friend);
        return friend;
    }

    public void Until(Func<bool> so)
    {
        for (var start = DateTime.Now; !so(); Wait())
            // A game that was cut off learns it after 8.
            Assert.True(DateTime.Now - start < TimeSpan.FromSeconds(12), "That never happened.");
    }

    public void Wait(double seconds = 0.002)
    {
        var end = DateTime.Now.AddSeconds(seconds);
        do
        {
            Thread.Sleep(2);
            server.Tend();
            foreach (var friend in friends)
                friend.Client.Poll();
        }
        while (DateTime.Now < end);
    }

    public void CloseRooms() => server.Dispose();

    public void Dispose()
    {
        foreach (var friend in friends)
            friend.Client.Dispose();
        server.Dispose();
        Assert.Null(fault);
    }
}

sealed class Friend
{
    public readonly List<Message> Heard = [];
    public readonly RoomClient Client;

    public Friend(string name, int port)
    {
        Client = new($"127.0.0.1:{port}", _ => true) { Name = name };
        Client.Heard += Heard.Add;
    }

    public IEnumerable<string> Told(What what) => Heard.Where(news => news.What == what).Select(news => news.Text);
}

static class Shortcuts
{
    /// <summary>With some rule: others see it once its rules are known.</summary>
    public static void Open(this RoomClient player, string room) => player.Create(room, [], new() { ["battlePoints"] = 3 });

    /// <summary>Without waiting for the list.</summary>
    public static void Join(this RoomClient player, string room) => player.Join(new Listed(room, 1) { At = IPEndPoint.Parse(player.Address) }, []);

    public static void JoinRoom(this Launcher launcher, string room) => launcher.JoinRoom(new Listed(room, 1) { At = IPEndPoint.Parse(launcher.Client!.Address) });
}
