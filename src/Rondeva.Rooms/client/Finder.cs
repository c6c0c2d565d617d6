using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using LiteNetLib;
using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>
/// Finds the services where players are. With an address it is asked alone; otherwise this machine and the home network
/// are, and one is started here for the rooms that the player opens.
/// </summary>
sealed class Finder(LiteNetManager network, Neighbours neighbours, Doorman doorman, string address, Action<int> startService)
{
    const double Patience = 0.3;
    const double GiveUp = 12;
    const double AskAgain = 2.5;

    /// <summary>Where another version of the game has taken the port, no service comes about.</summary>
    const double StartAgain = 60;

    /// <summary>After which the player knocks again where nobody let in.</summary>
    const double TryAgain = 5;

    /// <summary>As many as a home network has addresses, since anybody there can have several.</summary>
    public const int MostServices = 256;

    readonly Stopwatch looking = Stopwatch.StartNew();

    /// <summary>By where they came from: the same service may answer on several ways.</summary>
    readonly Dictionary<IPEndPoint, Answer> answers = [];

    /// <summary>When the player last knocked there.</summary>
    readonly Dictionary<IPEndPoint, double> tried = [];

    /// <summary>Looking up a name may take seconds. None where it leads nowhere.</summary>
    readonly Task<IPEndPoint?> given = Task.Run(() => Read(address, neighbours));

    /// <summary>Where whoever is there was last asked.</summary>
    List<IPEndPoint> places = [];
    double asked = double.NegativeInfinity;
    double decideAt = Patience;
    double started = double.NegativeInfinity;

    /// <summary>When the player was last connected to anybody.</summary>
    double left;
    bool wasConnected;

    /// <summary>Why there is no service, for the player to read. None while one may still answer.</summary>
    public string? Trouble
    {
        get
        {
            if (address != "" && given is { IsCompleted: true, Result: null })
                return $"{address} can't be found.\nIs it written right?";
            if (looking.Elapsed.TotalSeconds - left < GiveUp)
                return null;
            // It has answered, and yet lets nobody in.
            if (address != "" && answers.Count > 0)
                return $"Too many players from your network are at {address} already.";
            if (address != "")
                return $"Nobody answers at {address}.\nDoes it run the same version of the game? Yours is {Protocol.Version}.";
            // A service of this version would have answered.
            return IsTaken(Protocol.Port)
                ? "Another version of the game still has rooms open on this device. They close a minute after everybody has left."
                : "No game could be reached. Is this device on a network?";
        }
    }

    /// <summary>Linux lists who holds a port only where it also knows IPv6.</summary>
    static bool IsTaken(int port)
    {
        try
        {
            using var own = new UdpClient(port);
            return false;
        }
        catch (SocketException)
        {
            return true;
        }
    }

    /// <summary>How many players were in rooms there a moment ago.</summary>
    public int PlayersAt(Answer service) => answers.GetValueOrDefault(service.At)?.Players ?? 0;

    /// <summary>The player is out of a room, and wants to see all others at once.</summary>
    public void Return()
    {
        tried.Clear();
        asked = double.NegativeInfinity;
    }

    /// <summary>Services to knock at, all at once: some may be none.</summary>
    public List<Answer> Look(bool isConnected)
    {
        if (!given.IsCompleted)
            return [];
        var now = looking.Elapsed.TotalSeconds;
        // A device that has slept loses all connections at once, and looked for the last time long ago.
        if (isConnected || wasConnected)
            left = now;
        wasConnected = isConnected;
        if (now - asked > (isConnected && now - started > AskAgain ? AskAgain : 0.1))
        {
            asked = now;
            if (address == "")
                neighbours.Networks = Network.All();
            places = [.. Addresses()];
            places.ForEach(place => Ask(place));
        }
        if (now < decideAt && (address == "" || answers.Count == 0))
            return [];
        decideAt = now + Patience;
        // A room on a neighbour's device would end with that, and anybody can keep it from the friends.
        var hasOwn = answers.Values.Any(answer => IPAddress.IsLoopback(answer.At.Address) && now - answer.Heard < 2 * AskAgain);
        if (!hasOwn && now - started > (isConnected ? StartAgain : GiveUp) && Own() is { } port)
        {
            started = now;
            startService(port);
        }
        var found = answers.Values.Where(answer => now - answer.Heard < 2 * AskAgain && now - tried.GetValueOrDefault(answer.At, double.NegativeInfinity) > TryAgain).ToList();
        found.ForEach(answer => tried[answer.At] = now);
        return found;
    }

    /// <summary>The player has entered its address: no friend's room is elsewhere.</summary>
    public bool IsEntered(IPEndPoint service) => given is { IsCompleted: true, Result: { } at } && at.Equals(service);

    /// <summary>The port for a service on this machine, where one may be started.</summary>
    int? Own() => address == "" ? Protocol.Port : given.Result is { } at && IPAddress.IsLoopback(at.Address) ? at.Port : null;

    static IPEndPoint? Read(string address, Neighbours neighbours)
    {
        if (address == "")
            return null;
        var parts = address.Replace(" ", "").Split(':', 2);
        var port = (ushort)Protocol.Port;
        if (parts.Length > 1 && !ushort.TryParse(parts[1], out port))
            return null;
        try
        {
            // Friends may all enter the host's address, and the host too.
            return Dns.GetHostAddresses(parts[0], AddressFamily.InterNetwork).Select(at => new IPEndPoint(neighbours.IsOwn(at) ? IPAddress.Loopback : at, port)).FirstOrDefault();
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
            .. neighbours.Networks.Select(network => network.Broadcast).Concat(neighbours.Some()).Select(at => new IPEndPoint(at, Protocol.Port)),
        ];
    }

    /// <summary>Each question bears the number of where it goes, and its answer repeats that: nobody answers for another.</summary>
    /// <param name="told">The number that came from there, if any. The service hears who repeats it however many others write the player's address on their questions.</param>
    void Ask(IPEndPoint at, long told = 0) => network.SendUnconnectedMessage(Question(doorman.NumberOf(at), told), at);

    /// <summary>As long as an answer, with the seal of whoever knows it in place of the service's number.</summary>
    public static byte[] Question(long number, long told = 0) =>
        [.. BitConverter.GetBytes(Protocol.Question), .. BitConverter.GetBytes(number), .. new byte[sizeof(int)], .. BitConverter.GetBytes(told ^ number)];

    public void Hear(IPEndPoint from, NetDataReader said)
    {
        // The device's own service answers in each network too, and would be taken for another one.
        if (neighbours.IsOwn(from.Address) || Read(from, said, looking.Elapsed.TotalSeconds) is not { } answer)
            return;
        if (answer.Asked == doorman.NumberOf(answer.At))
            Take(answer);
        // All at home have heard that question, and anybody can write another's address on an answer. So whoever is there is asked alone.
        else if (address == "" || places.Exists(place => answer.Asked == doorman.NumberOf(place)))
            Ask(answer.At, answer.Told);
    }

    /// <summary>Where there are too many, chance decides who makes way, or whoever comes first would keep all others out. This device stays.</summary>
    void Take(Answer answer)
    {
        if (answers.Count >= MostServices && !answers.ContainsKey(answer.At))
            answers.Remove(answers.Keys.Where(at => !IPAddress.IsLoopback(at.Address)).Shuffle().First());
        answers[answer.At] = answer;
    }

    /// <summary>None for what is no answer.</summary>
    public static Answer? Read(IPEndPoint from, NetDataReader said, double now) =>
        said.AvailableBytes < Protocol.QuestionLength || said.GetInt() != Protocol.Answer ? null
            // Once the player is connected, the network library's own kind of address stands there, which is another key.
            : new(new(from.Address, from.Port), said.GetLong(), said.GetInt(), said.GetLong(), now);

    /// <summary>A service, with the number of the question and the one that it has told.</summary>
    public sealed record Answer(IPEndPoint At, long Asked, int Players, long Told, double Heard)
    {
        /// <summary>What packets to there end with.</summary>
        public long Seal => Told ^ Asked;

        /// <summary>To come in, as the game that the service may know.</summary>
        public NetDataWriter Wish(long game = 0)
        {
            var wish = new NetDataWriter();
            wish.Put(game);
            wish.Put(Asked);
            return wish;
        }
    }
}
