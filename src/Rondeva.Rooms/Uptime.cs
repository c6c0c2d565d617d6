using System.Diagnostics;

namespace Rondeva.Rooms;

/// <summary>Seconds since this process began to count. Neither the player nor the system can set it.</summary>
static class Uptime
{
    static readonly Stopwatch running = Stopwatch.StartNew();

    public static double Now => running.Elapsed.TotalSeconds;
}
