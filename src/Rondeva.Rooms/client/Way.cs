using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>A player's way to services: carries questions to any of them, and connects with the one that holds the room.</summary>
sealed class Way : ILiteNetEventListener, IDisposable
{
    readonly LiteNetManager network;

    /// <summary>In bytes: ten times what a race needs. Whoever never stops talking would fill the memory while the game stands still.</summary>
    readonly Allowance line = new(300_000, 50_000);

    /// <summary>The same for answers, in packets.</summary>
    readonly Allowance answers = new(300, 300);

    static readonly Message lost = new(What.Left) { Text = "The connection was lost." };

    LiteNetPeer? service;

    /// <summary>What all packets from and to the service end with.</summary>
    long ticket;

    public Way()
    {
        NetDebug.Logger = new Silence();
        network = new(this, new Seal(
            ticketOf: _ => ticket,
            // Answers count while the player looks for a room, and after that only the service that holds it.
            hears: (from, shown, bytes) => shown is null ? service is null && answers.Covers(1) : shown == ticket && from is LiteNetPeer && line.Covers(bytes)))
        {
            UnconnectedMessagesEnabled = true,
            AutoRecycle = true,
            IPv6Enabled = false,
            DisconnectTimeout = 8000,
            // The first answer gets lost where it comes before the library expects any.
            ReconnectDelay = 100,
            MaxConnectAttempts = 50,
            MtuOverride = Protocol.LongestPacket,
            MaxFragmentsCount = Protocol.MostParts,
        };
        network.Start();
    }

    public required Action<IPEndPoint, Answer> Answered { get; init; }

    /// <summary>Told what the service says. The last word is that the player is out, with the reason.</summary>
    public required Action<Message> Heard { get; init; }

    /// <summary>False once it has been closed for good.</summary>
    public bool IsThere => network.IsRunning;

    public bool IsConnected => service is not null;

    /// <summary>Nothing has been heard for a while. A line that is gone for a moment comes back.</summary>
    public bool IsSilent => service?.TimeSinceLastPacket > 2500;

    public void Poll() => network.PollEvents();

    public void Ask(Question question, IPEndPoint at) => network.SendUnconnectedMessage(question.Write(), at);

    public void Connect(IPEndPoint at, long with, Message wish)
    {
        ticket = with;
        service = network.Connect(at, wish.Write());
    }

    public void Send(Message message, DeliveryMethod method)
    {
        service?.Send(message.Write(), method);
        // Otherwise it waits for up to 15 ms.
        network.TriggerUpdate();
    }

    public void Disconnect()
    {
        if (service is not null)
            network.DisconnectPeer(service);
        service = null;
    }

    public void Dispose() => network.Stop(true);

    /// <summary>What gets lost is sent again soon, so that no call comes a second late.</summary>
    void ILiteNetEventListener.OnPeerConnected(LiteNetPeer connected) => (connected.ResendFixedDelay, connected.ResendRttMultiplier) = (10, 0.5f);

    void ILiteNetEventListener.OnPeerDisconnected(LiteNetPeer gone, DisconnectInfo info)
    {
        if (gone != service)
            return;
        service = null;
        // Where nobody has answered, the player may knock again.
        if (info.Reason != DisconnectReason.ConnectionFailed)
            Heard(Message.Read(info.AdditionalData) is { What: What.Left } why ? why : lost);
    }

    void ILiteNetEventListener.OnNetworkReceive(LiteNetPeer from, NetPacketReader said, DeliveryMethod method)
    {
        if (from != service)
            return;
        if (Message.Read(said) is { } message)
        {
            Heard(message);
            return;
        }
        // No service talks nonsense, and each word of it takes its time.
        Disconnect();
        Heard(lost);
    }

    void ILiteNetEventListener.OnNetworkReceiveUnconnected(IPEndPoint from, NetPacketReader said, UnconnectedMessageType type)
    {
        if (Answer.Read(said) is { } answer)
            Answered(from, answer);
    }

    void ILiteNetEventListener.OnConnectionRequest(LiteConnectionRequest request) => request.RejectForce();
}
