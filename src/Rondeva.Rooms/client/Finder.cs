using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Rondeva.Rooms;

/// <summary>Asks who has rooms, once a second: at home everybody, elsewhere the one address that the player has entered.</summary>
sealed class Finder(string address, Way way)
{
    /// <summary>Seconds for which an answer counts. Some get lost.</summary>
    const double Kept = 5;

    readonly long number = Random.Shared.NextInt64();

    /// <summary>By where they came from.</summary>
    readonly Dictionary<IPEndPoint, (Answer Answer, double At)> answers = [];

    /// <summary>Looking up a name, or what networks there are, may take seconds.</summary>
    Task<IPEndPoint[]> search = Task.Run(() => Places(address));

    /// <summary>What it found last: nothing where the address leads nowhere. None before.</summary>
    IPEndPoint[]? places;
    double asked = double.NegativeInfinity;

    /// <summary>When it began to look: for the first time, after a race, or since the address is found.</summary>
    double since;

    public string Sought { get; set; } = "";

    /// <summary>Where the player's own rooms are: at home on this device. None until the address is found.</summary>
    public IPEndPoint? Own => address == "" ? new(IPAddress.Loopback, Protocol.Port) : places is [var at] ? at : null;

    /// <summary>Why no rooms are seen, for the player to read.</summary>
    public string? Trouble =>
        places is [] ? $"{address} can't be found.\nIs it written right?"
        // On this device a service comes with the first room.
        : Own is null || IPAddress.IsLoopback(Own.Address) || Heard.Any() || Uptime.Now - since < Kept ? null
        : $"Nobody answers at {address}.\nAre rooms open there, for version {Protocol.Version}?";

    /// <summary>At home, but in no network: only this device itself can be asked.</summary>
    public bool IsAlone => address == "" && places is [_];

    /// <summary>One service may answer on several ways.</summary>
    IEnumerable<(IPEndPoint At, Answer Answer)> Heard =>
        answers.Where(one => Uptime.Now - one.Value.At < Kept).Select(one => (one.Key, one.Value.Answer)).DistinctBy(one => one.Answer.Service);

    /// <summary>The newest first. They are looked at in every frame, so there is an end to them.</summary>
    public IReadOnlyList<Listed> Rooms => [.. Heard.SelectMany(one => one.Answer.Rooms.Select(room => room with { At = one.At })).Take(500)];

    public int Racing => Heard.Sum(one => one.Answer.Racing);

    /// <summary>None where nobody has answered.</summary>
    public Answer? AnswerOf(IPEndPoint service) => answers.TryGetValue(service, out var heard) && Uptime.Now - heard.At < Kept ? heard.Answer : null;

    public void Look()
    {
        if (Uptime.Now - asked < 1)
            return;
        if (Uptime.Now - asked > 3 || places is [])
            since = Uptime.Now;
        // The device may have come into a network, or into another one.
        if (search.IsCompletedSuccessfully && (address == "" || !Heard.Any()))
            (places, search) = (search.Result, Task.Run(() => Places(address)));
        if (places is null)
            return;
        asked = Uptime.Now;
        foreach (var place in places)
            Ask(place);
    }

    public void Ask(IPEndPoint at) => way.Ask(new(number, AnswerOf(at)?.Ticket ?? 0, Sought), at);

    public void Hear(IPEndPoint from, Answer answer)
    {
        if (answer.Number != number)
            return;
        // Whoever answers from ever new ports would fill the memory.
        if (answers.Count >= 256)
            answers.Clear();
        // Once the player was connected there, the network library's own kind of address stands there, which is another key.
        answers[new(from.Address, from.Port)] = (answer, Uptime.Now);
    }

    static IPEndPoint[] Places(string address) => address == "" ? Home() : Read(address);

    static IPEndPoint[] Read(string address)
    {
        var parts = address.Replace(" ", "").Split(':', 2);
        var port = (ushort)Protocol.Port;
        if (parts.Length > 1 && !ushort.TryParse(parts[1], out port))
            return [];
        try
        {
            // Friends may all enter the host's address, and the host too.
            return [.. Dns.GetHostAddresses(parts[0], AddressFamily.InterNetwork).Take(1).Select(at => new IPEndPoint(Cards().Any(own => own.Address.Equals(at)) ? IPAddress.Loopback : at, port))];
        }
        catch (Exception fault) when (fault is SocketException or ArgumentException)
        {
            return [];
        }
    }

    /// <summary>This device, and all others in the same networks.</summary>
    static IPEndPoint[] Home() => [new(IPAddress.Loopback, Protocol.Port), .. Cards().Select(own => new IPEndPoint(AllBeside(own), Protocol.Port))];

    static IPAddress AllBeside(UnicastIPAddressInformation own) => new([.. own.Address.GetAddressBytes().Zip(own.IPv4Mask.GetAddressBytes(), (part, mask) => (byte)(part | ~mask))]);

    static List<UnicastIPAddressInformation> Cards()
    {
        try
        {
            return
            [
                .. from card in NetworkInterface.GetAllNetworkInterfaces()
                   where card.OperationalStatus == OperationalStatus.Up && card.NetworkInterfaceType != NetworkInterfaceType.Loopback
                   from own in card.GetIPProperties().UnicastAddresses
                   where own.Address.AddressFamily == AddressFamily.InterNetwork
                   select own,
            ];
        }
        catch (Exception fault) when (fault is NetworkInformationException or ArgumentException)
        {
            // A card has vanished at this very moment.
            return [];
        }
    }
}
