using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Rondeva.Rooms;
using static Rondeva.Tests.Rooms.FalseService;

namespace Rondeva.Tests.Rooms;

/// <summary>Anybody at home can answer for a friend, and show the same rooms. Friends shall meet all the same.</summary>
[Collection(nameof(Strangers))]
public sealed class CopiedRooms
{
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
            var answer = Answer(question);
            // With a number by which the host knows nobody.
            forged = [.. answer[..^1], 1];
            service.SendUnconnectedMessage(answer, from);
            service.SendUnconnectedMessage(forged, from);
        };
        host.NetworkReceiveUnconnectedEvent += (from, _, _) => service.SendUnconnectedMessage(forged, from);
        host.ConnectionRequestEvent += request => request.Accept();
        host.PeerConnectedEvent += _ => isConnected = true;
        using var client = new RoomClient($"127.0.0.1:{home.LocalPort}", _ => { });
        GoOn(8, () => isConnected, client, home, service);
        home.Stop();
        service.Stop();
        Assert.True(isConnected);
    }

    /// <summary>Who sends them can write the host's address on each.</summary>
    [Theory]
    [InlineData(1)]
    // As long as a ping with a seal.
    [InlineData(11)]
    public void However_many_packets_come_from_an_address_its_answers_are_heard(int length)
    {
        using var service = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        using var client = new RoomClient($"127.0.0.1:{((IPEndPoint)service.Client.LocalEndPoint!).Port}", _ => { });
        var isFound = false;
        for (var start = DateTime.Now; !isFound && DateTime.Now - start < TimeSpan.FromSeconds(8); Thread.Sleep(5))
        {
            client.Poll();
            for (IPEndPoint? from = null; service.Available > 0;)
                if (service.Receive(ref from) is [Unconnected, .. var question])
                {
                    for (var i = 0; i < 200; i++)
                        service.Send([1, .. new byte[length - 1]], from);
                    service.Send([Unconnected, .. Answer(question)], from);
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
        listener.Lists(() => [new("Nest", 1)]);
        listener.Answers(What.Entered, () => [new(What.Refused) { Text = "Full" }]);
        other.ConnectionRequestEvent += request => request.Accept();
        other.PeerConnectedEvent += player =>
        {
            for (var first = 0; first < 50; first += 5)
                player.Say(new Message(What.RoomsListed) { Object = first, Rooms = [.. Enumerable.Range(first, 5).Select(i => new Listed($"{i}", 1))] });
        };
        listener.NetworkReceiveUnconnectedEvent += (from, question, _) =>
        {
            var answer = Answer(question);
            silent.ForEach(stranger => stranger.Send([Unconnected, .. answer], from));
            lure.SendUnconnectedMessage(answer, from);
        };
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        void Until(Func<bool> so) => GoOn(8, () =>
        {
            silent.ForEach(AnswerAll);
            return so();
        }, client, service, lure);

        Until(() => client.Rooms.Count == 51);
        Assert.Contains("Nest", client.Rooms.Take(2).Select(room => room.Name));
        var refused = "";
        client.Heard += news => refused = news.What == What.Refused ? news.Text : refused;
        client.Join("Nest");
        Until(() => refused != "");
        Assert.Equal("Full", refused);

        lure.DisconnectAll();
        Until(() => client.Rooms.Count == 1);
        Assert.Equal((Stage.Lobby, "Nest"), (client.Stage, client.Rooms.Single().Name));
        silent.ForEach(stranger => stranger.Dispose());
        service.Stop();
        lure.Stop();
    }

    /// <summary>Each has a room of that name. Whoever is asked first lets nobody in, and from a false room the player finds the way to the friend's.</summary>
    [Fact]
    public void Whoever_copies_a_room_keeps_nobody_out_of_it()
    {
        var (listener, other, asked) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener(), 0);
        var (service, copy, hosts) = (Anybody(listener), Anybody(other), new List<EventBasedLiteNetListener>());
        foreach (var one in new[] { listener, other })
        {
            one.Lists(() => [new("Home", 1)]);
            one.Answers(What.Entered, () =>
            {
                if (asked++ == 0)
                    return [new(What.Refused)];
                hosts.Add(one);
                return Welcome();
            });
        }
        // The copy keeps whoever has come.
        listener.Answers(What.Left, () => [new(What.Left)]);
        listener.Tells(copy);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { }) { LongRace = 1 };
        var heard = new List<What>();
        client.Heard += news => heard.Add(news.What);
        void Until(Func<bool> so) => GoOn(12, so, client, service, copy);

        Until(() => heard.Count(news => news == What.RoomsListed) >= 2);
        client.Join("Home");
        Until(() => client.Stage == Stage.Room || heard.Contains(What.Refused));
        Assert.Equal(Stage.Room, client.Stage);
        void ComeAgain()
        {
            heard.Clear();
            client.Leave();
            Until(() => heard.Contains(What.RoomsListed));
            client.Join("Home");
            Until(() => client.Stage == Stage.Room);
        }
        bool IsBack() => hosts.Contains(other) && hosts[^1] == listener;
        for (var start = DateTime.Now; !IsBack() && DateTime.Now - start < TimeSpan.FromSeconds(20);)
            ComeAgain();
        Assert.True(IsBack());

        // Nobody races in a false room for long. Many wait there for a friend.
        service.SendToAll(Stranger.Write(new(What.Load)), DeliveryMethod.ReliableOrdered);
        GoOn(1.5, () => false, client, service, copy);
        ComeAgain();
        Assert.Equal(listener, hosts[^1]);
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
            var answer = Answer(question);
            services[..there].FindAll(service => service.ConnectedPeersCount == 0).ForEach(service => service.SendUnconnectedMessage(answer, from));
        };
        for (var i = 0; i <= copies; i++)
        {
            var (listener, own) = (i == 0 ? first : i == copies ? friend : new(), new Listed($"{i}", 1));
            listener.Lists(() => [new("Home", 1), own]);
            services.Add(Anybody(listener));
        }
        friend.Answers(What.Entered, () => Welcome());
        using var client = new RoomClient($"127.0.0.1:{services[0].LocalPort}", _ => { });
        void Until(Func<bool> so) => GoOn(30, so, client, [.. services]);

        Until(() => client.Rooms.Count == copies + 1);
        there++;
        Until(() => client.Rooms.Count == copies + 2);
        client.Join("Home");
        Until(() => client.Stage == Stage.Room);
        Assert.Equal(Stage.Room, client.Stage);
        services.ForEach(service => service.Stop());
    }

    /// <summary>Each friend's device has a service of its own. Of those who look for the room, half would come into the one and half into the other.</summary>
    [Fact]
    public void A_room_that_is_open_on_a_friend_s_device_is_not_opened_once_more()
    {
        var (listener, other, refused) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener(), "");
        var (own, friend) = (Anybody(listener), Anybody(other));
        listener.Lists(() => []);
        other.Lists(() => [new("Home", 1)]);
        foreach (var one in new[] { listener, other })
            one.Answers(What.Opened, () => Welcome());
        listener.Tells(friend);
        using var client = new RoomClient($"127.0.0.1:{own.LocalPort}", _ => { });
        client.Heard += news => refused = news.What == What.Refused ? news.Text : refused;
        void Until(Func<bool> so) => GoOn(12, so, client, own, friend);
        Until(() => client.Rooms.Count == 1 && own.ConnectedPeersCount == 1);

        client.Create("home ", []);
        Until(() => refused != "" || client.Stage == Stage.Room);
        Assert.Equal(Stage.Lobby, client.Stage);
        Assert.StartsWith(Protocol.NameTaken, refused);

        // Anybody at home can list names, and keeps none from a player who insists.
        client.Create("home ", []);
        Until(() => client.Stage == Stage.Room);
        Assert.Equal(Stage.Room, client.Stage);
        own.Stop();
        friend.Stop();
    }

    /// <summary>Nobody would press what seems to have no place left.</summary>
    [Fact]
    public void Whoever_copies_a_room_makes_it_no_fuller()
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (one, another) = (Anybody(listener), Anybody(other));
        listener.Lists(() => [new("Hut", 5, true), new("Yard", 2, true)]);
        other.Lists(() => [new("Hut", 2, true), new("Yard", 5, true)]);
        listener.Tells(another);
        using var client = new RoomClient($"127.0.0.1:{one.LocalPort}", _ => { });
        GoOn(8, () => one.ConnectedPeersCount == 1 && another.ConnectedPeersCount == 1, client, one, another);
        GoOn(2, () => false, client, one, another);

        Assert.Equal([2, 2], client.Rooms.Select(room => room.Players));
        one.Stop();
        another.Stop();
    }

    /// <summary>
    /// The friends are on the way back there. While the player read that the room exists, they would go into the copy. A race that is soon over, as a
    /// stranger spoils it, makes no stranger of the friend.
    /// </summary>
    [Fact]
    public void Who_has_raced_on_the_own_device_opens_the_room_again_whoever_copies_it()
    {
        var (listener, other, heard) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener(), new List<What>());
        var (own, copy, isCopied) = (Anybody(listener), Anybody(other), false);
        listener.Lists(() => []);
        listener.Answers(What.Opened, () => [.. Welcome("Attic"), new(isCopied ? What.Removed : What.Load)]);
        other.Lists(() => [new("Attic", 1, true)]);
        listener.NetworkReceiveUnconnectedEvent += (from, question, _) =>
        {
            if (isCopied)
                copy.SendUnconnectedMessage(Answer(question), from);
        };
        for (var race = 1; race <= 3; race++)
        {
            using var client = new RoomClient($"127.0.0.1:{own.LocalPort}", _ => { }) { LongRace = 0.7 };
            client.Heard += news => heard.Add(news.What);
            GoOn(8, () => client.Stage == Stage.Lobby && copy.ConnectedPeersCount == (isCopied ? 1 : 0), client, own, copy);
            GoOn(0.5, () => false, client, own, copy);
            Assert.Empty(client.Rooms);
            client.Create("Attic", []);
            GoOn(8, () => client.Stage == Stage.Room || heard.Contains(What.Refused), client, own, copy);
            Assert.Equal(Stage.Room, client.Stage);
            GoOn(1, () => false, client, own, copy);
            isCopied = true;
        }
        own.Stop();
        copy.Stop();
    }

    /// <summary>Friends race in strangers' rooms too. What such a service calls its own would be taken for the friends' room, and hide that.</summary>
    [Fact]
    public void Where_a_player_has_raced_in_another_room_nobody_hides_the_friends_room()
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (friend, stranger) = (Anybody(listener), Anybody(other));
        var isOpen = false;
        listener.Lists(() => isOpen ? [new("Loft", 1, true)] : []);
        other.Lists(() => [new("Fun", 1, true)]);
        other.Answers(What.Entered, () => [.. Welcome("Loft"), new(What.Load)]);
        listener.Tells(stranger);
        using (var client = new RoomClient($"127.0.0.1:{friend.LocalPort}", _ => { }) { LongRace = 0.5 })
        {
            GoOn(8, () => client.Rooms.Count == 1, client, friend, stranger);
            client.Join("Fun");
            GoOn(8, () => client.Stage == Stage.Room, client, friend, stranger);
            GoOn(1, () => false, client, friend, stranger);
        }
        isOpen = true;
        using var again = new RoomClient($"127.0.0.1:{friend.LocalPort}", _ => { });
        GoOn(8, () => again.Rooms.Count == 2, again, friend, stranger);
        Assert.Contains("Loft", again.Rooms.Select(room => room.Name));
        friend.Stop();
        stranger.Stop();
    }

    /// <summary>Somebody lists a copy all the time, and friends press the name as soon as the host has opened the room, before that is listed. Or they meet elsewhere.</summary>
    [Theory]
    [InlineData("Porch", true)]
    [InlineData("Yard", false)]
    public void Whoever_presses_a_name_may_be_quicker_than_the_list_of_the_last_host(string name, bool isOpen)
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (host, elsewhere) = (Anybody(listener), Anybody(other));
        listener.Lists(() => []);
        listener.Answers(What.Entered, () => Welcome("Here"));
        other.Lists(() => [new(name, 1, true)]);
        other.Answers(What.Entered, () => Welcome("Elsewhere"));
        listener.Tells(elsewhere);
        RoomClient.Recall($"0 127.0.0.1 127.0.0.1 {host.LocalPort} {name}");
        using var client = new RoomClient($"127.0.0.1:{host.LocalPort}", _ => { });
        GoOn(30, () => client.Rooms.Count == 1, client, host, elsewhere);

        client.Join(name);
        GoOn(0.8, () => false, client, host, elsewhere);
        if (isOpen)
            host.FirstPeer.Say(new Message(What.RoomsListed) { Rooms = [new(name, 1, true)] });
        GoOn(8, () => client.Stage == Stage.Room, client, host, elsewhere);
        Assert.Equal(isOpen ? "Here" : "Elsewhere", client.RoomName);
        host.Stop();
        elsewhere.Stop();
    }

    /// <summary>It is on the friend's device, whose line may be gone just when all are back from a race.</summary>
    [Fact]
    public void Until_the_friend_is_found_again_nobody_else_shows_the_room()
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (friend, copy, isBack, raced) = (Anybody(listener), Anybody(other), false, "");
        listener.Lists(() => [new("Shed", 1, true)]);
        listener.Answers(What.Entered, () => [.. Welcome("Shed"), new(What.Load)]);
        other.Lists(() => [new("Shed", 1, true), new("Loft", 1, true)]);
        using (var client = new RoomClient($"127.0.0.1:{friend.LocalPort}", _ => { }) { LongRace = 0.5, Raced = race => raced = race })
        {
            GoOn(8, () => client.Rooms.Count == 1, client, friend, copy);
            client.Join("Shed");
            GoOn(8, () => client.Stage == Stage.Room, client, friend, copy);
            GoOn(1, () => false, client, friend, copy);
        }
        // A game that is started anew knows no more of a race in another room.
        RoomClient.Recall(raced.Replace("Shed", "Loft"));
        var device = new EventBasedLiteNetListener();
        // It has only just been started, and lets nobody in yet.
        var own = Anybody(device);
        device.Tells(copy);
        device.NetworkReceiveUnconnectedEvent += (from, question, _) =>
        {
            if (isBack)
                friend.SendUnconnectedMessage(Answer(question), from);
        };
        using var again = new RoomClient($"127.0.0.1:{own.LocalPort}", _ => { });
        GoOn(4, () => again.Rooms.Count > 0, again, friend, copy, own);
        Assert.Empty(again.Rooms);
        // Whoever types the name learns why nobody answers.
        var isRefused = false;
        again.Heard += news => isRefused |= news.What == What.Refused;
        again.Join("Shed");
        GoOn(2, () => isRefused, again, friend, copy, own);
        Assert.True(isRefused);
        isBack = true;
        GoOn(8, () => again.Rooms.Count > 0, again, friend, copy, own);
        Assert.Equal(1, friend.ConnectedPeersCount);
        friend.Stop();
        copy.Stop();
        own.Stop();
    }

    /// <summary>There nobody plays on the service's own device, and nobody else's room is shown.</summary>
    [Fact]
    public void After_a_race_on_a_server_the_room_is_seen_at_once()
    {
        var listener = new EventBasedLiteNetListener();
        var server = Anybody(listener);
        listener.Lists(() => [new("Barn", 1)]);
        listener.Answers(What.Entered, () => [.. Welcome("Barn"), new(What.Load)]);
        for (var race = 1; race <= 2; race++)
        {
            using var client = new RoomClient($"127.0.0.1:{server.LocalPort}", _ => { }) { LongRace = 0.5 };
            GoOn(4, () => client.Rooms.Count == 1, client, server);
            Assert.Single(client.Rooms);
            client.Join("Barn");
            GoOn(4, () => client.Stage == Stage.Room, client, server);
            GoOn(1, () => false, client, server);
        }
        server.Stop();
    }

    /// <summary>Nobody presses a room at the very moment at which it is seen.</summary>
    [Fact]
    public void Whoever_opens_and_closes_rooms_all_the_time_moves_no_others_from_under_the_pointer()
    {
        var (listener, moves, seen, told) = (new EventBasedLiteNetListener(), 0, "", 0.0);
        var service = Anybody(listener);
        listener.ConnectionRequestEvent += request => request.Accept();
        void List(int others) => service.SendToAll(
            Stranger.Write(new(What.RoomsListed) { Rooms = [.. Enumerable.Range(0, others).Select(i => new Listed($"{i}", 1)), new("Home", 1)] }), DeliveryMethod.ReliableOrdered);
        listener.PeerConnectedEvent += _ => List(0);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        GoOn(8, () => client.Rooms.Count == 1, client, service);
        // All is new at first.
        GoOn(3, () => false, client, service);
        GoOn(9, () =>
        {
            if (Uptime.Now - told > 1)
            {
                told = Uptime.Now;
                List(client.Rooms.Count == 1 ? 5 : 0);
            }
            var now = string.Join(' ', client.Rooms.Select(room => room.Name));
            moves += now == seen ? 0 : 1;
            seen = now;
            return false;
        }, client, service);
        service.Stop();
        Assert.InRange(moves, 2, 4);
    }

    /// <summary>It would pass everything on, and fall silent in the middle of the race.</summary>
    /// <param name="isVisitors">Somebody has opened the copy on another friend's device, which was there first.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_copies_a_friend_s_room_is_not_asked_first(bool isVisitors)
    {
        var (listener, other, asked) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener(), new List<string>());
        var (service, copy) = (Anybody(listener), Anybody(other));
        foreach (var (one, name) in new[] { (listener, "friend"), (other, "copy") })
        {
            one.Lists(() => []);
            one.Answers(What.Entered, () =>
            {
                asked.Add(name);
                return [];
            });
        }
        listener.Tells(copy);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        void Until(Func<bool> so) => GoOn(12, so, client, service, copy);
        void Wait(double seconds) => GoOn(seconds, () => false, client, service, copy);

        Until(() => service.ConnectedPeersCount + copy.ConnectedPeersCount == 2 && client.Stage == Stage.Lobby);
        Wait(2.5);
        void List(LiteNetManager by, bool isOfHere) =>
            by.SendToAll(Stranger.Write(new(What.RoomsListed) { Rooms = [new("Home", 1, isOfHere)] }), DeliveryMethod.ReliableOrdered);
        List(isVisitors ? copy : service, !isVisitors);
        Until(() => client.Rooms.Count == 1);
        List(isVisitors ? service : copy, true);
        Wait(0.3);
        client.Join("Home");
        Until(() => asked.Count > 0);
        Assert.Equal("friend", asked[0]);
        service.Stop();
        copy.Stop();
    }

    /// <summary>Strangers can take the last places in the friends' room just when a player asks, and show a copy of it. The host needs a while to send them out.</summary>
    /// <param name="full">So many times the player hears there that the room is.</param>
    [Theory]
    [InlineData(2, "friend")]
    // Anybody can say so, and keep the player from the friends.
    [InlineData(int.MaxValue, "copy")]
    public void Where_a_room_is_full_the_player_waits_for_a_place_before_asking_others(int full, string entered)
    {
        var (listener, other, hosts) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener(), new List<string>());
        var (service, copy) = (Anybody(listener), Anybody(other));
        foreach (var (one, name) in new[] { (listener, "friend"), (other, "copy") })
        {
            one.Lists(() => [new("Home", 5, one == listener)]);
            one.Answers(What.Entered, () =>
            {
                if (one == listener && full-- > 0)
                    return [new(What.Refused) { Text = Protocol.Full }];
                hosts.Add(name);
                return Welcome();
            });
        }
        listener.Tells(copy);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { }) { FullPatience = 4 };
        void Until(Func<bool> so) => GoOn(12, so, client, service, copy);
        Until(() => service.ConnectedPeersCount + copy.ConnectedPeersCount == 2 && client.Rooms.Count == 1);
        GoOn(0.5, () => false, client, service, copy);
        client.Join("Home");
        Until(() => client.Stage == Stage.Room);
        Assert.Equal([entered], hosts);
        service.Stop();
        copy.Stop();
    }
}
