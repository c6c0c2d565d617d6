using System.Net;
using System.Net.Sockets;

namespace Play;

public static class Ports
{
    /// <summary>Systems give ports from here on to whoever asks for any. Such a one could be gone before it is used.</summary>
    const int FirstGiven = 32768;

    /// <summary>One that nobody on this machine uses now.</summary>
    public static int Free()
    {
        while (true)
        {
            var port = Random.Shared.Next(FirstGiven / 2, FirstGiven);
            try
            {
                using var socket = new UdpClient(new IPEndPoint(IPAddress.Loopback, port));
                return port;
            }
            catch (SocketException)
            {
                // It is taken.
            }
        }
    }
}
