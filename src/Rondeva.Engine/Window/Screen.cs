using System.Runtime.InteropServices;

namespace Rondeva.Engine;

/// <summary>Looks for a usable screen first: on Linux, opening a window without one ends the process on the spot.</summary>
static partial class Screen
{
    /// <summary>What is missing, in a sentence; none when a window can open.</summary>
    public static string? Missing()
    {
        if (!NativeLibrary.TryLoad("libX11.so.6", out _))
            return "No window can be opened: the library libX11 is missing.";
        if (!NativeLibrary.TryLoad("libGL.so.1", out _))
            return "No window can be opened: the library libGL is missing.";
        var screen = Open(0);
        if (screen == 0)
            return Environment.GetEnvironmentVariable("DISPLAY") is null or ""
                ? "There is no screen to open a window on: DISPLAY is not set."
                : "There is no screen to open a window on: the one that DISPLAY names does not answer.";
        Close(screen);
        return null;
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")]
    private static partial nint Open(nint name);

    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")]
    private static partial int Close(nint screen);
}
