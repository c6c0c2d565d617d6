using System.Net;

namespace Rondeva.Rooms;

/// <summary>
/// The devices in the same networks. Linux keeps what goes to an address that nobody has for seconds, until nothing else goes out, and anybody can
/// write such addresses on packets, or fall silent. So little goes to whom it hasn't found.
/// </summary>
/// <param name="port">From which a service sends. None for a game, which only asks.</param>
/// <param name="isAtHome">The service is there for those in the same networks.</param>
sealed class Neighbours(Func<int>? port = null, bool isAtHome = false)
{
    /// <summary>Where Linux tells whom it has found, and whom it looks for in vain. Other systems keep next to nothing.</summary>
    const string Found = "/proc/net/arp";

    /// <summary>Linux rarely knows more. Where it does, anybody there could make up hundreds of thousands.</summary>
    const int Most = 1024;

    /// <summary>All who come to a service at home from elsewhere.</summary>
    public const string Far = "far";

    /// <summary>In packets.</summary>
    readonly Allowances risks = new(1, 0.1);

    /// <summary>
    /// In a school's network many addresses share those, and anybody can write all the others on packets. So whoever hasn't been looked for in the last
    /// minutes is, all the same. Then Linux knows a friend.
    /// </summary>
    readonly double[] soughtUntil = new double[4096];
    readonly Allowance firsts = new(60, 15);
    const double Minutes = 200;

    /// <summary>The same for those who were there a moment ago. Were nothing sent, Linux wouldn't look for them again.</summary>
    readonly Allowances lost = new(2, 2);

    /// <summary>For all of those together: a single device can have hundreds of addresses, and fall silent.</summary>
    readonly Allowance lostInAll = new(30, 20);

    /// <summary>In looks for somebody who isn't known yet.</summary>
    readonly Allowances comers = new(3, 1);

    /// <summary>The network card behind each address. None where nobody has answered.</summary>
    Dictionary<IPAddress, string?> found = [];
    double readAt = double.NegativeInfinity;
    bool looksInVain;

    /// <summary>
    /// Where Linux tells how much of what was sent hasn't gone out, and how many bytes are fine. It keeps 213,000 for a single router that is gone, and
    /// with 426,000 all have to wait.
    /// </summary>
    const string Sent = "/proc/net/udp";
    const int Fine = 250_000;
    bool isHeldUp;

    /// <summary>In packets that go out even then: it may be nothing else than a slow line.</summary>
    readonly Allowance few = new(20, 20);

    /// <summary>When that was read, and how much has gone to strangers since: a burst would be over before the next look.</summary>
    (double At, int Since) counted = (double.NegativeInfinity, 0);
    const int Burst = 50;

    public List<Network> Networks { get; set; } = Network.All();

    /// <summary>That is this device itself.</summary>
    public bool IsOwn(IPAddress address) => Networks.Exists(network => network.Own.Equals(address));

    public bool Has(IPAddress address) => Networks.Exists(network => network.Has(address));

    /// <summary>A device at home can tell the system to find a thousand others, far away, by way of it.</summary>
    bool MayBeNear(IPAddress address) => isAtHome && !Has(address) && !IPAddress.IsLoopback(address);

    /// <summary>Whether a packet goes there, and keeps no other waiting.</summary>
    /// <param name="isProven">Somebody there has repeated what only that address was told, or the player has entered it.</param>
    public bool Reach(IPEndPoint to, bool isProven)
    {
        if (!OperatingSystem.IsLinux())
            return true;
        Look();
        // Anybody at home can also lead what goes elsewhere to where nobody is. What goes to all finds its way.
        if (!Has(to.Address))
            return isProven && !MayBeNear(to.Address) || !looksInVain || Networks.Exists(network => network.Broadcast.Equals(to.Address))
                || !IsHeldUp() || few.Covers(1);
        // Some networks need nobody to be found, and all who are there are missing in the table.
        var isListed = found.TryGetValue(to.Address, out var card);
        return card is not null || isProven && !isListed || (isProven ? lost.Covers(to.Address) && lostInAll.Covers(1) : MaySeek(to.Address));
    }

    bool MaySeek(IPAddress somebody)
    {
        ref var until = ref soughtUntil[Network.Bits(somebody) % soughtUntil.Length];
        if (!risks.Covers(somebody) && (Uptime.Now < until || !firsts.Covers(1)))
            return false;
        until = Uptime.Now + Minutes;
        return true;
    }

    /// <summary>Some of those who are there. Many a firewall lets in only what comes from whom the game has asked alone.</summary>
    public IEnumerable<IPAddress> Some()
    {
        Look();
        return found.Where(one => one.Value is not null && Has(one.Key)).Select(one => one.Key).Shuffle().Take(32);
    }

    /// <summary>
    /// Who is behind an address: at home one device can have all that are free. For a service on the internet, and where the system doesn't tell, each
    /// counts for itself.
    /// </summary>
    public string DeviceOf(IPAddress address)
    {
        // Whoever has just come isn't in there yet. The system also forgets whom nothing was sent to for a minute, and to read it all takes time.
        if (Has(address) && !found.ContainsKey(address) && comers.Covers(address))
            readAt = double.NegativeInfinity;
        Look();
        // Whoever is silent until the system has forgotten the card would otherwise be as many devices as addresses.
        return found.GetValueOrDefault(address) ?? (MayBeNear(address) ? Far : found.Count > 0 && Has(address) ? "" : $"{address}");
    }

    void Look()
    {
        // Whoever can't be found any more and goes on asking would be answered until the next look, and keep all others waiting.
        if (!OperatingSystem.IsLinux() || Uptime.Now - readAt < (isAtHome && IsHeldUp() ? 0.01 : 0.2))
            return;
        (readAt, found) = (Uptime.Now, Read());
        looksInVain = found.ContainsValue(null);
    }

    bool IsHeldUp()
    {
        if (port is null || ++counted.Since < Burst && Uptime.Now - counted.At < 0.01)
            return isHeldUp;
        counted = (Uptime.Now, 0);
        try
        {
            var own = $":{port():X4}";
            return isHeldUp = File.ReadLines(Sent).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .Any(parts => parts[1].EndsWith(own, StringComparison.Ordinal) && Convert.ToInt64(parts[4].Split(':')[0], 16) > Fine);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return isHeldUp = false;
        }
    }

    static Dictionary<IPAddress, string?> Read()
    {
        try
        {
            return File.ReadLines(Found).Skip(1).Take(Most).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .GroupBy(parts => IPAddress.Parse(parts[0]), parts => parts[2] == "0x0" ? null : parts[3])
                .ToDictionary(one => one.Key, one => one.FirstOrDefault(card => card is not null));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }
}
