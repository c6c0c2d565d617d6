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
/// How many packets strangers may send. There are too many to know each, so some share what they may, by chance: a flood from
/// one place keeps few others out, and one from everywhere nobody for long.
/// </summary>
sealed class Shares(double atOnce, double aSecond)
{
    readonly Allowance[] shares = [.. Enumerable.Range(0, 128).Select(_ => new Allowance(atOnce, aSecond))];

    public bool Covers(IPEndPoint from) => shares[(uint)from.Address.GetHashCode() % shares.Length].Covers(1);
}
