namespace Rondeva.Online;

/// <summary>All that begins anew with each gate. The first one only leads up to a gate.</summary>
/// <param name="Number">How many gates there have been.</param>
/// <param name="Gate">The number of the gate's object.</param>
/// <param name="Since">When it came, on the shared clock.</param>
sealed record Lap(int Number, int Gate, double Since)
{
    /// <summary>What is drawn anew for it comes from this number, alike for all.</summary>
    public int Seed { get; init; }

    /// <summary>When the gate opens.</summary>
    public double? Start { get; set; }

    /// <summary>Seconds that the race has run here since then.</summary>
    public double? Run { get; set; }

    /// <summary>When somebody got the point.</summary>
    public double? Scored { get; set; }

    /// <summary>When the player has last called from the finish.</summary>
    public double Called { get; set; } = double.NegativeInfinity;

    /// <summary>When the host has last asked for something.</summary>
    public double Asked { get; set; } = double.NegativeInfinity;
}
