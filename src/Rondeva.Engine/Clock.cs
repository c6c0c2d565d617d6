namespace Rondeva.Engine;

/// <summary>Game time.</summary>
public static class Clock
{
    /// <summary>Length of a physics step in seconds of game time. Never changes, whatever the scale.</summary>
    public const float StepLength = 0.02f;

    /// <summary>1 is normal speed, 2 double, 0 a pause.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Game time since the last frame; inside a step, the step's length.</summary>
    public static float Delta { get; internal set; }

    /// <summary>Time since the last frame, whatever the scale.</summary>
    public static float RealDelta { get; internal set; }

    /// <summary>Game time since the start.</summary>
    public static double Now { get; internal set; }

    public static double RealNow { get; internal set; }

    /// <summary>How far the drawn moment lies between the last two steps, 0..1.</summary>
    public static float Between { get; internal set; }
}
