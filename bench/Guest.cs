using System.Net;
using LiteNetLib;
using LiteNetLib.Utils;
using Rondeva.Rooms;

namespace Bench;

/// <summary>A player who only keeps the service busy. Thousands of them fit into a process, as none has threads of its own.</summary>
sealed class Guest : ILiteNetEventListener, IDisposable
{
    public const int SpotsASecond = 20;

    /// <summary>Milliseconds between two questions for the time, as a game asks them.</summary>
    const double TimeAsked = 2000;

    readonly LiteNetManager network;
    readonly NetDataWriter writer = new();
    readonly IPEndPoint at;
    LiteNetPeer? service;
    long seal;
    readonly int room;
    readonly bool isFirst;
    double now;
    double askAt;
    double tellAt;
    double timeAt;
    double enterAt = double.PositiveInfinity;
    int own;
    int marble;

    public Guest(int number, int port)
    {
        (room, isFirst) = (number / Protocol.MostPlayers, number % Protocol.MostPlayers == 0);
        (tellAt, timeAt) = (number * 7 % (1000 / SpotsASecond), number * 7 % TimeAsked);
        network = new(this, new Seal((_, _) => seal, askedWith: _ => 0)) { AutoRecycle = true, EnableStatistics = true, UnconnectedMessagesEnabled = true, IPv6Enabled = false, MaxConnectAttempts = 60 };
        // Each room has an address of its own: of the strangers from one address only so many are heard at a time.
        var home = OperatingSystem.IsMacOS() ? IPAddress.Loopback : new IPAddress([127, 1, (byte)(room >> 8), (byte)room]);
        network.Start(home, IPAddress.IPv6Any, 0, true);
        at = new(IPAddress.Loopback, port);
    }

    public bool IsIn => marble != 0;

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
            network.SendUnconnectedMessage(Finder.Question(0), at);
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
        if (time >= enterAt)
        {
            enterAt = double.PositiveInfinity;
            Enter();
        }
        network.ManualUpdate((float)(time - now));
        now = time;
    }

    void Say(Message message, DeliveryMethod method = DeliveryMethod.ReliableOrdered)
    {
        writer.Reset();
        message.Over(new(writer));
        service?.Send(writer, method);
    }

    void Enter() => Say(new(isFirst ? What.Opened : What.Entered) { Text = $"{room}" });

    public void OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type)
    {
        if (service is not null)
            return;
        var told = Finder.Read(from, reader, 0)!;
        seal = told.Seal;
        service = network.Connect(from, told.Wish());
    }

    public void OnPeerConnected(LiteNetPeer peer) => Enter();

    public void OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        var news = Message.Read(reader);
        switch (news.What)
        {
            case What.Refused:
                // The first one isn't there yet.
                enterAt = now + 200;
                break;
            case What.Entered:
                own = news.Player;
                Say(new(What.Made) { Player = own, Text = "Marble" });
                break;
            case What.Made when news.Player == own:
                marble = news.Object;
                break;
        }
    }

    public void OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info) { }

    public void OnConnectionRequest(LiteConnectionRequest request) => request.RejectForce();

    public void Dispose() => network.Stop(false);
}
