using System.Net;
using LiteNetLib;
using Rondeva.Rooms;

namespace Bench;

/// <summary>A player who only keeps the service busy. Thousands of them fit into a process, as none has threads of its own.</summary>
sealed class Guest : ILiteNetEventListener, IDisposable
{
    public const int SpotsASecond = 20;

    /// <summary>Milliseconds between two questions for the time, as a game asks them.</summary>
    const double TimeAsked = 2000;

    readonly LiteNetManager network;
    readonly IPEndPoint at;
    LiteNetPeer? service;
    long ticket;
    readonly int room;
    readonly bool isFirst;
    double now;
    double askAt;
    double tellAt;
    double timeAt;

    public Guest(int number, int port)
    {
        (room, isFirst) = (number / Protocol.MostPlayers, number % Protocol.MostPlayers == 0);
        (tellAt, timeAt) = (number * 7 % (1000 / SpotsASecond), number * 7 % TimeAsked);
        network = new(this, new Seal(_ => ticket, (_, _, _) => true)) { AutoRecycle = true, EnableStatistics = true, UnconnectedMessagesEnabled = true, IPv6Enabled = false, MaxConnectAttempts = 60 };
        // Each room has an address of its own: of the strangers from one address only so many are heard at a time.
        var home = OperatingSystem.IsMacOS() ? IPAddress.Loopback : new IPAddress([127, 1, (byte)(room >> 8), (byte)room]);
        network.Start(home, IPAddress.IPv6Any, 0, true);
        at = new(IPAddress.Loopback, port);
    }

    public bool IsIn { get; private set; }

    /// <summary>Bytes, without the 28 that the network adds to each packet.</summary>
    public long Up => network.Statistics.BytesSent;

    public long Down => network.Statistics.BytesReceived;

    /// <summary>Hears and says what is due after so many milliseconds.</summary>
    public void Tend(double time)
    {
        network.PollEvents();
        if (service is null && time >= askAt)
        {
            askAt = time + 500;
            network.SendUnconnectedMessage(new Question(0, ticket).Write(), at);
        }
        if (IsIn && time >= tellAt)
        {
            tellAt = Math.Max(tellAt, now) + 1000.0 / SpotsASecond;
            Say(new(What.Spot) { Spot = new byte[RoomOfFive.SpotLength] }, DeliveryMethod.Unreliable);
        }
        if (IsIn && time >= timeAt)
        {
            timeAt = time + TimeAsked;
            Say(new(What.Time) { Asked = time }, DeliveryMethod.Unreliable);
        }
        network.ManualUpdate((float)(time - now));
        now = time;
    }

    void Say(Message message, DeliveryMethod method = DeliveryMethod.ReliableOrdered) => service?.Send(message.Write(), method);

    public void OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type)
    {
        if (service is not null)
            return;
        ticket = Answer.Read(reader)!.Ticket;
        service = network.Connect(from, new Message(isFirst ? What.Opened : What.Entered) { Text = $"{room}" }.Write());
    }

    public void OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        if (Message.Read(reader) is not { What: What.Entered })
            return;
        IsIn = true;
        if (isFirst)
            Say(new(What.RoomProperties) { Given = new() { ["battlePoints"] = 3 } });
    }

    public void OnPeerConnected(LiteNetPeer peer) { }

    /// <summary>The first one isn't there yet.</summary>
    public void OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info) => service = null;

    public void OnConnectionRequest(LiteConnectionRequest request) => request.RejectForce();

    public void Dispose() => network.Stop(false);
}
