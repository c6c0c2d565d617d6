using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>What a program needs that passes for a service.</summary>
static class FalseService
{
    /// <summary>What questions and their answers begin with.</summary>
    public const byte Unconnected = 9;

    /// <summary>However much of the question others have read. By its own number the player's packets end with 0.</summary>
    public static byte[] Answer(NetPacketReader question) => Answer(question.RawData.AsSpan(question.UserDataOffset));

    public static byte[] Answer(ReadOnlySpan<byte> question)
    {
        var asked = question.Slice(sizeof(int), sizeof(long));
        return [.. BitConverter.GetBytes(Protocol.Answer), .. asked, .. new byte[sizeof(int)], .. asked];
    }

    /// <summary>Whoever is in the home network can pass for a service.</summary>
    public static LiteNetManager Anybody(EventBasedLiteNetListener listener)
    {
        var service = new LiteNetManager(listener, new Seal((_, _) => 0)) { UnconnectedMessagesEnabled = true };
        listener.NetworkReceiveUnconnectedEvent += (from, question, _) => service.SendUnconnectedMessage(Answer(question), from);
        service.Start(0);
        return service;
    }

    /// <summary>Whoever asks the one hears of the other too.</summary>
    public static void Tells(this EventBasedLiteNetListener service, LiteNetManager other) =>
        service.NetworkReceiveUnconnectedEvent += (from, question, _) => other.SendUnconnectedMessage(Answer(question), from);

    /// <summary>Lets everybody connect, and shows rooms.</summary>
    public static void Lists(this EventBasedLiteNetListener service, Func<Listed[]> rooms)
    {
        service.ConnectionRequestEvent += request => request.Accept();
        service.PeerConnectedEvent += player => player.Say(new Message(What.RoomsListed) { Rooms = rooms() });
    }

    /// <summary>What a player hears who says that.</summary>
    public static void Answers(this EventBasedLiteNetListener service, What said, Func<Message[]> answer) => service.NetworkReceiveEvent += (player, reader, _) =>
    {
        if (reader.PeekByte() == (byte)said)
            player.Say(answer());
    };

    /// <summary>The player is in the room.</summary>
    public static Message[] Welcome(string room = "") => [new(What.PlayerCame) { Player = 1 }, new(What.Entered) { Player = 1, Text = room }];

    public static void Say(this LiteNetPeer player, params Message[] words)
    {
        foreach (var word in words)
            player.Send(Stranger.Write(word), DeliveryMethod.ReliableOrdered);
    }

    /// <summary>Whoever does no more than that lets nobody in.</summary>
    public static void AnswerAll(UdpClient stranger)
    {
        for (IPEndPoint? from = null; stranger.Available > 0;)
            if (stranger.Receive(ref from) is [Unconnected, .. var question])
                stranger.Send([Unconnected, .. Answer(question)], from);
    }

    /// <summary>The player's game and the services go on until it is so, or for so many seconds.</summary>
    public static void GoOn(double seconds, Func<bool> isOver, RoomClient client, params LiteNetManager[] services)
    {
        for (var playing = Stopwatch.StartNew(); playing.Elapsed.TotalSeconds < seconds && !isOver(); Thread.Sleep(5))
        {
            foreach (var service in services)
                service.PollEvents();
            client.Poll();
        }
    }
}
