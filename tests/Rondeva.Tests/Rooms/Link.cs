using System.Net;
using System.Net.Sockets;

namespace Rondeva.Tests.Rooms;

/// <summary>A way to the service as bad as wanted, for one player.</summary>
sealed class Link : IDisposable
{
    readonly UdpClient near = new(new IPEndPoint(IPAddress.Loopback, 0));
    readonly UdpClient far;
    readonly Random chance = new(1);
    readonly IPEndPoint there;
    IPEndPoint? player;

    /// <param name="from">Where the player seems to be.</param>
    public Link(int service, string from = "127.0.0.1")
    {
        far = new(new IPEndPoint(IPAddress.Parse(from), 0));
        there = new(IPAddress.Loopback, service);
        _ = Carry(near, packet =>
        {
            player = packet.RemoteEndPoint;
            return IsMute && packet.Buffer[0] % 32 is not (Ping or Pong) ? null : there;
        }, far);
        _ = Carry(far, packet =>
        {
            Heard += packet.Buffer.Length;
            return player;
        }, near);
    }

    const int Ping = 4;
    const int Pong = 5;

    public int Port => ((IPEndPoint)near.Client.LocalEndPoint!).Port;

    /// <summary>Seconds, each way. Every packet takes up to twice as long as the quickest.</summary>
    public double Delay { get; init; }

    /// <summary>Part of the packets, each way.</summary>
    public double Loss { get; set; }

    /// <summary>The player seems to be there, but never says that something has come.</summary>
    public bool IsMute { get; set; }

    /// <summary>Bytes that the service has sent to the player.</summary>
    public int Heard { get; private set; }

    /// <summary>Somebody else writes the player's address on a packet.</summary>
    public void Forge(params byte[] packet) => far.Send(packet, there);

    async Task Carry(UdpClient from, Func<UdpReceiveResult, IPEndPoint?> to, UdpClient by)
    {
        try
        {
            while (true)
            {
                var packet = await from.ReceiveAsync();
                if (to(packet) is { } address && chance.NextDouble() >= Loss)
                    _ = Deliver(packet.Buffer, by, address);
            }
        }
        catch (Exception end) when (end is ObjectDisposedException or SocketException)
        {
        }
    }

    async Task Deliver(byte[] bytes, UdpClient by, IPEndPoint address)
    {
        if (Delay > 0)
            await Task.Delay(TimeSpan.FromSeconds(Delay * (1 + chance.NextDouble())));
        try
        {
            await by.SendAsync(bytes, address);
        }
        catch (ObjectDisposedException)
        {
        }
    }

    public void Dispose()
    {
        near.Dispose();
        far.Dispose();
    }
}
