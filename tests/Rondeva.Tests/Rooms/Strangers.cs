using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>Anybody can reach a service, and pass for one at home. Friends shall not notice.</summary>
[Collection(nameof(Strangers))]
public sealed class Strangers
{
    /// <summary>What questions and their answers begin with.</summary>
    const byte Unconnected = 9;

    /// <summary>Friends would never find a free place. But they may be behind the same address as a stranger.</summary>
    [Fact]
    public void The_more_are_sent_out_the_longer_waits_whoever_comes_from_there_and_yet_comes_in()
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

    /// <summary>They need nothing else to keep out all who share their address.</summary>
    [Fact]
    public void Whoever_only_waits_in_the_lobby_of_a_crowded_address_makes_way()
    {
        using var friends = new Friends(1, null, roomsOfAddress: 0, stay: 0);
        friends.Add("Late");
        friends.Until(() => friends[0].Told(What.Lost).Any());
    }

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
        friends[0].Client.Create("Home", []);
        friends.Until(() => friends[0].Client.Stage == Stage.Room);

        friend.Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 2);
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

    /// <summary>The network library believes both: "I don't know you", and that somebody leaves.</summary>
    [Fact]
    public void Nobody_can_speak_for_another()
    {
        using var friends = new Friends(1);
        using var link = new Link(friends.Port);
        var far = friends.Add("Far", link.Port);
        link.Forge(15, 1);
        link.Forge([15, 1, .. new byte[8]]);
        friends.Wait(0.3);
        far.Client.Join("Home");
        friends.Until(() => far.Client.Stage == Stage.Room);
    }

    /// <summary>Anybody can write a friend's address on any number of questions. Those of the friend are heard all the same.</summary>
    [Theory]
    [InlineData(5, true)]
    [InlineData(0, false)]
    public void Whoever_repeats_what_only_the_own_address_was_told_is_counted_apart(long told, bool isKnown)
    {
        byte[] packet = [Unconnected, .. Finder.Question(1, told)];
        var (from, length, known) = (new IPEndPoint(IPAddress.Loopback, 1), packet.Length, !isKnown);
        new Seal(_ => 5, (_, isKnown) => known = isKnown).ProcessInboundPacket(ref from, ref packet, ref length);
        Assert.Equal(isKnown, known);
    }

    /// <summary>As OpenSSL reckons it. With a fault in it others might guess the numbers.</summary>
    [Fact]
    public void The_number_of_an_address_is_its_SipHash() =>
        Assert.Equal(0x3A74E2C1363212DE, new Doorman([.. Enumerable.Range(0, 16).Select(part => (byte)part)]).NumberOf(new(IPAddress.Loopback, 50000)));

    /// <summary>
    /// Hundreds of pings fit into a packet, and each would be answered. Parts of long messages that are never finished would fill the
    /// memory, and a single empty one ended the game of whoever heard it.
    /// </summary>
    [Theory]
    [InlineData(true, 13, 2, 0, 0, 7, 4, 0, 3, 0, 0, 0)]
    [InlineData(false, 13, 2, 0, 0, 7, 3, 0, 4, 1, 0)]
    [InlineData(false, 13, 3, 0, 13, 0, 0)]
    [InlineData(false, 13, 10, 0, 0x81, 0, 0, 0, 0, 0, 0, 0, 1, 0)]
    [InlineData(false, 0x81, 0, 0, 0, 0, 0, 0, 0, 1, 0)]
    public void Only_short_messages_and_receipts_come_together(bool isHeard, params int[] said)
    {
        byte[] packet = [.. said.Select(part => (byte)part), .. new byte[8]];
        var (from, length) = (new IPEndPoint(IPAddress.Loopback, 1), packet.Length);
        new Seal(_ => 0).ProcessInboundPacket(ref from, ref packet, ref length);
        Assert.Equal(isHeard ? said.Length : 0, length);
    }

    /// <summary>The network library forgets it after 8 s. Whoever came back just then filled its memory for good.</summary>
    [Theory]
    [InlineData(6000, true)]
    [InlineData(7900, false)]
    public void Nobody_comes_back_while_the_last_connection_is_being_forgotten(float away, bool isHeard)
    {
        var seal = new Seal(_ => 0);
        var service = new LiteNetManager(new EventBasedLiteNetListener(), seal) { DisconnectTimeout = 8000 };
        Assert.True(service.StartInManualMode(0));
        var player = service.Connect(new IPEndPoint(IPAddress.Loopback, 9), "")!;
        service.DisconnectPeerForce(player);
        service.ManualUpdate(away);

        byte[] packet = [5, .. new byte[11]];
        var (from, length) = ((IPEndPoint)player, packet.Length);
        seal.ProcessInboundPacket(ref from, ref packet, ref length);
        Assert.Equal(isHeard, length > 0);
        service.Stop();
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
        for (; friends[0].Client.Players.Count == 5 && sent < 1400; sent++)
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

    /// <summary>Anybody can write another's address on a packet.</summary>
    [Fact]
    public void An_address_that_has_not_asked_hears_nothing_long()
    {
        using var friends = new Friends(1);
        using var stranger = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var listener = new EventBasedLiteNetListener();
        var forger = new LiteNetManager(listener, new Seal(_ => 12345, askedWith: _ => 0)) { MaxConnectAttempts = 1 };
        var connected = false;
        listener.PeerConnectedEvent += _ => connected = true;
        forger.Start(0);
        forger.Connect(new IPEndPoint(IPAddress.Loopback, friends.Port), "");
        for (var length = 1; length <= Protocol.QuestionLength; length++)
            stranger.Send([Unconnected, .. Finder.Question(0)[..(length - 1)]], new IPEndPoint(IPAddress.Loopback, friends.Port));
        friends.Wait(0.3);
        forger.PollEvents();
        Assert.False(connected);
        Assert.Equal(0, stranger.Available);

        // The whole question is answered, by no more than was asked.
        stranger.Send([Unconnected, .. Finder.Question(0)], new IPEndPoint(IPAddress.Loopback, friends.Port));
        friends.Until(() => stranger.Available > 0);
        Assert.InRange(stranger.Available, 1, Protocol.QuestionLength + 1);
        forger.Stop();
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

    /// <summary>A neighbour may share the friends' address. Nobody can know all who flood from a thousand ports.</summary>
    [Theory]
    [InlineData(2000, false)]
    [InlineData(1, true)]
    public void A_flood_keeps_few_others_out(int ports, bool isFromThere)
    {
        var shares = new Shares(1, 0);
        for (var packet = 0; packet < 2000; packet++)
            shares.Covers(new(IPAddress.Loopback, 1000 + packet % ports));
        var others = Enumerable.Range(1, 50).Select(other => new IPEndPoint(isFromThere ? IPAddress.Loopback : new([10, 0, 0, (byte)other]), other));
        Assert.InRange(others.Count(shares.Covers), 20, 50);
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

    /// <summary>Whoever is in the home network can pass for a service.</summary>
    /// <summary>However much of it others have read.</summary>
    static byte[] Whole(NetPacketReader question) => question.RawData[question.UserDataOffset..][..Protocol.QuestionLength];

    internal static LiteNetManager Anybody(EventBasedLiteNetListener listener)
    {
        var service = new LiteNetManager(listener, new Seal(_ => 0)) { UnconnectedMessagesEnabled = true };
        listener.NetworkReceiveUnconnectedEvent += (from, question, _) => service.SendUnconnectedMessage([.. BitConverter.GetBytes(Protocol.Answer), .. Whole(question)[sizeof(int)..12], .. new byte[12]], from);
        service.Start(0);
        return service;
    }

    /// <summary>Whoever does no more than that lets nobody in.</summary>
    static void AnswerAll(UdpClient stranger)
    {
        for (IPEndPoint? from = null; stranger.Available > 0;)
            if (stranger.Receive(ref from) is [Unconnected, _, _, _, _, .. var question])
                stranger.Send([Unconnected, .. BitConverter.GetBytes(Protocol.Answer), .. question], from);
    }

    /// <summary>Each word takes a moment, so the game would stand still.</summary>
    [Fact]
    public void Nobody_listens_to_a_service_that_never_stops_talking()
    {
        var (listener, faults, isOpen) = (new EventBasedLiteNetListener(), 0, false);
        var service = Anybody(listener);
        listener.ConnectionRequestEvent += request => request.Accept();
        listener.PeerConnectedEvent += player =>
        {
            player.Send([(byte)What.RoomsListed, 0, 0], DeliveryMethod.ReliableOrdered);
            isOpen = true;
        };
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { }) { Failed = _ => faults++ };
        for (var start = DateTime.Now; client.Stage != Stage.Offline && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            service.PollEvents();
            for (var i = 0; isOpen && i < 1000; i++)
                service.SendToAll([(byte)What.Refused], DeliveryMethod.ReliableOrdered);
            client.Poll();
        }
        service.Stop();
        Assert.Equal(Stage.Offline, client.Stage);
        // Each of them is a page in the log.
        Assert.InRange(faults, 1, 100);
    }

    /// <summary>While a race is loaded, messages are only looked at and put aside. Nothing would catch a fault there.</summary>
    [Fact]
    public void An_empty_message_ends_no_game()
    {
        var (listener, faults) = (new EventBasedLiteNetListener(), 0);
        var service = Anybody(listener);
        listener.ConnectionRequestEvent += request => request.Accept();
        listener.PeerConnectedEvent += player => player.Send([(byte)What.RoomsListed, 0, 0], DeliveryMethod.ReliableOrdered);
        listener.NetworkReceiveEvent += (player, asked, _) =>
        {
            if (asked.PeekByte() != (byte)What.Entered)
                return;
            // A room without rules, in which a race begins.
            player.Send([(byte)What.PlayerCame, .. new byte[14]], DeliveryMethod.ReliableOrdered);
            player.Send([(byte)What.Entered, .. new byte[6]], DeliveryMethod.ReliableOrdered);
            player.Send([(byte)What.Load, .. new byte[10]], DeliveryMethod.ReliableOrdered);
        };
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { }) { Failed = _ => faults++ };
        client.Heard += news =>
        {
            if (news.What == What.Lobby)
                client.Join("");
        };
        for (var start = DateTime.Now; faults == 0 && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            service.PollEvents();
            client.Poll();
            if (client.IsLoading)
                service.SendToAll([], DeliveryMethod.Unreliable);
        }
        service.Stop();
        Assert.NotEqual(0, faults);
    }

    /// <summary>A page with the stranger's own words would come back however often the player leaves it.</summary>
    [Fact]
    public void Nobody_is_refused_who_has_not_asked()
    {
        var (listener, heard) = (new EventBasedLiteNetListener(), new List<What>());
        var service = Anybody(listener);
        listener.ConnectionRequestEvent += request => request.Accept();
        listener.PeerConnectedEvent += player =>
        {
            foreach (var word in new[] { What.RoomsListed, What.Refused, What.RoomsListed })
                player.Send(Stranger.Write(new(word)), DeliveryMethod.ReliableOrdered);
        };
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        client.Heard += news => heard.Add(news.What);
        for (var start = DateTime.Now; heard.Count < 3 && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            service.PollEvents();
            client.Poll();
        }
        service.Stop();
        Assert.Equal([What.Lobby, What.RoomsListed, What.RoomsListed], heard);
    }

    /// <summary>The network library then opens no way there.</summary>
    [Fact]
    public void Whoever_wants_to_come_to_a_player_ends_no_game()
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (service, stranger) = (Anybody(listener), Anybody(other));
        var (game, question) = (new IPEndPoint(0, 0), Array.Empty<byte>());
        listener.NetworkReceiveUnconnectedEvent += (from, said, _) => (game, question) = (from, Whole(said));
        listener.ConnectionRequestEvent += request => request.Accept();
        listener.PeerConnectedEvent += player => player.Send([(byte)What.RoomsListed, 0, 0], DeliveryMethod.ReliableOrdered);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        for (var start = DateTime.Now; client.Stage != Stage.Lobby && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            service.PollEvents();
            client.Poll();
        }

        var isAsked = false;
        other.NetworkReceiveUnconnectedEvent += (_, _, _) => isAsked = true;
        byte[] answer = [.. BitConverter.GetBytes(Protocol.Answer), .. question[sizeof(int)..]];
        stranger.SendUnconnectedMessage(answer, game);
        for (var start = DateTime.Now; !isAsked && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            client.Poll();
            stranger.PollEvents();
        }

        // The game goes to the stranger, too, as soon as it has heard this.
        client.Heard += _ =>
        {
            stranger.Connect(game, "");
            Thread.Sleep(100);
        };
        service.SendToAll([(byte)What.RoomsListed, 0, 0], DeliveryMethod.ReliableOrdered);
        Thread.Sleep(100);
        client.Poll();
        Assert.Equal(Stage.Lobby, client.Stage);
        service.Stop();
        stranger.Stop();
    }

    /// <summary>All in one frame: the way is lost, so the game lets go of it, another service speaks, and a third one answers.</summary>
    [Fact]
    public void Whoever_speaks_when_the_way_is_lost_ends_no_game()
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (service, stranger) = (Anybody(listener), Anybody(other));
        using var third = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var (game, question) = (new IPEndPoint(0, 0), Array.Empty<byte>());
        listener.NetworkReceiveUnconnectedEvent += (from, said, _) => (game, question) = (new(from.Address, from.Port), Whole(said));
        listener.ConnectionRequestEvent += request => request.Accept();
        other.ConnectionRequestEvent += request => request.Accept();
        listener.PeerConnectedEvent += player => player.Send(Stranger.Write(new(What.RoomsListed)), DeliveryMethod.ReliableOrdered);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        client.Heard += news =>
        {
            if (news.What == What.Lost)
                client.Dispose();
        };
        void Play(Func<bool> isOver)
        {
            for (var start = DateTime.Now; !isOver() && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
            {
                service.PollEvents();
                stranger.PollEvents();
                client.Poll();
            }
        }
        byte[] Answer() => [.. BitConverter.GetBytes(Protocol.Answer), .. question[sizeof(int)..]];

        Play(() => client.Stage == Stage.Lobby);
        stranger.SendUnconnectedMessage(Answer(), game);
        Play(() => stranger.ConnectedPeersCount > 0);
        third.Send([Unconnected, .. Answer()], game);
        Play(() => third.Available > 0);
        Assert.Equal(1, stranger.ConnectedPeersCount);
        AnswerAll(third);
        service.DisconnectAll();
        Thread.Sleep(100);
        stranger.SendToAll(Stranger.Write(new(What.RoomsListed)), DeliveryMethod.ReliableOrdered);
        Thread.Sleep(400);
        client.Poll();

        Assert.Equal(Stage.Offline, client.Stage);
        service.Stop();
        stranger.Stop();
    }

    /// <summary>A question to all at home is heard by all, and anybody can write the host's address on a packet.</summary>
    [Fact]
    public void Whoever_answers_for_another_hides_nobody_s_room()
    {
        var (all, host) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (home, service) = (new LiteNetManager(all) { UnconnectedMessagesEnabled = true }, Anybody(host));
        home.Start(0);
        var (forged, isConnected) = (Array.Empty<byte>(), false);
        all.NetworkReceiveUnconnectedEvent += (from, question, _) =>
        {
            byte[] answer = [.. BitConverter.GetBytes(Protocol.Answer), .. question.GetRemainingBytes()[sizeof(int)..]];
            // With a number by which the host knows nobody.
            forged = [.. answer[..^1], 1];
            service.SendUnconnectedMessage(answer, from);
            service.SendUnconnectedMessage(forged, from);
        };
        host.NetworkReceiveUnconnectedEvent += (from, _, _) => service.SendUnconnectedMessage(forged, from);
        host.ConnectionRequestEvent += request => request.Accept();
        host.PeerConnectedEvent += _ => isConnected = true;
        using var client = new RoomClient($"127.0.0.1:{home.LocalPort}", _ => { });
        for (var start = DateTime.Now; !isConnected && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            home.PollEvents();
            service.PollEvents();
            client.Poll();
        }
        home.Stop();
        service.Stop();
        Assert.True(isConnected);
    }

    /// <summary>Who sends them can write the host's address on each.</summary>
    [Fact]
    public void However_many_packets_come_from_an_address_its_answers_are_heard()
    {
        using var service = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        using var client = new RoomClient($"127.0.0.1:{((IPEndPoint)service.Client.LocalEndPoint!).Port}", _ => { });
        var isFound = false;
        for (var start = DateTime.Now; !isFound && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            client.Poll();
            for (IPEndPoint? from = null; service.Available > 0;)
                if (service.Receive(ref from) is [Unconnected, _, _, _, _, .. var question])
                {
                    for (var i = 0; i < 200; i++)
                        service.Send([1], from);
                    service.Send([Unconnected, .. BitConverter.GetBytes(Protocol.Answer), .. question], from);
                }
                else
                    isFound = true;
        }
        Assert.True(isFound);
    }

    /// <summary>Some let nobody in, and one has rooms without end until it hangs up.</summary>
    [Fact]
    public void Whoever_else_answers_at_home_a_player_finds_the_friends_room()
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (service, lure) = (Anybody(listener), Anybody(other));
        var silent = Enumerable.Range(0, 20).Select(_ => new UdpClient(new IPEndPoint(IPAddress.Loopback, 0))).ToList();
        listener.ConnectionRequestEvent += request => request.Accept();
        other.ConnectionRequestEvent += request => request.Accept();
        listener.PeerConnectedEvent += player => player.Send(Stranger.Write(new(What.RoomsListed) { Rooms = [new("Home", 1)] }), DeliveryMethod.ReliableOrdered);
        other.PeerConnectedEvent += player =>
        {
            for (var first = 0; first < 50; first += 5)
                player.Send(Stranger.Write(new(What.RoomsListed) { Object = first, Rooms = [.. Enumerable.Range(first, 5).Select(i => new Listed($"{i}", 1))] }), DeliveryMethod.ReliableOrdered);
        };
        listener.NetworkReceiveEvent += (player, asked, _) =>
        {
            if (asked.PeekByte() == (byte)What.Entered)
                player.Send(Stranger.Write(new(What.Refused) { Text = "Full" }), DeliveryMethod.ReliableOrdered);
        };
        listener.NetworkReceiveUnconnectedEvent += (from, question, _) =>
        {
            byte[] answer = [.. BitConverter.GetBytes(Protocol.Answer), .. Whole(question)[sizeof(int)..]];
            silent.ForEach(stranger => stranger.Send([Unconnected, .. answer], from));
            lure.SendUnconnectedMessage(answer, from);
        };
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        void Play(double seconds, Func<bool> isOver)
        {
            for (var playing = Stopwatch.StartNew(); playing.Elapsed.TotalSeconds < seconds && !isOver(); Thread.Sleep(5))
            {
                service.PollEvents();
                lure.PollEvents();
                silent.ForEach(AnswerAll);
                client.Poll();
            }
        }

        Play(8, () => client.Rooms.Count == 51);
        Assert.Contains("Home", client.Rooms.Take(2).Select(room => room.Name));
        var refused = "";
        client.Heard += news => refused = news.What == What.Refused ? news.Text : refused;
        client.Join("Home");
        Play(8, () => refused != "");
        Assert.Equal("Full", refused);

        lure.DisconnectAll();
        Play(8, () => client.Rooms.Count == 1);
        Assert.Equal((Stage.Lobby, "Home"), (client.Stage, client.Rooms.Single().Name));
        silent.ForEach(stranger => stranger.Dispose());
        service.Stop();
        lure.Stop();
    }

    /// <summary>Each has a room of that name. Whoever is asked first lets nobody in, and from a false room the player finds the way to the friend's.</summary>
    [Fact]
    public void Whoever_copies_a_room_keeps_nobody_out_of_it()
    {
        var (listener, other, asked) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener(), 0);
        var (service, copy, hosts) = (Anybody(listener), Anybody(other), new HashSet<object>());
        foreach (var one in new[] { listener, other })
        {
            one.ConnectionRequestEvent += request => request.Accept();
            one.PeerConnectedEvent += player => player.Send(Stranger.Write(new(What.RoomsListed) { Rooms = [new("Home", 1)] }), DeliveryMethod.ReliableOrdered);
            one.NetworkReceiveEvent += (player, said, _) =>
            {
                var wish = (What)said.PeekByte();
                if (wish == What.Entered && asked++ > 0)
                    hosts.Add(one);
                Message[] answer = wish switch
                {
                    What.Entered when asked == 1 => [new(What.Refused)],
                    What.Entered => [new(What.PlayerCame) { Player = 1 }, new(What.Entered) { Player = 1 }],
                    // The copy keeps whoever has come.
                    What.Left when one == listener => [new(What.Left)],
                    _ => [],
                };
                foreach (var word in answer)
                    player.Send(Stranger.Write(word), DeliveryMethod.ReliableOrdered);
            };
        }
        listener.NetworkReceiveUnconnectedEvent += (from, question, _) =>
            copy.SendUnconnectedMessage([.. BitConverter.GetBytes(Protocol.Answer), .. Whole(question)[sizeof(int)..]], from);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        var heard = new List<What>();
        client.Heard += news => heard.Add(news.What);
        void Play(Func<bool> isOver)
        {
            for (var start = DateTime.Now; !isOver() && DateTime.Now - start < TimeSpan.FromSeconds(12); Thread.Sleep(5))
            {
                service.PollEvents();
                copy.PollEvents();
                client.Poll();
            }
        }

        Play(() => heard.Count(news => news == What.RoomsListed) >= 2);
        client.Join("Home");
        Play(() => client.Stage == Stage.Room || heard.Contains(What.Refused));
        Assert.Equal(Stage.Room, client.Stage);
        for (var start = DateTime.Now; hosts.Count < 2 && DateTime.Now - start < TimeSpan.FromSeconds(20);)
        {
            heard.Clear();
            client.Leave();
            Play(() => heard.Contains(What.RoomsListed));
            client.Join("Home");
            Play(() => client.Stage == Stage.Room);
        }
        Assert.Equal(2, hosts.Count);
        service.Stop();
        copy.Stop();
    }

    /// <summary>One device can take all free addresses of a home network, and be a service at each that never lets anybody in.</summary>
    [Fact]
    public void However_many_copy_a_room_the_player_comes_into_the_friend_s()
    {
        const int copies = 52;
        var (services, first, friend) = (new List<LiteNetManager>(), new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var there = copies;
        first.NetworkReceiveUnconnectedEvent += (from, question, _) =>
        {
            byte[] answer = [.. BitConverter.GetBytes(Protocol.Answer), .. Whole(question)[sizeof(int)..]];
            services[..there].FindAll(service => service.ConnectedPeersCount == 0).ForEach(service => service.SendUnconnectedMessage(answer, from));
        };
        for (var i = 0; i <= copies; i++)
        {
            var (listener, own) = (i == 0 ? first : i == copies ? friend : new(), new Listed($"{i}", 1));
            listener.ConnectionRequestEvent += request => request.Accept();
            listener.PeerConnectedEvent += player => player.Send(Stranger.Write(new(What.RoomsListed) { Rooms = [new("Home", 1), own] }), DeliveryMethod.ReliableOrdered);
            services.Add(Anybody(listener));
        }
        friend.NetworkReceiveEvent += (player, said, _) =>
        {
            if (said.PeekByte() != (byte)What.Entered)
                return;
            foreach (var word in new Message[] { new(What.PlayerCame) { Player = 1 }, new(What.Entered) { Player = 1 } })
                player.Send(Stranger.Write(word), DeliveryMethod.ReliableOrdered);
        };
        using var client = new RoomClient($"127.0.0.1:{services[0].LocalPort}", _ => { });
        void Play(Func<bool> isOver)
        {
            for (var start = DateTime.Now; !isOver() && DateTime.Now - start < TimeSpan.FromSeconds(30); Thread.Sleep(5))
            {
                services.ForEach(service => service.PollEvents());
                client.Poll();
            }
        }

        Play(() => client.Rooms.Count == copies + 1);
        there++;
        Play(() => client.Rooms.Count == copies + 2);
        client.Join("Home");
        Play(() => client.Stage == Stage.Room);
        Assert.Equal(Stage.Room, client.Stage);
        services.ForEach(service => service.Stop());
    }

    /// <summary>It would pass everything on, and fall silent in the middle of the race.</summary>
    [Fact]
    public void Whoever_lists_a_friend_s_room_later_is_not_asked_first()
    {
        var (listener, other, asked) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener(), new List<string>());
        var (service, copy) = (Anybody(listener), Anybody(other));
        foreach (var (one, name) in new[] { (listener, "friend"), (other, "copy") })
        {
            one.ConnectionRequestEvent += request => request.Accept();
            one.PeerConnectedEvent += player => player.Send(Stranger.Write(new(What.RoomsListed)), DeliveryMethod.ReliableOrdered);
            one.NetworkReceiveEvent += (_, said, _) =>
            {
                if (said.PeekByte() == (byte)What.Entered)
                    asked.Add(name);
            };
        }
        listener.NetworkReceiveUnconnectedEvent += (from, question, _) =>
            copy.SendUnconnectedMessage([.. BitConverter.GetBytes(Protocol.Answer), .. Whole(question)[sizeof(int)..]], from);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        void Play(double seconds, Func<bool> isOver)
        {
            for (var start = DateTime.Now; !isOver() && DateTime.Now - start < TimeSpan.FromSeconds(seconds); Thread.Sleep(5))
            {
                service.PollEvents();
                copy.PollEvents();
                client.Poll();
            }
        }

        Play(12, () => service.ConnectedPeersCount + copy.ConnectedPeersCount == 2 && client.Stage == Stage.Lobby);
        Play(2.5, () => false);
        var rooms = Stranger.Write(new(What.RoomsListed) { Rooms = [new("Home", 1)] });
        service.SendToAll(rooms, DeliveryMethod.ReliableOrdered);
        Play(12, () => client.Rooms.Count == 1);
        copy.SendToAll(rooms, DeliveryMethod.ReliableOrdered);
        Play(0.3, () => false);
        client.Join("Home");
        Play(12, () => asked.Count > 0);
        Assert.Equal("friend", asked[0]);
        service.Stop();
        copy.Stop();
    }

    [Fact]
    public void A_player_is_silent_until_the_service_has_spoken()
    {
        // Words that cross on the way can leave a player deaf for good.
        var (listener, heard, knocks) = (new EventBasedLiteNetListener(), 0, 0);
        var service = Anybody(listener);
        listener.ConnectionRequestEvent += request =>
        {
            knocks++;
            request.Accept();
        };
        listener.NetworkReceiveEvent += (_, _, method) => heard += method == DeliveryMethod.ReliableOrdered ? 1 : 0;
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        void Play(Func<bool> isOver)
        {
            for (var start = DateTime.Now; !isOver() && DateTime.Now - start < TimeSpan.FromSeconds(5); Thread.Sleep(5))
            {
                client.Poll();
                service.PollEvents();
            }
        }

        Play(() => service.ConnectedPeersCount > 0);
        var connected = DateTime.Now;
        Play(() => DateTime.Now - connected > TimeSpan.FromSeconds(0.3));
        Assert.Equal((Stage.Connecting, 0), (client.Stage, heard));

        // Where nobody ever speaks, there may be a better place to go.
        Play(() => knocks > 1);
        Assert.Equal((Stage.Connecting, 2), (client.Stage, knocks));
        Play(() => service.ConnectedPeersCount > 0);

        service.SendToAll([(byte)What.RoomsListed, 0, 0], DeliveryMethod.ReliableOrdered);
        Play(() => heard > 0);
        Assert.Equal((Stage.Lobby, 1), (client.Stage, heard));
        service.Stop();
    }
}
