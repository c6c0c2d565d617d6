using System.Diagnostics;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// Finds the service where the players are. With an address it is asked alone; otherwise this machine and the home network
/// are, and where nobody answers one is started here.
/// </summary>
sealed class Finder(LiteNetManager network, string address, Action<int> startService)
{
    const double Patience = 0.3;
    const double GiveUp = 12;
    const double AskAgain = 2.5;

    /// <summary>Anybody in the network can answer under ever new names.</summary>
    const int MostAnswers = 200;

    /// <summary>Repeated in the answer, so that nobody answers who wasn't asked. The home network hears it: each finder has its own.</summary>
    readonly long own = Random.Shared.NextInt64();

    readonly Stopwatch looking = Stopwatch.StartNew();
    readonly Dictionary<int, Answer> answers = [];

    /// <summary>From where nobody let us in. Anybody in the network can answer.</summary>
    readonly HashSet<IPAddress> shut = [];

    /// <summary>Looking up a name may take seconds. None where it leads nowhere.</summary>
    readonly Task<IPEndPoint?> given = Task.Run(() => Read(address));
    int? current;
    double asked = double.NegativeInfinity;
    double decideAt = Patience;
    bool hasStarted;

    /// <summary>Why there is no service, for the player to read. None while one may still answer.</summary>
    public string? Trouble
    {
        get
        {
            if (current is not null)
                return null;
            if (address != "" && given is { IsCompleted: true, Result: null })
                return $"{address} can't be found. Is it written right?";
            if (looking.Elapsed.TotalSeconds < GiveUp)
                return null;
            if (address != "")
                return $"Nobody answers at {address}. Does it run the same version of the game? Yours is {Protocol.Version}.";
            // A service of this version would have answered.
            return IPGlobalProperties.GetIPGlobalProperties().GetActiveUdpListeners().Any(at => at.Port == Protocol.Port)
                ? "Another version of the game still has rooms open on this device. They close a minute after everybody has left."
                : "No game could be reached. Is this device on a network?";
        }
    }

    /// <summary>How many players were in rooms a moment ago.</summary>
    public int Players => current is { } id && answers.TryGetValue(id, out var answer) ? answer.Players : 0;

    /// <summary>A service to go to, where that is another one than before.</summary>
    public Answer? Look()
    {
        if (!given.IsCompleted)
            return null;
        var now = looking.Elapsed.TotalSeconds;
        if (now - asked > (current is null ? 0.1 : AskAgain))
        {
            asked = now;
            foreach (var at in Addresses())
                network.SendUnconnectedMessage(Question(own), at);
        }
        if (now < decideAt && (address == "" || answers.Count == 0))
            return null;
        decideAt = now + Patience;
        // To where most players are in rooms, else to the one that has run longest: two started at once become one.
        var best = answers.Values.Where(answer => now - answer.Heard < 2 * AskAgain)
            .OrderBy(answer => shut.Contains(answer.At.Address))
            .ThenByDescending(answer => answer.Players)
            .ThenByDescending(answer => answer.Age - answer.Heard)
            .FirstOrDefault();
        if (best is null)
        {
            if (!hasStarted && current is null && Own() is { } port)
                startService(port);
            hasStarted = true;
            return null;
        }
        if (best.Id == current)
            return null;
        current = best.Id;
        return best;
    }

    /// <summary>The one chosen didn't let us in.</summary>
    public void Again()
    {
        if (current is { } gone && answers.Remove(gone, out var answer))
            shut.Add(answer.At.Address);
        current = null;
    }

    /// <summary>The port for a service on this machine, where one may be started.</summary>
    int? Own() => address == "" ? Protocol.Port : given.Result is { } at && IPAddress.IsLoopback(at.Address) ? at.Port : null;

    static IPEndPoint? Read(string address)
    {
        if (address == "")
            return null;
        var parts = address.Replace(" ", "").Split(':', 2);
        var port = (ushort)Protocol.Port;
        if (parts.Length > 1 && !ushort.TryParse(parts[1], out port))
            return null;
        try
        {
            return Dns.GetHostAddresses(parts[0], AddressFamily.InterNetwork).Select(at => new IPEndPoint(at, port)).FirstOrDefault();
        }
        catch (Exception fault) when (fault is SocketException or ArgumentException)
        {
            return null;
        }
    }

    IEnumerable<IPEndPoint> Addresses()
    {
        if (address != "")
            return given.Result is { } at ? [at] : [];
        return
        [
            new(IPAddress.Loopback, Protocol.Port),
            .. from card in NetworkInterface.GetAllNetworkInterfaces()
               where card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback
               from own in card.GetIPProperties().UnicastAddresses
               where own.Address.AddressFamily == AddressFamily.InterNetwork
               select new IPEndPoint(Broadcast(own.Address, own.IPv4Mask), Protocol.Port),
        ];
    }

    static IPAddress Broadcast(IPAddress own, IPAddress mask) =>
        new([.. own.GetAddressBytes().Zip(mask.GetAddressBytes(), (part, masked) => (byte)(part | ~masked))]);

    /// <summary>Filled up, as no answer is longer.</summary>
    public static byte[] Question(long own) =>
        [.. BitConverter.GetBytes(Protocol.Question), .. BitConverter.GetBytes(own), .. new byte[Protocol.QuestionLength - sizeof(int) - sizeof(long)]];

    public void Hear(IPEndPoint from, NetDataReader said)
    {
        if (Read(from, said, own, looking.Elapsed.TotalSeconds) is not { } answer)
            return;
        // The same one may answer on several ways; the first is the shortest, unless somebody else has only used its name.
        var isKnown = answers.TryGetValue(answer.Id, out var known) && !shut.Contains(known.At.Address);
        answers[answer.Id] = isKnown ? answer with { At = known!.At, Number = known.Number } : answer;
        if (answers.Count > MostAnswers)
            answers.Remove(answers.Values.MinBy(other => other.Heard)!.Id);
    }

    /// <summary>None for what is no answer.</summary>
    public static Answer? Read(IPEndPoint from, NetDataReader said, long own, double now) =>
        said.AvailableBytes < Protocol.QuestionLength || said.GetInt() != Protocol.Answer || said.GetLong() != own ? null
            : new(said.GetInt(), from, said.GetInt(), said.GetDouble(), said.GetLong(), now);

    /// <summary>A service, with the number that it hears the player by.</summary>
    public sealed record Answer(int Id, IPEndPoint At, int Players, double Age, long Number, double Heard);
}
