using System.Numerics;

namespace Rondeva.Race;

/// <summary>Where races are held: the gate, and the heights of everything below it.</summary>
public sealed record Venue(Gate Gate)
{
    /// <summary>Levels of one to five segments.</summary>
    public static readonly Venue Stacked = new(new Gate(new(0, 2.7f), 1.85f, 0.15f) { Bar = new(2.5f, 0.2f), Floor = 0.3f })
    {
        Track = -1,
        FinishBelow = 15.75f,
        Top = 0.5f,
        Grid = StartGrid.Stacked,
        SmallGrid = StartGrid.FewStacked,
    };

    /// <summary>A single track, two screens high with its gate. Its own space is that of the world.</summary>
    public static readonly Venue Classic = new(new Gate(new(0, 3.2f), 1.6f, 0.15f) { Bar = new(1.9f, 0.18f) })
    {
        Track = 0,
        FinishBelow = 15.25f,
        Top = 3.2f,
        Grid = StartGrid.Classic,
        SmallGrid = StartGrid.FewClassic,
        KeepsStarts = true,
        HasPainting = true,
        Headroom = 0.25f,
    };

    /// <summary>Height of the first segment's origin.</summary>
    public float Track { get; init; }

    /// <summary>How far the finish lies below the last segment's origin.</summary>
    public float FinishBelow { get; init; }

    /// <summary>Where a lost marble comes back, unless it has passed a checkpoint.</summary>
    public float Top { get; init; }

    /// <summary>Where the marbles of a full field wait for the start.</summary>
    public required IReadOnlyList<Vector2> Grid { get; init; }

    /// <summary>Where a handful waits, none nearer to the way out than the others.</summary>
    public required IReadOnlyList<Vector2> SmallGrid { get; init; }

    /// <summary>Every marble keeps its start from race to race, and the gate takes care that this is fair. Elsewhere starts are dealt.</summary>
    public bool KeepsStarts { get; init; }

    /// <summary>Each track has one behind its gate.</summary>
    public bool HasPainting { get; init; }

    /// <summary>The view begins so much higher, as the gate would stand behind what lies at the upper edge.</summary>
    public float Headroom { get; init; }
}
