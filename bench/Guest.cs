using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;
using Rondeva.Rooms;

namespace Bench;

/// <summary>A player who only sends places. Thousands of them fit into a process, as none has threads of its own.</summary>
sealed class Guest : ILiteNetEventListener, IDisposable
{
    const int PlacesASecond = 20;
    const int PlaceLength = 12;

    readonly LiteNetManager network;
    readonly NetDataWriter writer = new();
    readonly LiteNetPeer service;
    readonly bool isFirst;
    readonly byte[] place = new byte[PlaceLength];
    double untilNext;
    double untilAgain = double.PositiveInfinity;
    int own;
    int marble;
    bool isMeasured;

    public Guest(int number, int port)
    {
        (Room, isFirst) = (number / Protocol.MostPlayers, number % Protocol.MostPlayers == 0);
        untilNext = number * 7 % (1000 / PlacesASecond);
        network = new(this) { AutoRecycle = true, EnableStatistics = true, MaxConnectAttempts = 60 };
        network.StartInManualMode(0);
        service = network.Connect(new IPEndPoint(IPAddress.Loopback, port), Protocol.Key);
    }

    public int Room { get; }

    public bool IsIn => marble != 0;

    public long Sent { get; private set; }

    /// <summary>Milliseconds that places of the others took to come here.</summary>
    public List<float> Delays { get; } = [];

    /// <summary>Bytes, without the 28 that the network adds to each packet.</summary>
    public long Up => network.Statistics.BytesSent;

    public long Down => network.Statistics.BytesReceived;

    public void Tend(float passed, bool measures)
    {
        if (measures && !isMeasured)
            network.Statistics.Reset();
        isMeasured = measures;
        network.PollEvents();
        if ((untilNext -= passed) <= 0)
        {
            untilNext = Math.Max(0, untilNext + 1000.0 / PlacesASecond);
            if (IsIn)
                SendPlace();
        }
        if ((untilAgain -= passed) <= 0)
        {
            untilAgain = double.PositiveInfinity;
            Enter();
        }
        network.ManualUpdate(passed);
    }

    void SendPlace()
    {
        BinaryPrimitives.WriteInt64LittleEndian(place, Stopwatch.GetTimestamp());
        Begin(Ask.Place).Put(marble);
        writer.Put(place);
        service.Send(writer, DeliveryMethod.Unreliable);
        if (isMeasured)
            Sent++;
    }

    NetDataWriter Begin(Ask what)
    {
        writer.Reset();
        writer.Put((byte)what);
        return writer;
    }

    void Enter()
    {
        Begin(isFirst ? Ask.Create : Ask.Join).Put($"{Room}");
        if (isFirst)
            new Table().Write(writer);
        service.Send(writer, DeliveryMethod.ReliableOrdered);
    }

    public void OnPeerConnected(LiteNetPeer peer) => Enter();

    public void OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        switch ((Tell)reader.GetByte())
        {
            case Tell.Refused:
                // The first one isn't there yet.
                untilAgain = 200;
                break;
            case Tell.Entered:
                reader.GetString();
                own = reader.GetInt();
                Begin(Ask.Make).Put("Marble");
                writer.Put(true);
                new Table().Write(writer);
                service.Send(writer, DeliveryMethod.ReliableOrdered);
                break;
            case Tell.Made:
                var made = reader.GetInt();
                reader.GetString();
                if (reader.GetInt() == own)
                    marble = made;
                break;
            case Tell.Place when isMeasured:
                reader.GetInt();
                Delays.Add((float)Stopwatch.GetElapsedTime(reader.GetLong()).TotalMilliseconds);
                break;
        }
    }

    public void OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info) { }

    public void OnNetworkError(IPEndPoint from, SocketError error) { }

    public void OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type) { }

    public void OnNetworkLatencyUpdate(LiteNetPeer peer, int latency) { }

    public void OnConnectionRequest(LiteConnectionRequest request) => request.RejectForce();

    public void OnMessageDelivered(LiteNetPeer peer, object data) { }

    public void OnPeerAddressChanged(LiteNetPeer peer, IPEndPoint before) { }

    public void Dispose() => network.Stop(false);
}
