using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Layers;

namespace Rondeva.Rooms;

/// <summary>
/// Ends every packet with a number that follows from what the service has told the player's address, and from what the player's game has asked
/// with. The network library believes whatever bears that address, and anybody can write it on a packet.
/// </summary>
/// <param name="numberOf">For the way to whoever is on the other side, and has asked with that number. None for what goes there.</param>
/// <param name="hears">
/// Whether one more packet from there is worth the time. For that also whether it bears a number that nobody else knows: anybody can use up
/// what else is heard from an address.
/// </param>
/// <param name="takes">Whether so many more bytes may go there now.</param>
/// <param name="askedWith">The number of a question to whoever is there, which nobody else repeats. None for a service, which asks nobody.</param>
sealed class Seal(Func<IPEndPoint, long?, long> numberOf, Func<IPEndPoint, bool, bool>? hears = null, Func<IPEndPoint, int, bool>? takes = null, Func<IPEndPoint, long>? askedWith = null)
    : PacketLayerBase(sizeof(long))
{
    /// <summary>Kinds of packets, as the network library numbers them. Those before a receipt are messages.</summary>
    const int Together = 2, Receipt = 3, Unconnected = 9, Merged = 13;

    /// <summary>The library sends a packet in any case. One that is better lost goes there, empty: without a socket for such addresses it takes no time.</summary>
    static readonly IPEndPoint nowhere = new(Socket.OSSupportsIPv6 ? IPAddress.IPv6Loopback : IPAddress.Loopback, 9);

    /// <summary>Set where a packet is a part of a longer message.</summary>
    const byte Part = 0x80;

    /// <summary>In bytes, before the messages that are sent and received as one.</summary>
    const int Header = 4;

    /// <summary>
    /// Of such messages: as many places as fit into a packet. The library keeps 63 packets until the one before them has come, and then reads them all in
    /// one go: a crowd that sends hundreds of messages without a word in each would stop the service for seconds.
    /// </summary>
    const int MostTogether = 72;

    static int Kind(byte first) => first & 31;

    /// <summary>A packet of no length isn't heard. Questions bear no seal: it is what they ask for.</summary>
    public override void ProcessInboundPacket(ref IPEndPoint from, ref byte[] data, ref int length)
    {
        var packet = data.AsSpan(0, length);
        var isSealed = Kind(data[0]) != Unconnected;
        // What nobody asks or answers isn't counted, so that it uses up nothing.
        var isSound = isSealed ? IsSealed(from, data, ref length) && !IsBeingForgotten(from) : IsExpected(packet);
        // Those that come before their turn are kept, and would take up the room of the longest.
        if (isSound && Kind(data[0]) is > 0 and < Receipt)
            data = data[..length];
        if (!isSound || hears?.Invoke(from, isSealed || RepeatsNumber(from, packet)) == false)
            length = 0;
    }

    /// <summary>An answer repeats the number of its question, and a question the one of the service's last answer.</summary>
    bool RepeatsNumber(IPEndPoint from, ReadOnlySpan<byte> packet) => askedWith is null
        ? BinaryPrimitives.ReadInt64LittleEndian(packet[^sizeof(long)..]) == numberOf(from, Asked(packet))
        : Asked(packet) == askedWith(from);

    static long Asked(ReadOnlySpan<byte> question) => BinaryPrimitives.ReadInt64LittleEndian(question[(1 + sizeof(int))..]);

    bool IsExpected(ReadOnlySpan<byte> packet) => packet.Length == 1 + Protocol.QuestionLength
        && BinaryPrimitives.ReadInt32LittleEndian(packet[1..]) == (askedWith is null ? Protocol.Question : Protocol.Answer);

    /// <summary>Whoever comes back at that very moment would make the library keep connections for ever.</summary>
    static bool IsBeingForgotten(IPEndPoint from) =>
        from is LiteNetPeer { ConnectionState: ConnectionState.Disconnected } peer && peer.TimeSinceLastPacket > peer.NetManager.DisconnectTimeout - 1000;

    /// <summary>A game asks before anybody speaks. What else bears the host's address would use up what is heard from there.</summary>
    bool IsSealed(IPEndPoint from, byte[] data, ref int length) => (length -= sizeof(long)) > 0
        && (askedWith is null ? length <= Protocol.LongestPacket : from is LiteNetPeer)
        && BinaryPrimitives.ReadInt64LittleEndian(data.AsSpan(length)) == numberOf(from, Last(data.AsSpan(0, length))) && IsHonest(data.AsSpan(0, length));

    /// <summary>A wish to come in ends with what the player's game has asked with.</summary>
    static long Last(ReadOnlySpan<byte> packet) => packet.Length < sizeof(long) ? 0 : BinaryPrimitives.ReadInt64LittleEndian(packet[^sizeof(long)..]);

    /// <summary>
    /// Games put only messages and their receipts together. Hundreds of pings in one packet would each be answered. Nor does any
    /// message come in parts: those that are never finished would fill the memory, and the library fails at one that is put together from nothing.
    /// </summary>
    bool IsHonest(ReadOnlySpan<byte> packet)
    {
        if (Kind(packet[0]) != Merged)
            return IsFine(packet);
        for (var parts = packet[1..]; parts.Length > 2;)
        {
            var next = 2 + BinaryPrimitives.ReadUInt16LittleEndian(parts);
            if (next > parts.Length || Kind(parts[2]) > Receipt || !IsFine(parts[2..next]))
                return false;
            parts = parts[next..];
        }
        return true;
    }

    bool IsFine(ReadOnlySpan<byte> part)
    {
        if (part.IsEmpty || part[0] >= Part)
            return false;
        if (askedWith is not null || Kind(part[0]) != Together || part.Length < Header)
            return true;
        var count = 0;
        for (var rest = part[Header..]; rest.Length > 2 && 2 + BinaryPrimitives.ReadUInt16LittleEndian(rest) is var next && next <= rest.Length; count++)
            rest = rest[next..];
        return count <= MostTogether;
    }

    public override void ProcessOutBoundPacket(ref IPEndPoint to, ref byte[] data, ref int offset, ref int length)
    {
        if (takes?.Invoke(to, length) == false)
            (to, length) = (nowhere, 0);
        if (length == 0 || Kind(data[offset]) == Unconnected)
            return;
        BinaryPrimitives.WriteInt64LittleEndian(data.AsSpan(offset + length), numberOf(to, null));
        length += sizeof(long);
    }
}
