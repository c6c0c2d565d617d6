using System.Net;

namespace Rondeva.Rooms;

/// <summary>
/// The devices in the same networks. Linux keeps what goes to an address that nobody has for seconds, until nothing else goes out, and anybody can
/// write such addresses on packets, or fall silent. So little goes to whom it hasn't found.
/// </summary>
sealed class Neighbours
{
    /// <summary>Where Linux tells whom it has found, and whom it looks for in vain. Other systems keep next to nothing.</summary>
    const string Found = "/proc/net/arp";

    /// <summary>Linux rarely knows more. Where it does, anybody there could make up hundreds of thousands.</summary>
    const int Most = 1024;

    /// <summary>In packets.</summary>
    readonly Allowances risks = new(2, 0.1);

    /// <summary>The same for those who were there a moment ago. Were nothing sent, Linux wouldn't look for them again.</summary>
    readonly Allowances lost = new(2, 2);
    Dictionary<IPAddress, bool> found = [];
    double readAt = double.NegativeInfinity;

    public List<Network> Networks { get; set; } = Network.All();

    /// <summary>That is this device itself.</summary>
    public bool IsOwn(IPAddress address) => Networks.Exists(network => network.Own.Equals(address));

    /// <summary>Also those that devices give themselves where nobody gives them any: many a system knows the way there without having one.</summary>
    public bool Has(IPAddress address) => Networks.Exists(network => network.Has(address)) || Network.Bits(address) >> 16 == 0xA9FE;

    /// <summary>Whether a packet goes there, and keeps no other waiting.</summary>
    /// <param name="isProven">Somebody there has repeated what only that address was told, or the player has entered it.</param>
    public bool Reach(IPEndPoint to, bool isProven)
    {
        if (!OperatingSystem.IsLinux() || !Has(to.Address))
            return true;
        if (Uptime.Now - readAt > 0.2)
            (readAt, found) = (Uptime.Now, Read());
        // Some networks need nobody to be found, and all who are there are missing in the table.
        var isListed = found.TryGetValue(to.Address, out var isThere);
        return isThere || isProven && !isListed || (isProven ? lost : risks).Covers(to.Address);
    }

    static Dictionary<IPAddress, bool> Read()
    {
        try
        {
            return File.ReadLines(Found).Skip(1).Take(Most).Select(line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                .GroupBy(parts => IPAddress.Parse(parts[0]), parts => parts[2] != "0x0").ToDictionary(card => card.Key, card => card.Contains(true));
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }
}
