using System.Diagnostics;
using System.Net;
using LiteNetLib;
using LiteNetLib.Utils;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>A player with a game of the own making, who says whatever seems promising.</summary>
sealed class Stranger : IDisposable
{
    readonly LiteNetManager network;
    LiteNetPeer? service;
    long seal;

    public Stranger(int port)
    {
        var listener = new EventBasedLiteNetListener();
        network = new(listener, new Seal((_, _) => seal, askedWith: _ => 0)) { UnconnectedMessagesEnabled = true, AutoRecycle = true, IPv6Enabled = false, MtuOverride = Protocol.LongestPacket };
        listener.NetworkReceiveUnconnectedEvent += (from, answer, _) =>
        {
            var told = Finder.Read(from, answer, 0)!;
            seal = told.Seal;
            service = network.Connect(from, told.Wish());
        };
        network.Start();
        network.SendUnconnectedMessage(Finder.Question(0), new IPEndPoint(IPAddress.Loopback, port));
        for (var waiting = Stopwatch.StartNew(); !IsConnected; Thread.Sleep(2))
        {
            Assert.True(waiting.Elapsed.TotalSeconds < 8, "Nobody lets the stranger in.");
            network.PollEvents();
        }
    }

    bool IsConnected => service?.ConnectionState == ConnectionState.Connected;

    public void Send(byte[] message) => service!.Send(message, DeliveryMethod.ReliableOrdered);

    public void Say(Message message) => Send(Write(message));

    public static byte[] Write(Message message)
    {
        var written = new NetDataWriter();
        message.Over(new(written));
        return written.CopyData();
    }

    /// <summary>Without a farewell.</summary>
    public void Crash() => network.Stop(false);

    public void Dispose() => network.Stop();
}
