using System.Net;

namespace Rondeva.Rooms;

/// <summary>How much somebody may do: so much at once, and so much a second from then on.</summary>
sealed class Allowance(double atOnce, double aSecond)
{
    double used;
    double usedAt;

    /// <summary>Half of what may be done at once is used up.</summary>
    public bool IsStrained => used > atOnce / 2;

    /// <summary>False for what would be too much. That doesn't count.</summary>
    public bool Covers(double amount)
    {
        var now = Uptime.Now;
        used = Math.Max(0, used - (now - usedAt) * aSecond);
        usedAt = now;
        if (used + amount > atOnce)
            return false;
        used += amount;
        return true;
    }
}

/// <summary>
/// What each of many may do. There are too many to know each, so some share theirs, by chance: but never two addresses of the same home, or
/// whoever writes all others on packets would use up those of a friend.
/// </summary>
sealed class Allowances(double atOnce, double aSecond)
{
    readonly Allowance[] all = [.. Enumerable.Range(0, 256).Select(_ => new Allowance(atOnce, aSecond))];

    public bool Covers(int whose) => all[(byte)whose].Covers(1);

    public bool Covers(IPAddress whose) => Network.Bits(whose) is var bits && Covers(HashCode.Combine(bits >> 8) + (int)bits);
}

/// <summary>
/// How many packets strangers may send. Each has a share with others from the same address, and one with whoever has such a port: neither a
/// neighbour's flood nor one from a thousand ports keeps others out.
/// </summary>
sealed class Shares(double atOnce, double aSecond)
{
    readonly Allowances ofAddresses = new(atOnce, aSecond), ofPorts = new(atOnce, aSecond);

    public bool Covers(IPEndPoint from) => ofAddresses.Covers(from.Address) || ofPorts.Covers(HashCode.Combine(from.Address, from.Port));
}
