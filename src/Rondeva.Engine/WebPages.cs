using System.Diagnostics;

namespace Rondeva.Engine;

/// <summary>Opens web pages in the player's browser.</summary>
public static class WebPages
{
    public static void Open(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page) || page.Scheme is not ("https" or "http"))
        {
            Log.Write($"Not a web address: \"{address}\".");
            return;
        }
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(page.AbsoluteUri) { UseShellExecute = true });
        }
        catch (Exception fault) when (fault is System.ComponentModel.Win32Exception or InvalidOperationException)
        {
            Log.Write($"No browser opened {page.AbsoluteUri}: {fault.Message}");
        }
    }
}
