using System.Diagnostics;

namespace Rondeva.Engine;

/// <summary>Opens web pages in the player's browser.</summary>
public static class WebPages
{
    /// <summary>Off while a tool plays: then a page is only noted in the log.</summary>
    internal static bool UseBrowser { get; set; } = true;

    public static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("https" or "http"))
        {
            Log.Write($"Not a web address: \"{address}\".");
            return;
        }
        if (!UseBrowser)
        {
            Log.Write($"The browser would show {page.AbsoluteUri}");
            return;
        }
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
        }
        // The folder that the game was started from may be gone.
        catch (Exception fault) when (fault is System.ComponentModel.Win32Exception or InvalidOperationException or IOException)
        {
            Log.Write($"No browser opened {page.AbsoluteUri}: {fault.Message}");
        }
    }
}
