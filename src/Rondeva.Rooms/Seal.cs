using System.Buffers.Binary;
using System.Net;
using LiteNetLib;
using LiteNetLib.Layers;

namespace Rondeva.Rooms;

/// <summary>
/// Ends every packet of a connection with the ticket that the service has told the player's address. The network library believes whatever bears
/// that address, and anybody can write it on a packet. Only questions for rooms, and their answers, come without.
/// </summary>
/// <param name="ticketOf">For a packet that goes there.</param>
/// <param name="hears">Whether a packet of so many bytes from there is heard, with its ticket, or without one.</param>
/// <param name="sends">Whether so many bytes may go there now. What doesn't is lost on the way, and the library tries again.</param>
sealed class Seal(Func<IPEndPoint, long> ticketOf, Func<IPEndPoint, long?, int, bool> hears, Func<IPEndPoint, int, bool>? sends = null) : PacketLayerBase(sizeof(long))
{
    /// <summary>Kinds of packets, as the network library numbers them. Those before a receipt are messages.</summary>
    const int Receipt = 3, Unconnected = 9, Merged = 13;

    /// <summary>The library sends a packet in any case, but not to such an address: it has no socket for them.</summary>
    static readonly IPEndPoint nowhere = new(IPAddress.IPv6Loopback, 9);

    static int Kind(byte first) => first & 31;

    /// <summary>A packet of no length isn't heard.</summary>
    public override void ProcessInboundPacket(ref IPEndPoint from, ref byte[] data, ref int length)
    {
        var isHeard = Kind(data[0]) == Unconnected
            ? hears(from, null, length)
            : (length -= sizeof(long)) > 0 && hears(from, BinaryPrimitives.ReadInt64LittleEndian(data.AsSpan(length)), length) && IsHonest(data.AsSpan(0, length));
        if (!isHeard)
            length = 0;
    }

    /// <summary>Games put only messages and receipts together. Hundreds of pings in one packet would each be answered.</summary>
    static bool IsHonest(ReadOnlySpan<byte> packet)
    {
        if (Kind(packet[0]) == Merged)
            for (var parts = packet[1..]; parts.Length > 2; parts = parts[Math.Min(parts.Length, 2 + BinaryPrimitives.ReadUInt16LittleEndian(parts))..])
                if (Kind(parts[2]) > Receipt)
                    return false;
        return true;
    }

    public override void ProcessOutBoundPacket(ref IPEndPoint to, ref byte[] data, ref int offset, ref int length)
    {
        if (Kind(data[offset]) == Unconnected)
            return;
        BinaryPrimitives.WriteInt64LittleEndian(data.AsSpan(offset + length), ticketOf(to));
        length += sizeof(long);
        if (sends?.Invoke(to, length) == false)
            to = nowhere;
    }
}
