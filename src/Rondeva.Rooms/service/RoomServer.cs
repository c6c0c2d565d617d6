using System.Diagnostics;
using System.Net;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>The service in which players meet: hears them, one at a time, and ends the connection of whoever talks nonsense.</summary>
public sealed class RoomServer : ILiteNetEventListener, IDisposable
{
    static readonly Stopwatch running = Stopwatch.StartNew();

    readonly Lock gate = new();
    readonly LiteNetManager network;
    readonly Outbox outbox;
    readonly Entrance entrance;
    readonly Doorman doorman = new();
    double toldAt;
    double usedUntil;

    /// <summary>As many may be open at once from one address, behind which a whole school may be.</summary>
    public RoomServer(int roomsOfAddress = 12)
    {
        NetDebug.Logger = new Silence();
        network = new(this)
        {
            UnconnectedMessagesEnabled = true,
            BroadcastReceiveEnabled = true,
            UnsyncedEvents = true,
            AutoRecycle = true,
            MaxFragmentsCount = Protocol.MostParts,
            PacketPoolSize = 100_000,
            // With native sockets it would never hear again once its process was stopped for a moment.
            UseNativeSockets = false,
            IPv6Enabled = false,
            UpdateTime = 10,
            DisconnectTimeout = 8000,
        };
        outbox = new(network);
        entrance = new(outbox, roomsOfAddress);
    }

    internal static double Now => running.Elapsed.TotalSeconds;

    /// <summary>Seconds for which nobody has been connected.</summary>
    public double Idle
    {
        get
        {
            lock (gate)
                return network.ConnectedPeersCount > 0 ? 0 : Now - usedUntil;
        }
    }

    /// <summary>False where the port is taken: another service runs there already.</summary>
    public bool Start(int port)
    {
        usedUntil = Now;
        return network.Start(port);
    }

    /// <summary>Returns once nobody has come for so many seconds.</summary>
    public void Serve(double patience = double.PositiveInfinity)
    {
        for (; Idle < patience; Thread.Sleep(100))
            Tend();
    }

    public int Port => network.LocalPort;

    public void Dispose() => network.Stop(true);

    /// <summary>Called some times a second, for what needs no message to happen.</summary>
    public void Tend()
    {
        lock (gate)
        {
            outbox.CutOffSilent();
            entrance.LetIn();
            if (Now - toldAt < 1)
                return;
            toldAt = Now;
            entrance.Tell();
        }
    }

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request)
    {
        lock (gate)
        {
            var from = request.RemoteEndPoint.Address;
            if (doorman.LetsIn(from, request.Data) && entrance.HasPlaceFor(from))
                request.Accept();
            else
                request.RejectForce();
        }
    }

    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer peer)
    {
        lock (gate)
        {
            // A lost packet is sent again soon, so that no call comes a second late.
            (peer.ResendFixedDelay, peer.ResendRttMultiplier) = (10, 0.5f);
            var member = new Member(peer);
            peer.Tag = member;
            entrance.Arrive(member);
        }
    }

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer peer, DisconnectInfo info)
    {
        lock (gate)
        {
            usedUntil = Now;
            if (peer.Tag is Member member)
                entrance.Depart(member);
        }
    }

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer peer, NetPacketReader reader, DeliveryMethod method)
    {
        lock (gate)
        {
            if (peer.Tag is not Member member)
                return;
            try
            {
                var ask = (Ask)reader.GetByte();
                if (member.Floods(ask, reader.AvailableBytes, Now))
                    throw new FormatException("Too much to hear.");
                Hear(member, ask, reader);
            }
            catch (Exception)
            {
                // Whatever it was that it sent, only its own connection ends.
                peer.Tag = null;
                entrance.Depart(member);
                network.DisconnectPeer(peer);
            }
        }
    }

    void Hear(Member from, Ask ask, NetDataReader said)
    {
        switch (ask)
        {
            case Ask.Name:
                from.Name = Names.Read(said) is { Length: > 0 } name ? name : "Player";
                break;
            case Ask.Time:
                var answer = outbox.Begin(What.Time);
                answer.Put(said.GetDouble());
                answer.Put(Now);
                outbox.SendSoon(from);
                break;
            case Ask.Create:
                entrance.Create(from, Names.Read(said), Table.Read(said));
                break;
            case Ask.Join:
                entrance.Join(from, Names.Read(said));
                break;
            case Ask.Leave when from.Room is not null:
                entrance.Leave(from);
                break;
            case Ask.Send when from.IsMaster:
                entrance.SendOut(from.Room!, said.GetInt());
                break;
            default:
                from.Room?.Hear(from, ask, said);
                break;
        }
    }

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader reader, UnconnectedMessageType type)
    {
        if (doorman.Answer(from.Address, reader, entrance.Inside, Now) is { } answer)
            network.SendUnconnectedMessage(answer, from);
    }

    /// <summary>Strangers send all kinds of things; each would be a line in the log.</summary>
    internal sealed class Silence : INetLogger
    {
        public void WriteNet(NetLogLevel level, string text, params object[] arguments) { }
    }
}
