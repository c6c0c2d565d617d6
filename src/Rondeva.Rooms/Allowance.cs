using System.Net;

namespace Rondeva.Rooms;

/// <summary>How much somebody may do: so much at once, and so much a second from then on.</summary>
sealed class Allowance(double atOnce, double aSecond)
{
    double used;
    double usedAt;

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

/// <summary>The same for each address. There are too many to know them all, so a few share theirs, by chance.</summary>
sealed class Allowances(double atOnce, double aSecond)
{
    readonly Allowance[] all = [.. Enumerable.Range(0, 1024).Select(_ => new Allowance(atOnce, aSecond))];

    public bool Covers(IPAddress whose) => all[(uint)whose.GetHashCode() % all.Length].Covers(1);
}
