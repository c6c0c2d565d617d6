using System.Buffers.Binary;
using System.Net;
using System.Numerics;
using System.Security.Cryptography;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// Knows who has really asked. Anybody can write another's address on a packet, so nothing longer than the question goes to
/// an address until its packets bear the number that was sent there.
/// </summary>
sealed class Doorman(ReadOnlySpan<byte> secret)
{
    readonly (ulong, ulong) key = (BinaryPrimitives.ReadUInt64LittleEndian(secret), BinaryPrimitives.ReadUInt64LittleEndian(secret[8..]));

    public Doorman() : this(RandomNumberGenerator.GetBytes(16)) { }

    /// <summary>Of an address with its port: a whole school may share the rest, and nobody there may speak for another.</summary>
    public long NumberOf(IPEndPoint at)
    {
        Span<byte> named = stackalloc byte[16];
        at.Address.TryWriteBytes(named, out _);
        return SipHash(BinaryPrimitives.ReadUInt32LittleEndian(named) | (ulong)at.Port << 32 | 6UL << 56);
    }

    /// <summary>Of one who asks from there. Whoever was behind the same address before knows the other number, and not what the player's game has asked with.</summary>
    public long NumberOf(IPEndPoint at, long asked) => NumberOf(at) ^ asked;

    /// <summary>SipHash-2-4 of a single block. Whoever floods a service has it reckoned 200,000 times a second.</summary>
    long SipHash(ulong block)
    {
        var (a, b, c, d) = (key.Item1 ^ 0x736f6d6570736575, key.Item2 ^ 0x646f72616e646f6d, key.Item1 ^ 0x6c7967656e657261, key.Item2 ^ 0x7465646279746573 ^ block);
        for (var round = 0; round < 6; round++)
        {
            if (round == 2)
                (a, c) = (a ^ block, c ^ 0xff);
            (a, c) = (a + b, c + d);
            (b, d) = (BitOperations.RotateLeft(b, 13) ^ a, BitOperations.RotateLeft(d, 16) ^ c);
            (a, c) = (BitOperations.RotateLeft(a, 32) + d, c + b);
            (b, d) = (BitOperations.RotateLeft(b, 17) ^ c, BitOperations.RotateLeft(d, 21) ^ a);
            c = BitOperations.RotateLeft(c, 32);
        }
        return (long)(a ^ b ^ c ^ d);
    }

    /// <param name="said">A question: the seal lets nothing else through.</param>
    public NetDataWriter Answer(IPEndPoint from, NetDataReader said, int players)
    {
        said.SkipBytes(sizeof(int));
        var answer = new NetDataWriter();
        answer.Put(Protocol.Answer);
        answer.Put(said.GetLong());
        answer.Put(players);
        answer.Put(NumberOf(from));
        return answer;
    }
}
