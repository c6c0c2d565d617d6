using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>Writes the service's messages, one after the other, and sends each to those whom it concerns.</summary>
sealed class Outbox(LiteNetManager network)
{
    /// <summary>A dozen strangers who come in one after the other say two thirds of that at once, and on a line with delay none of it has arrived yet.</summary>
    const int MostWaiting = 3000;

    /// <summary>For all players together. Each packet takes up to 1,000 bytes, and a thousand players who never answer would fill the memory.</summary>
    const int MostInAll = 150_000;

    readonly NetDataWriter writer = new();

    /// <summary>Those who never answer. They are cut off later, not while a message goes round.</summary>
    readonly Queue<Member> silent = new();

    void Write(Message message)
    {
        writer.Reset();
        (message with { Time = Uptime.Now }).Over(new(writer));
    }

    public void Send(Message message, params ReadOnlySpan<Member> to)
    {
        Write(message);
        foreach (var member in to)
            // Whoever never answers must not fill the memory with what is still to be sent.
            if (member.Waiting > MostWaiting)
                silent.Enqueue(member);
            else
                member.Send(writer);
        // Otherwise it waits for up to 10 ms.
        network.TriggerUpdate();
    }

    /// <summary>May get lost, and goes along with whatever else is about to be sent.</summary>
    public void SendSoon(Message message, params IEnumerable<Member> to)
    {
        Write(message);
        foreach (var member in to)
            member.SendSoon(writer);
    }

    /// <summary>
    /// Whoever is absent goes, and where too much waits for all together, those from where most does: for a single friend on a
    /// slow line, who has just come into a room, more waits than for each of a crowd.
    /// </summary>
    public void Relieve(IReadOnlyCollection<Member> members)
    {
        var late = members.ToDictionary(member => member, member => member.CountLate());
        var inAll = late.Values.Sum();
        var crowds = members.OrderByDescending(member => late[member]).GroupBy(member => member.Origin).OrderByDescending(crowd => crowd.Sum(member => late[member]));
        foreach (var member in members.Where(member => member.IsAbsent).Concat(crowds.SelectMany(crowd => crowd).TakeWhile(_ => inAll > MostInAll)))
        {
            inAll -= late[member];
            silent.Enqueue(member);
        }
    }

    /// <summary>Without a word. The network library would go on saying farewell for as long as the other side talks.</summary>
    public void Dismiss(Member member) => network.DisconnectPeerForce(member.Peer);

    public void CutOffSilent()
    {
        while (silent.TryDequeue(out var member))
            network.DisconnectPeerForce(member.Peer);
    }
}
