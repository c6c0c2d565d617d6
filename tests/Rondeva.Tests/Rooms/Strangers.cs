using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>Anybody can reach a service, and come into a room. Friends shall not notice.</summary>
[Collection(nameof(Strangers))]
public sealed class Strangers
{
    /// <summary>What questions and their answers begin with.</summary>
    const byte Unconnected = 9;

    /// <summary>Friends would never find a free place. But they may be behind the same address as a stranger.</summary>
    [Fact]
    public void Whoever_comes_from_where_somebody_was_sent_out_waits_and_yet_comes_in()
    {
        using var friends = new Friends(1);
        var stranger = friends.Add("Stranger");
        var sentOut = Stopwatch.StartNew();
        for (var number = 2; number <= 3; number++)
        {
            stranger.Client.Rename($"Stranger {number}");
            stranger.Client.Join("Home");
            friends.Until(() => stranger.Client.Stage == Stage.Room);
            sentOut.Restart();
            friends[0].Client.SendOut(number);
            friends.Until(() => stranger.Client.Stage == Stage.Lobby);
        }

        stranger.Client.Rename("Friend");
        stranger.Client.Join("Home");
        friends.Until(() => stranger.Client.Stage == Stage.Room);
        Assert.True(sentOut.Elapsed.TotalSeconds > 5);
    }

    /// <summary>Crowds ask all the time, and friends only once they see that there is a place.</summary>
    [Fact]
    public void A_place_that_the_host_has_freed_is_not_taken_at_once_by_the_next_from_there()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(4);
        using var link = new Link(friends.Port, "127.0.0.2");
        using var another = new Link(friends.Port, "127.0.0.2");
        var (stranger, next, friend) = (friends.Add("Stranger", link.Port), friends.Add("Next", another.Port), friends.Add("Friend"));
        stranger.Client.Join("Home");
        friends.Until(() => stranger.Client.Stage == Stage.Room);
        friends[0].Client.SendOut(5);
        friends.Until(() => stranger.Client.Stage == Stage.Lobby);

        next.Client.Join("Home");
        friends.Wait(0.5);
        friend.Client.Join("Home");
        friends.Until(() => friend.Client.Stage == Stage.Room);
    }

    /// <summary>A stranger with a dozen connections behind a friend's own address would nearly always be quicker.</summary>
    [Fact]
    public void Whoever_was_in_no_room_yet_comes_before_those_who_come_back()
    {
        using var friends = new Friends(5);
        for (var i = 1; i < 5; i++)
            friends[i].Client.Leave();
        friends.Add("Friend");
        foreach (var i in new[] { 4, 3, 2, 1, 5 })
            friends[i].Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 3);
        Assert.Equal(["Player 1", "Friend", "Player 2"], friends[0].Client.Players.Select(player => player.Name));
    }

    [Fact]
    public void Garbage_ends_only_the_connection_that_it_came_from()
    {
        using var friends = new Friends(2);
        var chance = new Random(1);
        using var stranger = new UdpClient();
        for (var i = 0; i < 2000; i++)
        {
            var bytes = new byte[chance.Next(1, 200)];
            chance.NextBytes(bytes);
            stranger.Send(bytes, new IPEndPoint(IPAddress.Loopback, friends.Port));
        }
        var rude = friends.Add("Rude");
        rude.Client.Join("Nowhere");
        rude.Client.SetOwn(new() { ["x"] = new string('x', 150) });
        for (var i = 0; i < 2000; i++)
            rude.Client.Call(0, "x", new() { ["x"] = i });
        friends.Until(() => rude.Told(What.Lost).Any());

        friends[0].Client.SetRoom(new() { ["battlePoints"] = 4 });
        friends.Until(() => friends[1].Client.Properties.Int("battlePoints") == 4);
    }

    /// <summary>What they have sent still takes up memory.</summary>
    [Fact]
    public void Whoever_talks_nonsense_makes_no_room_for_more_of_it()
    {
        // From each address one player may come.
        using var friends = new Friends(1, null, roomsOfAddress: 0);
        for (var word = 0; word < 200; word++)
            friends[0].Client.Join("");

        using var late = new RoomClient($"127.0.0.1:{friends.Port}", _ => { });
        for (var start = DateTime.Now; DateTime.Now - start < TimeSpan.FromSeconds(1); friends.Wait())
            late.Poll();
        Assert.Equal(Stage.Connecting, late.Stage);
        for (var start = DateTime.Now; late.Stage != Stage.Lobby && DateTime.Now - start < TimeSpan.FromSeconds(15); friends.Wait())
            late.Poll();
        Assert.Equal(Stage.Lobby, late.Stage);
    }

    /// <summary>Friends' games would take the service for one that floods them.</summary>
    [Fact]
    public void Newcomers_who_say_at_once_all_that_they_may_drive_nobody_out()
    {
        using var friends = new Friends(2);
        var strangers = Enumerable.Range(0, 8).Select(_ => friends.Add("Stranger").Client).ToList();
        foreach (var stranger in strangers)
        {
            stranger.Join("Home");
            friends.Until(() => stranger.Stage == Stage.Room);
            for (var i = 0; i < 290; i++)
                stranger.Tell(new byte[16]);
            stranger.Leave();
            friends.Until(() => stranger.Stage == Stage.Lobby);
        }
        friends.Wait(0.5);
        Assert.All([friends[0], friends[1]], friend => Assert.Equal(Stage.Room, friend.Client.Stage));
    }

    /// <summary>They need nothing else to keep out all who share their address.</summary>
    [Fact]
    public void Whoever_only_waits_in_the_lobby_of_a_crowded_address_makes_way()
    {
        using var friends = new Friends(1, null, roomsOfAddress: 0, stay: 0);
        friends.Add("Late");
        friends.Until(() => friends[0].Told(What.Lost).Any());
    }

    /// <summary>After an update of the game another version's would take the port for as long as the visitor likes.</summary>
    [Fact]
    public async Task A_visitor_in_the_lobby_keeps_no_service_open()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var server = new RoomServer();
        Assert.True(server.Start(0));
        using var link = new Link(server.Port, "127.0.0.2");
        using var visitor = new Stranger(link.Port);
        await Task.Run(() => server.Serve(1)).WaitAsync(TimeSpan.FromSeconds(20));
    }

    /// <summary>Others would look for a fault in their game, or in the address.</summary>
    [Fact]
    public void Whoever_finds_no_place_behind_a_crowded_address_learns_why()
    {
        using var friends = new Friends(1, null, roomsOfAddress: 0);
        using var late = new RoomClient($"127.0.0.1:{friends.Port}", _ => { });
        var reason = "";
        late.Heard += news => reason = news.Text;
        for (var start = DateTime.Now; reason == "" && DateTime.Now - start < TimeSpan.FromSeconds(20); friends.Wait())
            late.Poll();
        Assert.StartsWith("Too many players", reason);
    }

    [Fact]
    public void An_address_opens_as_many_rooms_as_it_may_and_another_once_one_is_left()
    {
        using var friends = new Friends(2, "Home", roomsOfAddress: 2);
        var (host, others) = (friends[0], new[] { friends.Add("Second"), friends.Add("Third") });
        others[0].Client.Create("Garden", []);
        friends.Until(() => others[0].Client.Stage == Stage.Room);
        others[1].Client.Create("Cellar", []);
        friends.Until(() => others[1].Told(What.Refused).Any());

        // A room stays open until the last one has left it.
        host.Client.Leave();
        friends.Until(() => host.Client.Stage == Stage.Lobby);
        others[1].Client.Create("Cellar", []);
        friends.Until(() => others[1].Told(What.Refused).Count() == 2);
        friends[1].Client.Leave();
        friends.Until(() => friends[1].Client.Stage == Stage.Lobby);
        others[1].Client.Create("Cellar", []);
        friends.Until(() => others[1].Client.Stage == Stage.Room);
    }

    /// <summary>The list shows the newest, and friends look for theirs there.</summary>
    [Fact]
    public void However_many_rooms_come_from_one_address_those_of_others_are_seen()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(1, null, roomsOfAddress: Protocol.MostListed);
        using var link = new Link(friends.Port, "127.0.0.2");
        friends.Add("Far", link.Port).Client.Create("Home", []);
        friends.Until(() => friends[0].Client.Rooms.Count == 1);
        var strangers = Enumerable.Range(0, Protocol.MostListed).Select(_ => new Stranger(friends.Port)).ToList();
        foreach (var (i, stranger) in strangers.SkipLast(1).Index())
            stranger.Say(new(What.Opened) { Text = $"{i}" });
        friends.Until(() => friends[0].Client.Rooms.Count == Protocol.MostListed);
        strangers[^1].Say(new(What.Opened) { Text = "Newest" });
        friends.Until(() => friends[0].Client.Rooms is [{ Name: "Newest" }, ..] rooms && rooms.Count == Protocol.MostListed);
        Assert.Equal("Home", friends[0].Client.Rooms[^1].Name);
        strangers.ForEach(stranger => stranger.Dispose());
    }

    /// <summary>At home one stranger can have fifty addresses, and open a room from each at a friend's service.</summary>
    [Fact]
    public void From_however_many_addresses_rooms_come_the_one_of_the_device_itself_is_seen()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(1);
        var links = Enumerable.Range(1, Protocol.MostListed).Select(i => new Link(friends.Port, $"127.0.1.{i}")).ToList();
        var strangers = links.ConvertAll(link => new Stranger(link.Port));
        foreach (var (i, stranger) in strangers.Index())
            stranger.Say(new(What.Opened) { Text = $"{i}" });

        var friend = friends.Add("Friend").Client;
        friends.Until(() => friend.Rooms.Count == Protocol.MostListed);
        Assert.Equal("Home", friend.Rooms[0].Name);
        strangers.ForEach(stranger => stranger.Dispose());
        links.ForEach(link => link.Dispose());
    }

    [Fact]
    public void Whoever_never_answers_is_cut_off_and_nobody_else_notices()
    {
        using var friends = new Friends(4);
        using var link = new Link(friends.Port);
        friends.Add("Mute", link.Port).Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 5);

        link.IsMute = true;
        var sent = 0;
        for (; friends[0].Client.Players.Count == 5 && sent < 2000; sent++)
        {
            friends[sent % 4].Client.SetOwn(new() { ["skinNumber"] = sent });
            friends.Wait(0.006);
        }

        Assert.Equal(4, friends[0].Client.Players.Count);
        // The same words again and again would be many megabytes.
        Assert.InRange(link.Heard, 1, 1_000_000);
        friends.Until(() => friends[0].Heard.Count(news => news.What == What.PlayerProperties) == sent);
        Assert.DoesNotContain(Enumerable.Range(0, 4), number => friends[number].Told(What.Lost).Any());
    }

    /// <summary>A hundred of them would take up a home's whole line with the same few words.</summary>
    [Fact]
    public void Whoever_acknowledges_nothing_is_soon_gone_however_little_was_said()
    {
        using var friends = new Friends(1);
        using var link = new Link(friends.Port);
        friends.Add("Mute", link.Port).Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 2);

        link.IsMute = true;
        friends[0].Client.SetOwn(new() { ["skinNumber"] = 1 });
        friends.Until(() => friends[0].Client.Players.Count == 1);
    }

    public static TheoryData<Message> Said => [new(What.Spot) { Spot = new byte[Protocol.LongestSpot] }, new(What.PlayerProperties) { Given = new() { ["x"] = new string('x', 180) } }];

    /// <summary>Somebody behind the friend's address may have used up what goes there. Then the friend is sent 30,000 bytes at once, and no more.</summary>
    [Theory]
    [MemberData(nameof(Said), DisableDiscoveryEnumeration = true)]
    public void Three_who_talk_as_much_as_they_may_do_not_drown_a_friend(Message said)
    {
        using var friends = new Friends(1);
        var heard = 0;
        friends[0].Client.Seen += (_, _) => heard++;
        using var stranger = new Stranger(friends.Port);
        stranger.Say(new(What.Entered) { Text = "Home" });
        friends.Until(() => friends[0].Client.Players.Count == 2);
        friends[0].Client.Load();
        friends.Until(() => friends[0].Client.IsLoading);
        friends[0].Client.GoOn();
        for (var i = 0; i < 1000; i++)
            stranger.Say(said);
        friends.Until(() => friends[0].Client.Players.Count == 1);
        heard += friends[0].Heard.Count(news => news.What == said.What);
        Assert.InRange(heard * Stranger.Write(said).Length, 1, 30_000 / 3);
    }

    /// <summary>Strangers would be back at once, to go on.</summary>
    [Fact]
    public void Whoever_floods_a_room_is_cut_off_and_neither_throws_friends_out_nor_keeps_them_from_coming()
    {
        using var friends = new Friends(4);
        using var link = new Link(friends.Port) { Delay = 0.1 };
        var far = friends.Add("Far", link.Port);
        friends[3].Client.Leave();
        friends.Until(() => friends[0].Client.Players.Count == 3);
        far.Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 4);

        var cutOff = 0;
        // A busy machine takes longer for the second one.
        for (var start = DateTime.Now; DateTime.Now - start < TimeSpan.FromSeconds(cutOff < 2 ? 30 : 6);)
        {
            var rude = friends.Add("Rude");
            rude.Client.Join("Home");
            while (!rude.Told(What.Lost).Any())
            {
                for (var i = 0; i < 20 && rude.Client.Stage == Stage.Room; i++)
                    rude.Client.SetOwn(new() { ["trailColor"] = new string('x', 200), ["topColor"] = new string('x', 200) });
                friends.Wait();
            }
            cutOff++;
            rude.Client.Dispose();
        }

        Assert.InRange(cutOff, 2, 14);
        var late = friends.Add("Late");
        late.Client.Join("Home");
        friends.Until(() => late.Client.Stage == Stage.Room);
        Assert.Equal(["Player 1", "Player 2", "Player 3", "Far"], friends[0].Client.Players.Select(player => player.Name).Where(name => name is not ("Rude" or "Late")));
        friends[0].Client.SetRoom(new() { ["battlePoints"] = 4 });
        friends.Until(() => far.Client.Properties.Int("battlePoints") == 4);
    }

    /// <summary>Each place takes the service as long as there are others in the race. Calls still come from where the player is.</summary>
    [Fact]
    public void Whoever_tells_ever_new_places_is_shown_no_more_often_than_others()
    {
        using var friends = new Friends(2);
        var (player, other, seen) = (friends[0].Client, friends[1], 0);
        player.Load();
        friends.Until(() => player.IsLoading && other.Client.IsLoading);
        player.GoOn();
        other.Client.GoOn();
        other.Client.Seen += (_, _) => seen++;
        for (byte i = 1; i < 100; i++)
            player.Tell([i]);
        friends.Wait(0.1);
        player.Tell([100], true);
        player.Call(0, "Here");
        friends.Until(() => other.Told(What.Called).Any());
        friends.Wait(0.3);
        Assert.InRange(seen, 15, 40);
        Assert.Equal([100], other.Heard.Single(news => news.What == What.Called).Spot);
    }

    /// <summary>Each answer takes time from the races.</summary>
    [Fact]
    public void Whoever_asks_all_the_time_is_seldom_answered_and_keeps_nobody_out()
    {
        using var friends = new Friends(1);
        using var stranger = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var (service, answers, started) = (new IPEndPoint(IPAddress.Loopback, friends.Port), 0, Stopwatch.StartNew());
        for (var i = 0; i < 5000; i++)
        {
            stranger.Send([Unconnected, .. Finder.Question(0)], service);
            for (IPEndPoint? from = null; stranger.Available > 0; answers++)
                stranger.Receive(ref from);
            if (i % 50 == 0)
                friends.Wait();
        }
        // All 5000 would be, within a second or two.
        Assert.InRange(answers, 1, 500 + 250 * started.Elapsed.TotalSeconds);

        friends.Add("Late").Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 2);
    }

    [Fact]
    public void Whoever_is_sent_out_takes_nobody_s_name_along()
    {
        using var friends = new Friends(2);
        friends[1].Client.Rename("Bob");
        friends.Wait(0.1);
        friends[0].Client.SendOut(2);
        friends.Until(() => friends[1].Client.Stage == Stage.Lobby);

        var bob = friends.Add("Bob");
        bob.Client.Join("Home");
        friends.Until(() => bob.Client.Stage == Stage.Room);
    }

    [Fact]
    public void Nobody_can_make_a_room_too_large_to_join()
    {
        using var friends = new Friends(2);
        for (var i = 0; i < 300; i++)
            friends[1].Client.SetOwn(new() { [$"{i}"] = i });
        friends.Until(() => friends[0].Client.Players.Count == 1);

        var third = friends.Add("Third");
        third.Client.Join("Home");
        friends.Until(() => third.Client.Players.Count == 2);
    }
}
