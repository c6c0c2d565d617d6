using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using LiteNetLib;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>Anybody can send packets, and write another's address on them.</summary>
[Collection(nameof(Strangers))]
public sealed class ForeignPackets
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
        link.Forge(15, 1);
        link.Forge([15, 1, .. new byte[8]]);
        friends.Wait(0.3);
        far.Client.Join("Home");
        friends.Until(() => far.Client.Stage == Stage.Room);
    }

    /// <summary>Anybody can write a friend's address on any number of questions. Those of the friend are heard all the same.</summary>
    [Theory]
    [InlineData(1, true)]
    [InlineData(2, false)]
    public void Whoever_repeats_what_only_the_own_address_was_told_is_counted_apart(int port, bool isKnown)
    {
        var (doorman, from, known) = (new Doorman(), new IPEndPoint(IPAddress.Loopback, 1), !isKnown);
        var answer = doorman.Answer(new(IPAddress.Loopback, port), new(Finder.Question(3)), 0)!;

        byte[] packet = [Unconnected, .. Finder.Question(4, Finder.Read(from, new(answer.CopyData()), 0)!.Told)];
        var length = packet.Length;
        new Seal((at, asked) => doorman.NumberOf(at, asked!.Value), (_, isKnown) => known = isKnown).ProcessInboundPacket(ref from, ref packet, ref length);
        Assert.Equal(isKnown, known);
    }

    [Fact]
    public void The_home_is_known()
    {
        var known = from card in NetworkInterface.GetAllNetworkInterfaces()
                    where card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType == NetworkInterfaceType.Ethernet
                    from own in card.GetIPProperties().UnicastAddresses
                    where own.Address.AddressFamily == AddressFamily.InterNetwork
                    select (own.Address, own.IPv4Mask);
        Assert.Empty(known.Except(Network.All().Select(network => (network.Own, new IPAddress(BinaryPrimitives.ReverseEndianness(network.Mask))))));
    }

    /// <summary>Linux keeps what goes to an address that nobody has, until nothing else goes out. This device is 10.9.0.1.</summary>
    [Theory]
    [InlineData("10.9.0.7", false, 1)]
    [InlineData("10.9.0.7", true, 100)]
    [InlineData("10.9.0.1", false, 100)]
    [InlineData("10.9.0.255", false, 100)]
    [InlineData("10.8.0.7", false, 100)]
    public void Little_goes_where_nobody_may_be(string address, bool isProven, int packets)
    {
        if (!OperatingSystem.IsLinux())
            return;
        var neighbours = new Neighbours { Networks = [new(IPAddress.Parse("10.9.0.1"), 0xFFFFFF00)] };
        Assert.Equal(packets, Enumerable.Range(0, 100).Count(_ => neighbours.Reach(new(IPAddress.Parse(address), 1), isProven)));
    }

    [Fact]
    public void Whoever_writes_a_school_s_addresses_on_packets_keeps_no_friend_from_being_found()
    {
        if (!OperatingSystem.IsLinux())
            return;
        var neighbours = new Neighbours { Networks = [new(IPAddress.Parse("10.9.0.1"), 0xFFFFFE00)] };
        bool IsSought(int network, int device) => neighbours.Reach(new(new IPAddress([10, 9, (byte)network, (byte)device]), 1), false);
        for (var round = 0; round < 3; round++)
            for (var device = 0; device < 256; device++)
                IsSought(1, device);
        Assert.All(Enumerable.Range(2, 30), device => Assert.True(IsSought(0, device)));
    }

    [Fact]
    public void Whoever_writes_all_other_addresses_of_a_home_on_packets_keeps_nobody_out()
    {
        var shares = new Shares(1, 0);
        IPEndPoint At(int device, int port) => new(new IPAddress([10, 9, 0, (byte)device]), port);
        for (var port = 1; port < 100; port++)
            for (var device = 0; device < 255; device++)
                shares.Covers(At(device, port));
        Assert.True(shares.Covers(At(255, 1)));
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
        new Seal((_, _) => 0).ProcessInboundPacket(ref from, ref packet, ref length);
        Assert.Equal(isHeard ? said.Length : 0, length);
    }

    /// <summary>The network library keeps dozens of packets until one that is missing has come, and then reads all that is in them at once.</summary>
    [Theory]
    [InlineData(true, 10, 40)]
    [InlineData(false, 160, 1)]
    [InlineData(false, 1, 1400)]
    public void A_packet_holds_no_more_than_a_game_says(bool isHeard, int messages, int length)
    {
        byte[] packet = [2, 1, 0, 2, .. Enumerable.Repeat<byte[]>([.. BitConverter.GetBytes((ushort)length), .. new byte[length]], messages).SelectMany(said => said), .. new byte[8]];
        var (from, heard) = (new IPEndPoint(IPAddress.Loopback, 1), packet.Length);
        new Seal((_, _) => 0).ProcessInboundPacket(ref from, ref packet, ref heard);
        Assert.Equal(isHeard, heard > 0);
    }

    /// <summary>The network library forgets it after 8 s. Whoever came back just then filled its memory for good.</summary>
    [Theory]
    [InlineData(6000, true)]
    [InlineData(7900, false)]
    public void Nobody_comes_back_while_the_last_connection_is_being_forgotten(float away, bool isHeard)
    {
        var seal = new Seal((_, _) => 0);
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

    /// <summary>Anybody can write another's address on a packet.</summary>
    [Fact]
    public void An_address_that_has_not_asked_hears_nothing_long()
    {
        using var friends = new Friends(1);
        using var stranger = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        var listener = new EventBasedLiteNetListener();
        var forger = new LiteNetManager(listener, new Seal((_, _) => 12345, askedWith: _ => 0)) { MaxConnectAttempts = 1 };
        var connected = false;
        listener.PeerConnectedEvent += _ => connected = true;
        forger.Start(0);
        var service = new IPEndPoint(IPAddress.Loopback, friends.Port);
        forger.Connect(service, new Finder.Answer(service, 0, 0, 0, 0).Wish());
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

    /// <summary>Whoever knows it speaks in the friend's name, and can end the friend's race.</summary>
    [Fact]
    public void Nobody_is_told_the_number_of_a_friend()
    {
        using var friends = new Friends(1);
        using var stranger = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        byte[] Hear(params byte[] said)
        {
            stranger.Send(said, new IPEndPoint(IPAddress.Loopback, friends.Port));
            friends.Until(() => stranger.Available > 0);
            var from = new IPEndPoint(IPAddress.Any, 0);
            return stranger.Receive(ref from);
        }
        var told = Hear([Unconnected, .. Finder.Question(0)])[^8..];
        // "Are you there?" The library answers that it knows of no connection.
        Assert.Equal(new byte[8], Hear([4, 1, 0, .. told])[^8..]);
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
}
