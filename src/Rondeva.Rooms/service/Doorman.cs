using System.Net;
using System.Security.Cryptography;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// Knows who has really asked. Anybody can write another's address on a packet, so nothing longer than the question goes to
/// an address until it repeats the number that was sent there.
/// </summary>
sealed class Doorman
{
    readonly int id = Random.Shared.Next();
    readonly byte[] secret = RandomNumberGenerator.GetBytes(32);

    /// <summary>Of an address alone: the way there may lead through another port next time.</summary>
    long NumberOf(IPAddress address) => BitConverter.ToInt64(HMACSHA256.HashData(secret, address.GetAddressBytes()));

    /// <summary>None for what isn't a question, or is shorter than the answer.</summary>
    public NetDataWriter? Answer(IPAddress from, NetDataReader said, int players, double now)
    {
        if (said.AvailableBytes < Protocol.QuestionLength || said.GetInt() != Protocol.Question)
            return null;
        var answer = new NetDataWriter();
        answer.Put(Protocol.Question);
        answer.Put(id);
        answer.Put(players);
        answer.Put(now);
        answer.Put(NumberOf(from));
        return answer;
    }

    /// <summary>Compares bytes: broken text would throw, and the network library keep that request for ever.</summary>
    public bool LetsIn(IPAddress from, NetDataReader said) =>
        said.RawData is not null && said.GetRemainingBytesSpan().SequenceEqual(Finder.Greet(NumberOf(from)).AsReadOnlySpan());
}
