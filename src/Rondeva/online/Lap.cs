namespace Rondeva.Online;

/// <summary>One of the races that friends hold, one after the other.</summary>
/// <param name="Number">From 1.</param>
/// <param name="Since">When it came, on the shared clock.</param>
sealed record Lap(int Number, double Since)
{
    /// <summary>Draws what chance decides for it, alike for all.</summary>
    public Random Luck { get; } = new((int)(long)(Since * 1000));

    /// <summary>When all marbles that it waits for are there.</summary>
    public double Full { get; set; } = Since;

    /// <summary>Seconds from then on until the gate opens.</summary>
    public float Delay { get; set; }

    public double Start => Full + Delay;

    /// <summary>Seconds that the race has run here since then. None until the gate opens, whatever is added.</summary>
    public double? Run { get; set; }

    /// <summary>When somebody got the point.</summary>
    public double? Scored { get; set; }
}
