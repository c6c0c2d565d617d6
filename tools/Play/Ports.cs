using System.Net;
using System.Net.Sockets;

namespace Play;

public static class Ports
{
    /// <summary>One that nobody on this machine uses now.</summary>
    public static int Free()
    {
        using var socket = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0));
        return ((IPEndPoint)socket.Client.LocalEndPoint!).Port;
    }
}
