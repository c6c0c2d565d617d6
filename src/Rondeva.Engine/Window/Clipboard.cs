using System.Diagnostics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>What was copied last, in any program.</summary>
static unsafe partial class Clipboard
{
    /// <summary>None where a picture was copied, or nothing can be had.</summary>
    public static string Text => !OperatingSystem.IsLinux() || Answers() ? Raylib.GetClipboardText_()?.Trim() ?? "" : "";

    /// <summary>
    /// On Linux the text stays with the program that it was copied in. Raylib would wait for ever for one that hangs, so it is
    /// first asked here, on a connection of its own, for what it has. A long text would be left half told.
    /// </summary>
    static bool Answers()
    {
        const int answered = 31, longestEvent = 192;
        var screen = Open(0);
        if (screen == 0)
            return false;
        var window = MakeWindow(screen, Root(screen), 0, 0, 1, 1, 0, 0, 0);
        var clipboard = Name(screen, "CLIPBOARD", 0);
        Ask(screen, clipboard, Name(screen, "TARGETS", 0), clipboard, window, 0);
        var answer = stackalloc byte[longestEvent];
        var start = Stopwatch.GetTimestamp();
        bool hasCome;
        while (!(hasCome = Take(screen, window, answered, answer) != 0) && Stopwatch.GetElapsedTime(start).TotalSeconds < 0.5)
            Thread.Sleep(1);
        Close(screen);
        return hasCome;
    }

    const string X11 = "libX11.so.6";

    [LibraryImport(X11, EntryPoint = "XOpenDisplay")]
    private static partial nint Open(nint name);

    [LibraryImport(X11, EntryPoint = "XCloseDisplay")]
    private static partial int Close(nint screen);

    [LibraryImport(X11, EntryPoint = "XDefaultRootWindow")]
    private static partial nint Root(nint screen);

    [LibraryImport(X11, EntryPoint = "XCreateSimpleWindow")]
    private static partial nint MakeWindow(nint screen, nint parent, int x, int y, uint width, uint height, uint border, nint borderColour, nint colour);

    [LibraryImport(X11, EntryPoint = "XInternAtom", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint Name(nint screen, string name, int mustExist);

    [LibraryImport(X11, EntryPoint = "XConvertSelection")]
    private static partial int Ask(nint screen, nint selection, nint kind, nint property, nint window, nint time);

    [LibraryImport(X11, EntryPoint = "XCheckTypedWindowEvent")]
    private static partial int Take(nint screen, nint window, int kind, byte* happening);
}
