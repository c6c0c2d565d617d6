using System.Runtime.InteropServices;

namespace Rondeva.Engine;

/// <summary>
/// On Linux, the C library keeps the room of large blocks that were freed, once it has seen some: after the pictures
/// have been read, that is more than a hundred megabytes. Told a limit, it gives them back.
/// </summary>
static partial class NativeMemory
{
    const int LargeBlock = -3;
    const int KeptRoom = -1;

    public static void GiveBackLargeBlocks()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            // A sheet of pictures is smaller: the room of the one before serves the next, as new room takes its time.
            SetOption(LargeBlock, 2 << 20);
            // Setting the one limit fixes the other at next to nothing. Drawing without a graphics card takes and frees
            // a block for every piece of a frame, and would then ask the system for each of them.
            SetOption(KeptRoom, 64 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have neither the habit nor the option.
        }
    }

    /// <summary>What a scene has left in pieces between others goes back too, once the next one is under way.</summary>
    public static void GiveBackRest()
    {
        if (OperatingSystem.IsLinux() && Window.IsOpen)
            Task.Run(async () =>
            {
                await Task.Delay(2000);
                try
                {
                    Trim(0);
                }
                catch (EntryPointNotFoundException)
                {
                    // As above.
                }
            });
    }

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nint kept);

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
