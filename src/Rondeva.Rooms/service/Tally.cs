using System.Net;

namespace Rondeva.Rooms;

/// <summary>How many of something each address has. To count them anew for whoever asks would take time from the races, once thousands are there.</summary>
sealed class Tally
{
    readonly Dictionary<IPAddress, int> counts = [];

    public int Of(IPAddress address) => counts.GetValueOrDefault(address);

    public void Add(IPAddress address, int more)
    {
        if ((counts[address] = Of(address) + more) == 0)
            counts.Remove(address);
    }
}
