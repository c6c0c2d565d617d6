using System.Runtime.InteropServices;

namespace Rondeva.Engine;

/// <summary>
/// On Linux, the C library keeps the room of large blocks that were freed, once it has seen some: of all the pictures
/// that come and go, that is more than fifty megabytes. Told a limit, it gives them back.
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
            // Every picture that is let go is larger.
            SetOption(LargeBlock, 256 << 10);
            // Setting the one limit fixes the other at next to nothing. Drawing without a graphics card takes and frees
            // a block for every piece of a frame, and would then ask the system for each of them.
            SetOption(KeptRoom, 64 << 20);
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries have neither the habit nor the option.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
