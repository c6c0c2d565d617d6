namespace Rondeva.Online;

/// <summary>All that begins anew with each gate. The first one only leads up to a gate.</summary>
/// <param name="Number">How many gates there have been.</param>
/// <param name="Gate">The number of the gate's object.</param>
/// <param name="Since">When it came, on the shared clock.</param>
sealed record Lap(int Number, int Gate, double Since)
{
    /// <summary>All know that it is about to open.</summary>
    public bool IsCalled { get; set; }

    /// <summary>When it opens.</summary>
    public double? Start { get; set; }

    /// <summary>From then on a marble that was let go could have come through.</summary>
    public double Soonest { get; set; } = double.PositiveInfinity;

    /// <summary>Seconds that the race has run here since then.</summary>
    public double? Run { get; set; }

    /// <summary>When somebody got the point.</summary>
    public double? Scored { get; set; }

    /// <summary>Machines stand still until the gate opens, so that they run alike for all.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>When the host has last asked for something.</summary>
    public double Asked { get; set; } = double.NegativeInfinity;
}
