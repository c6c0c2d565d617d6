using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>Anybody can reach a service, and come into a room. Friends shall not notice.</summary>
[Collection(nameof(Strangers))]
public sealed class Strangers
{
    /// <summary>What questions and their answers begin with.</summary>
    const byte Unconnected = 9;

    /// <summary>The network library believes both: "I don't know you", and that somebody leaves.</summary>
    [Fact]
    public void Nobody_can_speak_for_another()
    {
        using var friends = new Friends(1);
        using var link = new Link(friends.Port);
        var far = friends.Add("Far", link.Port);
        far.Client.Join("Home");
        friends.Until(() => far.Client.Stage == Stage.Room);
        link.Forge(15, 1);
        link.Forge([15, 1, .. new byte[8]]);
        friends.Wait(0.3);
        Assert.Equal((2, Stage.Room), (friends[0].Client.Players.Count, far.Client.Stage));
    }

    /// <summary>Anybody can write somebody else's address on a packet.</summary>
    [Fact]
    public void An_address_that_has_not_asked_hears_no_more_than_was_said()
    {
        using var friends = new Friends(1);
        var service = new IPEndPoint(IPAddress.Loopback, friends.Port);
        using var stranger = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var question = new Question(0).Write();
        for (var length = 0; length < question.Length; length += 100)
            stranger.Send([Unconnected, .. question[..length]], service);
        var guesser = new LiteNetManager(new EventBasedLiteNetListener(), new Seal(_ => 12345, (_, _, _) => true));
        guesser.Start(0);
        guesser.Connect(service, new Message(What.Entered) { Text = "Home" }.Write());
        friends.Wait(0.3);
        Assert.Equal((0, 0), (stranger.Available, guesser.ConnectedPeersCount));
        guesser.Stop();

        stranger.Send([Unconnected, .. question], service);
        friends.Until(() => stranger.Available > 0);
        Assert.InRange(stranger.Available, 1, question.Length + 1);
    }

    /// <summary>Hundreds of pings fit into a packet, and each would be answered.</summary>
    [Theory]
    [InlineData(true, 13, 2, 0, 0, 7, 4, 0, 3, 0, 0, 0)]
    [InlineData(false, 13, 2, 0, 0, 7, 3, 0, 4, 1, 0)]
    public void Only_messages_and_receipts_come_together(bool isHeard, params int[] said)
    {
        byte[] packet = [.. said.Select(part => (byte)part), .. new byte[8]];
        var (from, length) = (new IPEndPoint(IPAddress.Loopback, 1), packet.Length);
        new Seal(_ => 0, (_, _, _) => true).ProcessInboundPacket(ref from, ref packet, ref length);
        Assert.Equal(isHeard ? said.Length : 0, length);
    }

    public static TheoryData<byte[]> Nonsense =>
    [
        [(byte)What.Load],
        [(byte)What.Load, .. BitConverter.GetBytes(double.NaN)],
        [(byte)What.Load, .. new byte[8], 0],
        [(byte)What.Spot, .. new byte[4 + Protocol.LongestSpot + 1]],
        [(byte)What.RoomProperties, .. new byte[8], 200, .. new byte[20]],
        [99, .. new byte[8]],
    ];

    [Theory]
    [MemberData(nameof(Nonsense), DisableDiscoveryEnumeration = true)]
    public void Whoever_talks_nonsense_is_out_and_nobody_else(byte[] said)
    {
        Assert.Null(Message.Read(new NetDataReader(said)));
        using var friends = new Friends(1);
        using var stranger = new Stranger(friends.Port);
        friends.Until(() => friends[0].Client.Players.Count == 2 && stranger.IsIn);
        stranger.Send(said);
        friends.Until(() => friends[0].Client.Players.Count == 1);
    }

    [Fact]
    public void Whoever_floods_a_race_is_cut_off_and_delays_nobody()
    {
        using var friends = new Friends(2);
        using var loud = new Stranger(friends.Port, "Loud");
        using var outside = new UdpClient();
        friends.Until(() => friends[0].Client.Players.Count == 3 && loud.IsIn);
        friends[0].Client.Load();
        friends.Until(() => friends[0].Client.IsLoading && friends[1].Client.IsLoading);
        friends[0].Client.GoOn();
        friends[1].Client.GoOn();
        var seen = 0;
        friends[1].Client.Seen += (_, spot) => seen += spot.Length == 5 ? 1 : 0;
        for (var told = 0; told < 50; told++)
        {
            for (var i = 0; i < 200; i++)
            {
                loud.Say(new(What.PlayerProperties) { Given = new() { ["x"] = new string('x', 100) } });
                outside.Send([Unconnected, .. new Question(0).Write()], new IPEndPoint(IPAddress.Loopback, friends.Port));
            }
            friends[0].Client.Tell(new byte[5]);
            friends.Wait(0.05);
        }
        Assert.InRange(seen, 45, 50);
        Assert.DoesNotContain("Loud", friends[0].Client.Players.Select(player => player.Name));
        // More of it, from somebody who comes and goes again and again, would reach the friends before anything new.
        Assert.InRange(friends[1].Told(What.PlayerProperties).Count(), 1, 60);
    }

    /// <summary>The same words again and again would be many megabytes.</summary>
    [Fact]
    public void Whoever_acknowledges_nothing_takes_up_no_line()
    {
        using var friends = new Friends(4);
        using var link = new Link(friends.Port);
        friends.Add("Mute", link.Port).Client.Join("Home");
        friends.Until(() => friends[0].Client.Players.Count == 5);

        link.IsMute = true;
        for (var said = 0; said < 300; said++)
        {
            friends[said % 4].Client.SetOwn(new() { ["skinNumber"] = said });
            friends.Wait(0.01);
        }
        Assert.InRange(link.Heard, 1, 100_000 + 40_000 * 10);
        friends.Until(() => friends[0].Told(What.PlayerProperties).Count() == 300);
    }
}
