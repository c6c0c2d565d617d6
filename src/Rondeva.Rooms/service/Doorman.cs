using System.Net;
using System.Security.Cryptography;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// Knows who has really asked. Anybody can write another's address on a packet, so nothing longer than the question goes to
/// an address until its packets bear the number that was sent there.
/// </summary>
sealed class Doorman
{
    readonly byte[] secret = RandomNumberGenerator.GetBytes(32);

    /// <summary>Of an address with its port: a whole school may share the rest, and nobody there may speak for another.</summary>
    public long NumberOf(IPEndPoint at)
    {
        byte[] named = [.. at.Address.GetAddressBytes(), .. BitConverter.GetBytes(at.Port)];
        return BitConverter.ToInt64(HMACSHA256.HashData(secret, named));
    }

    /// <summary>None for what isn't a question, or is shorter than the answer.</summary>
    public NetDataWriter? Answer(IPEndPoint from, NetDataReader said, int players)
    {
        if (said.AvailableBytes < Protocol.QuestionLength || said.GetInt() != Protocol.Question)
            return null;
        var answer = new NetDataWriter();
        answer.Put(Protocol.Answer);
        answer.Put(said.GetLong());
        answer.Put(players);
        answer.Put(NumberOf(from));
        return answer;
    }
}
