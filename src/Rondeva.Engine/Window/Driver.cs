using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Where the graphics driver offers too little, Raylib gives a warning and crashes. This ends the game in between, with a sentence.</summary>
static unsafe partial class Driver
{
    const string Missing = "No window can be opened: the graphics driver of this screen has no OpenGL 3.3.";
    const string NoScreen = "No window can be opened: no screen is connected and switched on.";

    /// <summary>Who says so on Linux, Windows and macOS. Other warnings harm nobody.</summary>
    static readonly string[] drivers = ["GLX:", "EGL:", "WGL:", "NSGL:", "Requested OpenGL"];

    public static void Watch(Action open)
    {
        Raylib.SetTraceLogCallback(&Hear);
        open();
        Raylib.SetTraceLogCallback(null);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void Hear(int level, sbyte* text, sbyte* values)
    {
        var warning = Logging.GetLogMessage((nint)text, (nint)values);
        var missing = warning.Contains("Failed to determine Monitor") ? NoScreen : drivers.Any(warning.Contains) ? Missing : null;
        if (missing is null)
        {
            Log.Write(warning);
            return;
        }
        Console.Error.WriteLine($"{warning}\n{missing}");
        // Nobody sees a terminal there.
        if (OperatingSystem.IsWindows())
            Show(0, missing, "Rondeva", 0);
        Environment.Exit(1);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int Show(nint window, string text, string title, uint kind);
}
