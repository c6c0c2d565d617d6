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
/// How many packets strangers may send. There are too many to know each, so some share what they may, by chance. Each has a share
/// with others from the same address, and one with whoever has such a port: neither a neighbour's flood nor one from a thousand
/// ports keeps others out.
/// </summary>
sealed class Shares(double atOnce, double aSecond)
{
    readonly Allowance[] ofAddresses = Some(atOnce, aSecond), ofPorts = Some(atOnce, aSecond);

    static Allowance[] Some(double atOnce, double aSecond) => [.. Enumerable.Range(0, 128).Select(_ => new Allowance(atOnce, aSecond))];

    static bool Covers(Allowance[] shares, int whose) => shares[(uint)whose % shares.Length].Covers(1);

    public bool Covers(IPEndPoint from) =>
        Covers(ofAddresses, from.Address.GetHashCode()) || Covers(ofPorts, HashCode.Combine(from.Address, from.Port));
}
