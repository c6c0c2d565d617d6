using System.Diagnostics;
using System.Net;
using LiteNetLib;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>A player with a game of the own making, who comes into a room and says whatever seems promising.</summary>
sealed class Stranger : IDisposable
{
    readonly LiteNetManager network;
    LiteNetPeer? service;
    long ticket;

    public Stranger(int port, string name = "Stranger", string room = "Home")
    {
        var listener = new EventBasedLiteNetListener();
        network = new(listener, new Seal(_ => ticket, (_, _, _) => true)) { UnconnectedMessagesEnabled = true, AutoRecycle = true, IPv6Enabled = false, UnsyncedEvents = true };
        listener.NetworkReceiveUnconnectedEvent += (from, said, _) =>
        {
            ticket = Answer.Read(said)!.Ticket;
            service = network.Connect(from, new Message(What.Entered) { Text = room, Name = name }.Write());
        };
        listener.NetworkReceiveEvent += (_, _, _) => IsIn = true;
        network.Start();
        network.SendUnconnectedMessage(new Question(0).Write(), new IPEndPoint(IPAddress.Loopback, port));
    }

    /// <summary>The service has spoken. What is said before may get lost.</summary>
    public bool IsIn { get; private set; }

    public void Send(byte[] message, DeliveryMethod method = DeliveryMethod.ReliableOrdered) => service!.Send(message, method);

    public void Say(Message message) => Send(message.Write().CopyData());

    /// <summary>Without a farewell.</summary>
    public void Crash() => network.Stop(false);

    public void Dispose() => network.Stop();
}
