using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>Whose a room and its name are, where several want them.</summary>
[Collection(nameof(Strangers))]
public sealed class OwnersOfRooms
{
    /// <summary>At home the service runs on the host's device, as soon as the host looks for friends.</summary>
    [Fact]
    public void A_stranger_who_is_quicker_does_not_keep_the_name_of_a_room_from_its_host()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(1, null);
        using var link = new Link(friends.Port, "127.0.0.2");
        using var another = new Link(friends.Port, "127.0.0.3");
        var (stranger, friend) = (friends.Add("Stranger", link.Port), friends.Add("Friend", another.Port));
        stranger.Client.Create("Home", []);
        friends.Until(() => stranger.Client.Stage == Stage.Room);
        friend.Client.Join("Home");
        friends.Until(() => friend.Client.Stage == Stage.Room);
        stranger.Client.SendOut(2);
        friends.Until(() => friend.Client.Stage == Stage.Lobby);
        Assert.NotEqual("", friend.Told(What.Left).Single());
        friends[0].Client.Create("Home", []);
        friends.Until(() => friends[0].Client.IsMaster);

        // Who waits there may as well be a friend, so nobody is left behind in a room that can't be found.
        friend.Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 3);
    }

    /// <summary>On a service on the internet nobody's device is the host's, and a machine is always the first to come in.</summary>
    [Fact]
    public void Whoever_leads_a_room_while_its_host_is_out_sends_nobody_away_and_gives_it_back()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(0, null);
        var links = Enumerable.Range(2, 3).Select(i => new Link(friends.Port, $"127.0.0.{i}")).ToList();
        var players = links.ConvertAll(link => friends.Add("Player", link.Port).Client);
        var (host, stranger, friend) = (players[0], players[1], players[2]);
        host.Create("Home", []);
        friends.Until(() => host is { Stage: Stage.Room, IsHost: true });
        foreach (var guest in players.Skip(1))
        {
            guest.Join("Home");
            friends.Until(() => guest.Stage == Stage.Room);
        }
        foreach (var comeBack in new Action[] { () => host.Join("Home"), () => host.Create("Home", []) })
        {
            host.Leave();
            friends.Until(() => host.Stage == Stage.Lobby && stranger.IsMaster);
            Assert.False(stranger.IsHost);
            stranger.SendOut(friend.Own);
            comeBack();
            friends.Until(() => host.IsHost && host.Players.Count == 3);
        }

        // A race without the host takes the name from nobody.
        host.Leave();
        friends.Until(() => host.Stage == Stage.Lobby && stranger.IsMaster);
        stranger.Load();
        friends.Until(() => stranger.IsLoading);
        host.Create("Home", []);
        friends.Until(() => host.IsHost && host.Players.Count == 1);
        links.ForEach(link => link.Dispose());
    }

    /// <summary>Who has opened a room of that name on the host's device, and raced there alone, could otherwise lead all that follow.</summary>
    [Fact]
    public void On_the_host_s_device_every_name_is_the_host_s()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(1, null);
        using var link = new Link(friends.Port, "127.0.0.2");
        var (host, stranger) = (friends[0].Client, friends.Add("Stranger", link.Port));
        stranger.Client.Create("Home", []);
        friends.Until(() => stranger.Client.Stage == Stage.Room);
        stranger.Client.Load();
        friends.Until(() => stranger.Client.IsLoading);
        stranger.Client.GoOn();
        stranger.Client.Leave();
        friends.Until(() => stranger.Client.Stage == Stage.Lobby);
        host.Create("Home", []);
        friends.Until(() => host.Stage == Stage.Room);

        stranger.Client.Create("Home", []);
        friends.Until(() => stranger.Told(What.Refused).Any());
        // Nor does it make a friend.
        stranger.Client.Join("Home");
        friends.Wait(1);
        Assert.Equal(Stage.Lobby, stranger.Client.Stage);
    }

    [Fact]
    public void Whoever_stays_behind_in_a_host_s_room_keeps_neither_that_nor_another_from_the_host()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(1, roomsOfAddress: 1);
        var links = Enumerable.Range(0, 5).Select(_ => new Link(friends.Port, "127.0.0.2")).ToList();
        var (host, strangers) = (friends[0].Client, links.ConvertAll(link => friends.Add("Stranger", link.Port).Client));
        void Enter(RoomClient stranger)
        {
            stranger.Join("Home");
            friends.Until(() => stranger.Stage == Stage.Room);
        }
        void Leave()
        {
            host.Leave();
            friends.Until(() => host.Stage == Stage.Lobby && strangers[0].IsMaster);
        }
        strangers[..4].ForEach(Enter);
        foreach (var comeBack in new Action[] { () => host.Join("Home"), () => host.Create("Home", []) })
        {
            Leave();
            Enter(strangers[4]);
            friends.Until(() => host.Rooms.Contains(new("Home", 5, true)));

            // The last one makes way.
            comeBack();
            friends.Until(() => host.IsMaster && !strangers[0].IsMaster && strangers[4].Stage == Stage.Lobby);
            Assert.Equal(Stage.Room, strangers[3].Stage);
        }

        Leave();
        host.Create("Garden", []);
        friends.Until(() => host.Stage == Stage.Room);
        links.ForEach(link => link.Dispose());
    }

    /// <summary>Friends meet again under the name that they know, and whoever has slipped into their race would wait for them there.</summary>
    [Fact]
    public void After_a_race_only_its_host_opens_the_room_again()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(0, null);
        using var link = new Link(friends.Port, "127.0.0.2");
        using var another = new Link(friends.Port, "127.0.0.3");
        var (host, stranger) = (friends.Add("Host", link.Port).Client, friends.Add("Stranger", another.Port));
        void Open()
        {
            host.Create("Home", []);
            friends.Until(() => host.Stage == Stage.Room);
        }
        void Leave(RoomClient player)
        {
            player.Leave();
            friends.Until(() => player.Stage == Stage.Lobby);
        }
        Open();
        stranger.Client.Join("Home");
        friends.Until(() => stranger.Client.Stage == Stage.Room);
        host.Load();
        friends.Until(() => host.IsLoading && stranger.Client.IsLoading);
        host.GoOn();
        stranger.Client.GoOn();
        Leave(stranger.Client);
        void Take()
        {
            var told = stranger.Told(What.Refused).Count();
            stranger.Client.Create("Home", []);
            friends.Until(() => stranger.Told(What.Refused).Count() > told);
        }

        Take();
        // Also where the host opens the room for the next race, and goes out again.
        for (var times = 0; times < 2; times++)
        {
            Leave(host);
            Take();
            Open();
        }
    }

    /// <summary>Machines would take all places before anybody sees that the room is open again.</summary>
    [Fact]
    public void After_a_race_friends_come_in_before_strangers()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(2);
        using var link = new Link(friends.Port, "127.0.0.2");
        var (host, friend, stranger) = (friends[0].Client, friends[1].Client, friends.Add("Stranger", link.Port).Client);
        host.Load();
        friends.Until(() => host.IsLoading && friend.IsLoading);
        foreach (var player in new[] { host, friend })
        {
            player.GoOn();
            player.Leave();
            friends.Until(() => player.Stage == Stage.Lobby);
        }
        host.Create("Home", []);
        friends.Until(() => host.Stage == Stage.Room);

        stranger.Join("Home");
        friends.Wait(2);
        friend.Join("Home");
        friends.Until(() => friend.Stage == Stage.Room);
        Assert.Equal(Stage.Lobby, stranger.Stage);
        friends.Until(() => stranger.Stage == Stage.Room);
    }

    /// <summary>Whoever has slipped into a race would otherwise be back with as many games as there are places, before any friend.</summary>
    [Fact]
    public void Whoever_has_raced_there_takes_one_place_before_others_and_none_once_sent_out()
    {
        using var friends = new Friends(1);
        var (host, key) = (friends[0].Client, new byte[16]);
        var (guest, again) = (friends.Add("Guest", key: key).Client, friends.Add("Again", key: key).Client);
        guest.Join("Home");
        friends.Until(() => guest.Stage == Stage.Room);
        host.Load();
        friends.Until(() => host.IsLoading && guest.IsLoading);
        foreach (var player in new[] { host, guest })
        {
            player.GoOn();
            player.Leave();
            friends.Until(() => player.Stage == Stage.Lobby);
        }
        host.Create("Home", []);
        friends.Until(() => host.Stage == Stage.Room);

        guest.Join("Home");
        again.Join("Home");
        friends.Wait(1.5);
        Assert.Equal(2, host.Players.Count);
        host.SendOut(2);
        friends.Wait(4);
        Assert.Single(host.Players);
        friends.Until(() => host.Players.Count == 2);
    }
}
