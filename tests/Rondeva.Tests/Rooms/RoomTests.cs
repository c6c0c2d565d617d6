using System.Diagnostics;
using System.Net;
using Play;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>Rooms know nothing of the game, so these wait for no other test.</summary>
[Collection(nameof(RoomTests))]
public sealed class RoomTests
{
    [Fact]
    public void All_players_hear_everything_in_the_same_order()
    {
        using var friends = new Friends(3);
        for (var i = 0; i < 40; i++)
        {
            friends[0].Client.Call($"first {i}");
            friends[1].Client.SetOwn(new() { ["skinNumber"] = i });
            friends[0].Client.SetRoom(new() { ["battlePoints"] = 10 + i });
            friends[2].Client.SetOwn(new() { ["trailColor"] = $"{i}" });
        }
        friends.Until(() => Enumerable.Range(0, 3).All(i => friends[i].Heard.Count(news => news.What is What.Called or What.RoomProperties or What.PlayerProperties) == 160));

        string[] Order(int number) => [.. friends[number].Heard.Select(news => $"{news.What} {news.Player} {news.Text} {string.Join(' ', news.Given)}")];
        Assert.Equal(Order(0), Order(1));
        Assert.Equal(Order(0), Order(2));
    }

    [Fact]
    public void Values_survive_exactly_and_merge()
    {
        using var friends = new Friends(2);
        friends[0].Client.SetRoom(new() { ["whole"] = int.MinValue, ["part"] = 0.1f, ["fine"] = 0.1, ["text"] = "Żółw 🐢" });
        friends.Until(() => friends[1].Client.Properties.Count == 5);

        var table = friends[1].Client.Properties;
        Assert.Equal((int.MinValue, 0.1f, 0.1, "Żółw 🐢", 3), (table.Int("whole"), table.Float("part"), table.Double("fine"), table.Text("text"), table.Int("battlePoints")));
        // Of another kind it counts as absent.
        Assert.Null(table.Int("part") ?? table.Int("text") ?? table.Int("nothing"));
    }

    /// <summary>All others stand still meanwhile, which would look like a fault of the game.</summary>
    [Fact]
    public void Whose_line_is_gone_for_a_moment_knows_it_and_stays_in_the_room()
    {
        using var friends = new Friends(1);
        using var link = new Link(friends.Port);
        var far = friends.Add("Far", link.Port).Client;
        far.Join("Home");
        friends.Until(() => far.Stage == Stage.Room);

        link.Loss = 1;
        friends.Until(() => far.IsCutOff);
        link.Loss = 0;
        friends.Until(() => !far.IsCutOff);
        Assert.Equal(Stage.Room, far.Stage);
    }

    /// <summary>The lobby tells five times a second what is set. Whatever waits for the line arrives all at once, and whoever says so much is cut off.</summary>
    [Fact]
    public void A_host_who_sets_rules_while_the_line_is_gone_stays_in_the_room()
    {
        using var friends = new Friends(1, null);
        using var link = new Link(friends.Port);
        var host = friends.Add("Host", link.Port).Client;
        host.Open("Home");
        friends.Until(() => host.Stage == Stage.Room);
        friends[0].Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 2);

        link.Loss = 1;
        for (var said = 0; said < 25; said++)
        {
            host.SetRoom(new() { ["theme"] = new string('x', 100), ["tracks"] = new string('x', 100) });
            friends.Wait(0.01);
        }
        link.Loss = 0;
        host.SetRoom(new() { ["battlePoints"] = 7 });
        friends.Until(() => friends[0].Client.Properties.Int("battlePoints") == 7);
        Assert.Equal(2, friends[0].Client.Players.Count);
    }

    /// <summary>Their host wants other tracks, say, and all of them may be behind one address.</summary>
    [Fact]
    public void Friends_who_go_out_together_come_back_together()
    {
        using var friends = new Friends(5);
        for (var i = 4; i >= 0; i--)
            friends[i].Client.Leave();
        friends.Until(() => Enumerable.Range(0, 5).All(i => friends[i].Client.Stage == Stage.Lobby));
        friends[0].Client.Open("Home");
        friends.Until(() => friends[0].Client.Stage == Stage.Room);
        for (var i = 1; i < 5; i++)
            friends[i].Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 5);
    }

    [Fact]
    public void The_next_one_becomes_master_and_nobody_leads_before()
    {
        using var friends = new Friends(3);
        friends[1].Client.SendOut(3);
        friends[1].Client.Load();
        friends[1].Client.SetRoom(new() { ["battlePoints"] = 99 });
        friends.Wait(0.2);
        Assert.DoesNotContain(friends[2].Heard, news => news.What is What.Load or What.Left or What.RoomProperties);

        friends[0].Client.Dispose();
        friends.Until(() => friends[1].Client.IsMaster && friends[2].Client.Players.Count == 2);
        friends[1].Client.SetRoom(new() { ["battlePoints"] = 4 });
        friends[1].Client.Load();
        friends.Until(() => friends[2].Client.IsLoading);
        Assert.Equal(4, friends[2].Client.Properties.Int("battlePoints"));
    }

    [Fact]
    public void Whoever_loads_slowly_misses_nothing()
    {
        using var friends = new Friends(2);
        friends[0].Client.Load();
        friends.Until(() => friends[0].Client.IsLoading);
        friends[0].Client.GoOn();
        friends[0].Client.SetOwn(new() { ["skinNumber"] = 7 });
        friends[0].Client.Call("TouchedEnd");
        friends.Until(() => friends[0].Told(What.Called).Any());
        friends.Wait(0.1);
        Assert.Equal(What.Load, friends[1].Heard[^1].What);

        friends[1].Client.GoOn();
        friends.Until(() => friends[1].Heard[^1].What == What.Called);
        Assert.Equal([What.Load, What.PlayerProperties, What.Called], friends[1].Heard.TakeLast(3).Select(news => news.What));
    }

    [Fact]
    public void A_handler_that_fails_keeps_nothing_from_the_others()
    {
        using var friends = new Friends(2);
        friends[1].Client.Heard += _ => throw new InvalidOperationException();
        List<What> after = [];
        friends[1].Client.Heard += news => after.Add(news.What);

        friends[0].Client.SetRoom(new() { ["battlePoints"] = 4 });
        friends[0].Client.SetOwn(new() { ["skinNumber"] = 7 });
        friends.Until(() => after.Count == 2);
        Assert.Equal([What.RoomProperties, What.PlayerProperties], after);
    }

    [Fact]
    public void The_clock_is_the_same_for_all_and_never_goes_back()
    {
        using var friends = new Friends(3);
        friends.Wait(0.5);
        var before = 0.0;
        for (var i = 0; i < 50; i++)
        {
            var times = Enumerable.Range(0, 3).Select(number => friends[number].Client.Time).ToList();
            // A busy machine answers one of them later than the others.
            Assert.InRange(times.Max() - times.Min(), 0, 0.15);
            Assert.True(times[0] >= before);
            before = times[0];
            friends.Wait(0.01);
        }
    }

    [Fact]
    public void A_bad_line_delays_but_loses_and_swaps_nothing()
    {
        using var friends = new Friends(1);
        using var link = new Link(friends.Port) { Delay = 0.05, Loss = 0.05 };
        var far = friends.Add("Far", link.Port);
        far.Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 2 && far.Client.Stage == Stage.Room);
        friends.Wait(1);

        for (var i = 0; i < 200; i++)
        {
            far.Client.SetOwn(new() { ["skinNumber"] = i });
            friends[0].Client.SetRoom(new() { ["battlePoints"] = i });
            friends.Wait(0.015);
        }
        IEnumerable<Message> Changes(int number) => friends[number].Heard.Where(news => news.Given.Count == 1 && news.What is What.PlayerProperties or What.RoomProperties);
        friends.Until(() => Changes(0).Count() == 400 && Changes(1).Count() == 400);

        Assert.Equal(Changes(0).Select(news => news.Given.Single()), Changes(1).Select(news => news.Given.Single()));
        Assert.InRange(friends[0].Client.Time - far.Client.Time, -0.05, 0.05);
    }

    /// <summary>Whoever was the host before has filled up what the room keeps.</summary>
    [Fact]
    public void A_new_host_can_always_set_the_rules()
    {
        using var friends = new Friends(3);
        for (var i = 0; i < 127; i++)
            friends[0].Client.SetRoom(new() { [$"{i}"] = i });
        friends[0].Client.Leave();
        friends.Until(() => friends[1].Client.IsMaster);

        friends[1].Client.SetRoom(new() { ["battlePoints"] = 7, ["text"] = new string('x', 200) });
        friends.Until(() => friends[1].Client.Properties.Int("battlePoints") == 7 && friends[2].Client.Properties.Int("battlePoints") == 7);

        // Who has said so much at once must be silent for a moment.
        friends.Wait(1);
        friends[0].Client.Join("Home");
        friends.Until(() => friends[0].Client.Stage == Stage.Room);
        Assert.Equal(friends[1].Client.Properties, friends[0].Client.Properties);
        Assert.Equal(7, friends[0].Client.Properties.Int("battlePoints"));
    }

    /// <summary>As when the machine has slept, or someone has pressed Ctrl+Z.</summary>
    [Fact]
    public void A_service_that_was_stopped_for_a_moment_still_hears()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var port = Ports.Free();
        using var service = Process.Start(new ProcessStartInfo("dotnet", [Path.Combine(AppContext.BaseDirectory, "Rondeva.dll"), "--rooms", $"{port}"]) { RedirectStandardOutput = true })!;
        try
        {
            Assert.Contains($"{port}", service.StandardOutput.ReadLine());
            Meet();
            // Every shell knows "kill". Small systems have no program of that name.
            foreach (var signal in new[] { "STOP", "CONT" })
                Process.Start("sh", ["-c", $"kill -{signal} {service.Id}"]).WaitForExit();
            Meet();
        }
        finally
        {
            service.Kill();
        }

        void Meet()
        {
            using var client = new RoomClient($"127.0.0.1:{port}", _ => true);
            client.Open("Home");
            for (var start = DateTime.Now; client.Stage != Stage.Room; Thread.Sleep(5))
            {
                Assert.True(DateTime.Now - start < TimeSpan.FromSeconds(8), "Nobody answers.");
                client.Poll();
            }
        }
    }

    [Fact]
    public void Names_and_places_of_a_room_are_given_once()
    {
        using var friends = new Friends(5);
        var sixth = friends.Add("Sixth");
        void Refused(Action<RoomClient> wish, string reason)
        {
            wish(sixth.Client);
            friends.Until(() => sixth.Heard is [.., { What: What.Refused }]);
            Assert.StartsWith(reason, sixth.Heard[^1].Text);
            sixth.Heard.Clear();
        }
        Refused(sixth => sixth.Open("home"), Protocol.NameTaken);
        Refused(sixth => sixth.Join("Home"), "This room is full.");
        Refused(sixth => sixth.Join("Nowhere"), "There is no room with this name.");

        // Two ask for the last place at once.
        var seventh = friends.Add("Seventh");
        friends[4].Client.Leave();
        friends.Until(() => friends[0].Client.Players.Count == 4);
        sixth.Client.Join("Home");
        seventh.Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 5 && sixth.Told(What.Refused).Concat(seventh.Told(What.Refused)).Count() == 1);

        // Once the race has begun, others can meet under that name.
        friends[0].Client.Load();
        friends.Until(() => friends[0].Told(What.Load).Any());
        friends[4].Client.Join("Home");
        friends.Until(() => friends[4].Told(What.Refused).Contains("This race has begun already."));
        friends.Until(() => friends[4].Client.Rooms.Count == 0);
        friends[4].Client.Open("Home");
        friends.Until(() => friends[4].Client.Stage == Stage.Room);
    }

    [Fact]
    public void Names_show_what_they_are_and_the_newest_rooms_come_first()
    {
        using var friends = new Friends(4, null);
        foreach (var (i, name) in new[] { "Attic", " Cel\u200blar\n", "atti\u202ec" }.Index())
        {
            friends[i].Client.Name = "A\u200b\nda";
            friends[i].Client.Open(name);
            friends.Until(() => friends[i].Client.Stage == Stage.Room || friends[i].Told(What.Refused).Any());
        }

        Assert.Equal(Stage.Lobby, friends[2].Client.Stage);
        Assert.Equal("Ada", friends[1].Client.Players.Single().Name);
        friends.Until(() => friends[3].Client.Rooms.Count == 2);
        Assert.Equal(["Cellar", "Attic"], friends[3].Client.Rooms.Select(room => room.Name));
    }

    /// <summary>A service may have more rooms than it can tell at once.</summary>
    [Fact]
    public void Whoever_looks_for_a_room_finds_it_among_any_number()
    {
        using var friends = new Friends(1, mostOfAddress: 500);
        using var link = new Link(friends.Port, OperatingSystem.IsMacOS() ? "127.0.0.1" : "127.0.0.2");
        var far = friends.Add("Far", link.Port).Client;
        far.Open("Elsewhere");
        friends.Until(() => far.Stage == Stage.Room);
        for (var i = 0; i < 50; i++)
            friends.Add("Player").Client.Open($"{i} {new string('龟', 20)}");
        var late = friends.Add("Late").Client;
        friends.Until(() => late.Rooms.Count > 5);
        Assert.DoesNotContain("Home", late.Rooms.Select(room => room.Name));
        // Nobody's many rooms hide those of others.
        Assert.True(OperatingSystem.IsMacOS() || late.Rooms.Any(room => room.Name == "Elsewhere"));

        late.Sought = "hom";
        friends.Until(() => late.Rooms is [{ Name: "Home", Players: 1 }, ..]);
    }

    /// <summary>The own clock may have run for hours longer than the service's.</summary>
    [Fact]
    public void Who_comes_in_as_the_race_starts_waits_for_the_shared_clock()
    {
        using var friends = new Friends(1);
        using var link = new Link(friends.Port) { Delay = 0.2 };
        var late = friends.Add("Late", link.Port).Client;
        late.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 2);
        friends[0].Client.Load();
        friends.Until(() => late.IsLoading);
        Assert.Equal(late.Begun, late.Time);
        friends.Until(() => late.Time > late.Begun);
    }

    /// <summary>The host may be out for a moment.</summary>
    [Fact]
    public void Whoever_has_opened_a_room_leads_it_again()
    {
        using var friends = new Friends(3);
        // From the same address, where nobody else comes in for a minute.
        friends[0].Client.SendOut(3);
        friends.Until(() => friends[2].Client.Stage == Stage.Lobby);
        friends[0].Client.Leave();
        friends.Until(() => friends[1].Client is { IsMaster: true, IsHost: false });
        friends[0].Client.Join("Home");
        friends.Until(() => friends[0].Client.IsHost && !friends[1].Client.IsMaster);
    }

    /// <summary>The player is back before the service misses the game that was closed.</summary>
    [Fact]
    public void A_host_whose_goodbye_got_lost_leads_the_room_again()
    {
        using var friends = new Friends(1, null);
        using var link = new Link(friends.Port);
        var before = friends.Add("Host", link.Port).Client;
        before.Open("Home");
        friends.Until(() => before.IsHost);
        friends[0].Client.Join("Home");
        friends.Until(() => friends[0].Client.Stage == Stage.Room);

        link.Loss = 1;
        before.Leave();
        var after = friends.Add("Host").Client;
        after.Join("Home");
        friends.Until(() => after.IsHost);
    }

    /// <summary>The service may not have heard yet that the player is out.</summary>
    [Fact]
    public void Whoever_leaves_on_a_broken_line_comes_into_another_room()
    {
        using var friends = new Friends(1);
        using var link = new Link(friends.Port);
        var (far, garden) = (friends.Add("Far", link.Port), friends.Add("Gardener"));
        garden.Client.Open("Garden");
        far.Client.Join("Home");
        friends.Until(() => far.Client.Stage == Stage.Room && garden.Client.Stage == Stage.Room);

        link.Loss = 1;
        far.Client.Leave();
        friends.Wait(0.1);
        link.Loss = 0;
        far.Client.Join("Garden");
        friends.Until(() => far.Client.Stage == Stage.Room && friends[0].Client.Players.Count == 1);
        Assert.Equal(["Gardener", "Far"], far.Client.Players.Select(player => player.Name));
    }

    /// <summary>Its own place would otherwise be taken for as long as the service waits for the game that has ended.</summary>
    [Fact]
    public void Whose_game_has_crashed_comes_back_into_a_full_room()
    {
        using var friends = new Friends(4);
        using var stranger = new Stranger(friends.Port, "Fifth", "Home");
        friends.Until(() => friends[0].Client.Players.Count == 5);
        stranger.Crash();
        friends.Wait(3);
        var after = friends.Add("Fifth").Client;
        after.Join("Home");
        friends.Until(() => after.Stage == Stage.Room && friends[0].Client.Players.Count == 5);
    }

    /// <summary>Whoever has opened the room has left it before.</summary>
    [Fact]
    public void Whose_game_has_crashed_alone_in_a_room_leads_it_again()
    {
        using var friends = new Friends(1);
        using var heir = new Stranger(friends.Port, "Heir");
        friends.Until(() => friends[0].Client.Players.Count == 2);
        friends[0].Client.Leave();
        friends.Wait(0.1);
        heir.Crash();
        friends.Wait(3);
        var after = friends.Add("Heir").Client;
        after.Join("Home");
        friends.Until(() => after.IsMaster);
    }

    /// <summary>A friend whose line broke can come back, and nobody is put out of a race.</summary>
    [Fact]
    public void A_room_that_was_full_opens_again_but_not_to_whom_its_host_has_sent_out()
    {
        if (OperatingSystem.IsMacOS())
            return;
        using var friends = new Friends(4);
        using var link = new Link(friends.Port, "127.0.0.2");
        var far = friends.Add("Far", link.Port);
        far.Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 5 && far.Client.Stage == Stage.Room);
        friends[0].Client.SendOut(5);
        friends.Until(() => far.Told(What.Left).SequenceEqual(["The host has sent you out of the room."]));
        friends[3].Client.Leave();
        friends.Until(() => friends[3].Client.Rooms is [{ Players: 3 }]);

        friends[3].Client.Join("Home");
        far.Client.Name = "Another";
        far.Client.Join("Home");
        friends.Until(() => far.Told(What.Refused).Any() && friends[3].Client.Stage == Stage.Room);

        friends[0].Client.Load();
        friends[0].Client.SendOut(2);
        friends[0].Client.SetRoom(new() { ["battlePoints"] = 4 });
        friends.Until(() => friends[0].Client.IsLoading);
        friends[0].Client.GoOn();
        friends.Until(() => friends[0].Client.Properties.Int("battlePoints") == 4);
        Assert.Equal(4, friends[0].Client.Players.Count);
    }

    /// <summary>Its network library goes on without it.</summary>
    [Fact]
    public void A_host_whose_game_hangs_keeps_nobody_waiting_for_ever()
    {
        using var friends = new Friends(1, null);
        using var host = new RoomClient($"127.0.0.1:{friends.Port}", _ => true);
        host.Open("Home");
        friends.Until(() =>
        {
            host.Poll();
            return host.Stage == Stage.Room;
        });
        friends[0].Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 2);

        friends.Wait(8);
        friends.Until(() => friends[0].Client.IsMaster);
    }

    [Theory]
    [InlineData("127.0.0.1:99999")]
    [InlineData("127.0.0.1:5000/")]
    [InlineData("no such place")]
    public void A_player_hears_that_an_address_leads_nowhere(string address)
    {
        using var client = new RoomClient(address, _ => throw new InvalidOperationException());
        for (var start = DateTime.Now; client.Trouble is null && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(10))
            client.Poll();
        Assert.StartsWith($"{address} can't be found.", client.Trouble);
    }
}
