using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>Both sides' way to the other. A packet that is too long for a line goes over it in parts: the network library would lose it, and all that comes after it.</summary>
sealed class Network(ILiteNetEventListener listener, Seal seal) : LiteNetManager(listener, seal)
{
    /// <summary>A single false word can make the system believe for ten minutes that the line to somebody is so narrow.</summary>
    public bool Open(int port = 0)
    {
        if (!Start(port))
            return false;
        // There it is never forbidden.
        if (!OperatingSystem.IsMacOS())
            _udpSocketv4.DontFragment = false;
        return true;
    }
}
