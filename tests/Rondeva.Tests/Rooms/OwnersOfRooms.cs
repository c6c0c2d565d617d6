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
        friends[0].Client.Create("Home", []);
        friends.Until(() => friends[0].Client.IsMaster);

        // Who waits there may as well be a friend, so nobody is left behind in a room that can't be found.
        friend.Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 3);
    }

    /// <summary>On a service on the internet nobody's device is the host's. Whoever leads sends others out.</summary>
    [Fact]
    public void A_stranger_who_came_in_first_leads_only_while_no_owner_of_the_room_is_there()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(0, null);
        using var link = new Link(friends.Port, "127.0.0.2");
        using var another = new Link(friends.Port, "127.0.0.3");
        var (host, stranger) = (friends.Add("Host", link.Port).Client, friends.Add("Stranger", another.Port).Client);
        host.Create("Home", []);
        friends.Until(() => host.Stage == Stage.Room);
        stranger.Join("Home");
        friends.Until(() => stranger.Stage == Stage.Room);
        foreach (var comeBack in new Action[] { () => host.Join("Home"), () => host.Create("Home", []) })
        {
            host.Leave();
            friends.Until(() => host.Stage == Stage.Lobby && stranger.IsMaster);
            comeBack();
            friends.Until(() => host.IsMaster && host.Players.Count == 2);
        }

        // A race without the host takes the name from nobody.
        host.Leave();
        friends.Until(() => host.Stage == Stage.Lobby && stranger.IsMaster);
        stranger.Load();
        friends.Until(() => stranger.IsLoading);
        stranger.GoOn();
        stranger.Leave();
        friends.Until(() => stranger.Stage == Stage.Lobby);
        stranger.Create("Home", []);
        friends.Until(() => stranger.Stage == Stage.Room);
        host.Create("Home", []);
        friends.Until(() => host.IsMaster && host.Players.Count == 2);

        // Whoever has raced there with the host has the same right, and the one who is there keeps it.
        host.Load();
        friends.Until(() => stranger.IsLoading);
        stranger.GoOn();
        host.GoOn();
        host.Leave();
        stranger.Leave();
        friends.Until(() => host.Stage == Stage.Lobby && stranger.Stage == Stage.Lobby);
        host.Create("Home", []);
        friends.Until(() => host.Stage == Stage.Room);
        stranger.Create("Home", []);
        stranger.Join("Home");
        friends.Until(() => host.Players.Count == 2);
        Assert.True(host.IsMaster);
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
        Leave();
        Enter(strangers[4]);

        // The last one makes way.
        host.Create("Home", []);
        friends.Until(() => host.IsMaster && !strangers[0].IsMaster && strangers[4].Stage == Stage.Lobby);
        Assert.Equal(Stage.Room, strangers[3].Stage);

        Leave();
        host.Create("Garden", []);
        friends.Until(() => host.Stage == Stage.Room);
        links.ForEach(link => link.Dispose());
    }

    /// <summary>Friends meet again under the name that they know, and a stranger would wait for them there.</summary>
    [Fact]
    public void The_name_of_a_room_stays_with_those_who_have_raced_in_it()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(0, null);
        using var link = new Link(friends.Port, "127.0.0.2");
        using var another = new Link(friends.Port, "127.0.0.3");
        var (friend, stranger) = (friends.Add("Friend", link.Port), friends.Add("Stranger", another.Port));
        void Open()
        {
            friend.Client.Create("Home", []);
            friends.Until(() => friend.Client.Stage == Stage.Room);
        }
        Open();
        // Who only looked in hasn't raced.
        stranger.Client.Join("Home");
        friends.Until(() => stranger.Client.Stage == Stage.Room);
        stranger.Client.Leave();
        friends.Until(() => stranger.Client.Stage == Stage.Lobby);
        friend.Client.Load();
        friends.Until(() => friend.Client.IsLoading);
        friend.Client.GoOn();
        void Take()
        {
            var told = stranger.Told(What.Refused).Count();
            stranger.Client.Create("Home", []);
            friends.Until(() => stranger.Told(What.Refused).Count() > told);
        }

        Take();
        // Also where somebody opens the room for the next race, and goes out again.
        for (var times = 0; times < 2; times++)
        {
            friend.Client.Leave();
            friends.Until(() => friend.Client.Stage == Stage.Lobby);
            Take();
            Open();
        }
    }

    /// <summary>The first host went home, and so did whoever opened the next room.</summary>
    [Fact]
    public void Whoever_was_in_the_last_race_may_open_the_room_for_the_next()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(0, null);
        var links = Enumerable.Range(2, 3).Select(i => new Link(friends.Port, $"127.0.0.{i}")).ToList();
        var players = links.ConvertAll(link => friends.Add("Friend", link.Port).Client);
        void Open(RoomClient host)
        {
            host.Create("Home", []);
            friends.Until(() => host.Stage == Stage.Room);
        }
        foreach (var (host, guest) in players.Zip(players.Skip(1)))
        {
            Open(host);
            guest.Join("Home");
            friends.Until(() => guest.Stage == Stage.Room);
            host.Load();
            friends.Until(() => host.IsLoading && guest.IsLoading);
            host.Dispose();
            guest.GoOn();
            guest.Leave();
            friends.Until(() => guest.Stage == Stage.Lobby);
        }
        Open(players[^1]);
        links.ForEach(link => link.Dispose());
    }

    /// <summary>A machine is always the first to come in, and to open a room anew.</summary>
    [Fact]
    public void Whoever_slips_into_a_race_takes_the_room_from_nobody_who_was_there_before()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(0, null);
        var links = Enumerable.Range(2, 3).Select(i => new Link(friends.Port, $"127.0.0.{i}")).ToList();
        var players = links.ConvertAll(link => friends.Add($"{link.Port}", link.Port));
        var (first, friend, stranger) = (players[0].Client, players[1].Client, players[2].Client);
        void Open(RoomClient host, params RoomClient[] guests)
        {
            host.Create("Home", []);
            friends.Until(() => host.Stage == Stage.Room);
            foreach (var guest in guests)
            {
                guest.Join("Home");
                friends.Until(() => guest.Stage == Stage.Room);
            }
        }
        void Race(params RoomClient[] all)
        {
            all[0].Load();
            friends.Until(() => all.All(player => player.IsLoading));
            foreach (var player in all)
            {
                player.GoOn();
                player.Leave();
            }
            friends.Until(() => all.All(player => player.Stage == Stage.Lobby));
        }
        void SendOut(RoomClient host, RoomClient guest)
        {
            friends.Until(() => host.Players.Count == 2);
            host.SendOut(guest.Own);
            friends.Until(() => guest.Stage == Stage.Lobby);
        }

        Open(first, stranger, friend);
        Race(first, stranger, friend);
        // Whoever has opened the first room is late.
        Open(friend, stranger);
        SendOut(friend, stranger);
        stranger.Create("Home", []);
        friends.Until(() => players[2].Told(What.Refused).Any());
        Assert.True(friend.IsMaster);
        first.Join("Home");
        friends.Until(() => first.Stage == Stage.Room);
        Race(friend, first);

        Open(first, stranger, friend);
        Race(first, stranger, friend);
        Open(stranger, friend);
        friends.Until(() => friend.IsMaster);
        links.ForEach(link => link.Dispose());
    }

    /// <summary>Friends agree that another of them opens the room. Who wasn't there has to wait for a moment.</summary>
    [Fact]
    public void Before_its_first_race_a_room_is_opened_anew_by_whoever_was_in_it()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(0, null);
        var links = Enumerable.Range(2, 3).Select(i => new Link(friends.Port, $"127.0.0.{i}")).ToList();
        var players = links.ConvertAll(link => friends.Add("Friend", link.Port));
        var (host, guest, stranger) = (players[0].Client, players[1].Client, players[2]);
        host.Create("Home", []);
        friends.Until(() => host.Stage == Stage.Room);
        guest.Join("Home");
        friends.Until(() => guest.Stage == Stage.Room);
        host.Leave();
        guest.Leave();
        friends.Until(() => host.Stage == Stage.Lobby && guest.Stage == Stage.Lobby);

        stranger.Client.Create("Home", []);
        friends.Until(() => stranger.Told(What.Refused).Any());
        guest.Create("Home", []);
        friends.Until(() => guest.Stage == Stage.Room);
        links.ForEach(link => link.Dispose());
    }
}
