using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Rondeva.Rooms;
using static Rondeva.Tests.Rooms.FalseService;

namespace Rondeva.Tests.Rooms;

/// <summary>Anybody at home can pass for a service. Friends shall meet all the same.</summary>
[Collection(nameof(Strangers))]
public sealed class FalseServices
{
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
        listener.Lists(() => []);
        listener.NetworkReceiveEvent += (player, asked, _) =>
        {
            if (asked.PeekByte() != (byte)What.Entered)
                return;
            // A room without rules, in which a race begins.
            player.Send([(byte)What.PlayerCame, .. new byte[14]], DeliveryMethod.ReliableOrdered);
            player.Send([(byte)What.Entered, .. new byte[6]], DeliveryMethod.ReliableOrdered);
            player.Send([(byte)What.Load, .. new byte[8]], DeliveryMethod.ReliableOrdered);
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
        listener.PeerConnectedEvent += player => player.Say(new(What.RoomsListed), new(What.Refused), new(What.RoomsListed));
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        client.Heard += news => heard.Add(news.What);
        GoOn(8, () => heard.Count == 3, client, service);
        service.Stop();
        Assert.Equal([What.Lobby, What.RoomsListed, What.RoomsListed], heard);
    }

    /// <summary>The network library then opens no way there.</summary>
    [Fact]
    public void Whoever_wants_to_come_to_a_player_ends_no_game()
    {
        var (listener, other) = (new EventBasedLiteNetListener(), new EventBasedLiteNetListener());
        var (service, stranger) = (Anybody(listener), Anybody(other));
        var (game, answer) = (new IPEndPoint(0, 0), Array.Empty<byte>());
        listener.NetworkReceiveUnconnectedEvent += (from, said, _) => (game, answer) = (from, Answer(said));
        listener.Lists(() => []);
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        GoOn(8, () => client.Stage == Stage.Lobby, client, service);

        var isAsked = false;
        other.NetworkReceiveUnconnectedEvent += (_, _, _) => isAsked = true;
        stranger.SendUnconnectedMessage(answer, game);
        GoOn(8, () => isAsked, client, stranger);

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
        var (game, answer) = (new IPEndPoint(0, 0), Array.Empty<byte>());
        listener.NetworkReceiveUnconnectedEvent += (from, said, _) => (game, answer) = (new(from.Address, from.Port), Answer(said));
        listener.Lists(() => []);
        other.ConnectionRequestEvent += request => request.Accept();
        using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { });
        client.Heard += news =>
        {
            if (news.What == What.Lost)
                client.Dispose();
        };
        void Until(Func<bool> so) => GoOn(8, so, client, service, stranger);

        Until(() => client.Stage == Stage.Lobby);
        stranger.SendUnconnectedMessage(answer, game);
        Until(() => stranger.ConnectedPeersCount > 0);
        third.Send([Unconnected, .. answer], game);
        Until(() => third.Available > 0);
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

    /// <summary>Whoever has the address of the host's device while that is away would later know what the player's packets to the host end with.</summary>
    [Fact]
    public void Each_time_a_game_asks_with_another_number()
    {
        var (listener, asked) = (new EventBasedLiteNetListener(), new HashSet<long>());
        var service = Anybody(listener);
        listener.NetworkReceiveUnconnectedEvent += (_, question, _) => asked.Add(BitConverter.ToInt64(question.RawData, question.UserDataOffset + sizeof(int)));
        foreach (var day in new[] { 1, 2 })
        {
            using var client = new RoomClient($"127.0.0.1:{service.LocalPort}", _ => { }, new byte[16]);
            GoOn(3, () => asked.Count == day, client, service);
        }
        service.Stop();
        Assert.Equal(2, asked.Count);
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
        void Until(Func<bool> so) => GoOn(5, so, client, service);

        Until(() => service.ConnectedPeersCount > 0);
        GoOn(0.3, () => false, client, service);
        Assert.Equal((Stage.Connecting, 0), (client.Stage, heard));

        // Where nobody ever speaks, there may be a better place to go.
        Until(() => knocks > 1);
        Assert.Equal((Stage.Connecting, 2), (client.Stage, knocks));
        Until(() => service.ConnectedPeersCount > 0);

        service.SendToAll([(byte)What.RoomsListed, 0, 0], DeliveryMethod.ReliableOrdered);
        Until(() => heard > 0);
        Assert.Equal((Stage.Lobby, 1), (client.Stage, heard));
        service.Stop();
    }

    /// <summary>On a slow line answers come after the next question, or the one after that. Whoever had the service's address before only knows the older ones.</summary>
    [Fact]
    public void A_slow_line_is_not_taken_for_a_service_that_is_gone()
    {
        var began = Uptime.Now;
        (double Trip, double HearsFor)[] kinds = [(1.2, 99), (3.5, 99), (0.1, 1)];
        var lines = kinds.Select(line => (line.Trip, line.HearsFor, Clock: new SharedClock(), UnderWay: new Queue<Message>(), Answered: new List<Message>())).ToList();
        for (; Uptime.Now - began < 11.5; Thread.Sleep(10))
            foreach (var (trip, hearsFor, clock, underWay, answered) in lines)
            {
                if (clock.MustAsk && clock.Ask() is var asked && Uptime.Now - began < hearsFor)
                    underWay.Enqueue(asked);
                while (underWay.TryPeek(out var question) && Uptime.Now - question.Asked > trip)
                    answered.Add(underWay.Dequeue());
                // Again and again: whoever is gone from there may go on talking.
                answered.ForEach(clock.Hear);
            }
        Assert.Equal([false, false, true], lines.Select(line => line.Clock.AsksInVain));
    }
}
