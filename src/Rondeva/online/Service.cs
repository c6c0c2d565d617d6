using System.Diagnostics;
using System.Globalization;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Rondeva.Engine;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>The game once more, without a window: it only holds the rooms in which players meet.</summary>
public static partial class Service
{
    const string Word = "--rooms";

    /// <summary>Seconds that a service started by a game waits for somebody to come.</summary>
    const double Patience = 60;

    /// <summary>Starts one on this machine. It goes on when this game ends. False where the port is taken.</summary>
    internal static bool Start(int port)
    {
        // Whoever plays has no "dotnet", unless the game was started by it.
        var running = Environment.ProcessPath!;
        string[] program = Path.GetFileNameWithoutExtension(running) == "dotnet" ? [running, Path.Combine(AppContext.BaseDirectory, "Rondeva.dll")] : [running];
        string[] words = [.. program, Word, port.ToString(CultureInfo.InvariantCulture), "brief"];
        // A process dies with its starter's terminal, unless it has a session of its own. Without a path it would be sought in the
        // current folder too, which may be gone.
        if (OperatingSystem.IsLinux())
            words = ["/usr/bin/env", "setsid", .. words];
        try
        {
            // Throws where the port is taken.
            new UdpClient(port).Dispose();
            using var service = Process.Start(new ProcessStartInfo(words[0], words[1..])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
                RedirectStandardInput = true,
                CreateNoWindow = true,
            });
            return true;
        }
        catch (System.ComponentModel.Win32Exception fault)
        {
            Log.Write($"No rooms could be opened on this device: {fault.Message}");
            return false;
        }
    }

    /// <summary>None for a command line that asks for a game.</summary>
    public static int? Run(string[] arguments)
    {
        if (arguments is not [Word, .. var rest])
            return null;
        var isBrief = rest.Contains("brief");
        // A program with a window has no terminal of its own, and would tell nobody that the rooms are open.
        if (OperatingSystem.IsWindows() && !isBrief)
            AttachConsole(-1);
        var port = (ushort)Protocol.Port;
        if (rest.Length > 0 && !ushort.TryParse(rest[0], out port))
        {
            Console.Error.WriteLine($"\"{rest[0]}\" is no port.");
            return 1;
        }
        using var server = new RoomServer { Failed = fault => Log.Write($"{DateTime.Now:g} A fault of the rooms. {fault}") };
        if (!server.Start(port))
        {
            if (!isBrief)
                Console.Error.WriteLine($"Port {port} is taken.");
            return 1;
        }
        if (!isBrief)
            Console.WriteLine($"Rooms are open on port {port} (UDP), for version {Protocol.Version} of the game.");
        server.Serve(isBrief ? Patience : double.PositiveInfinity);
        return 0;
    }

    /// <summary>-1 for that of whoever has started this one.</summary>
    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int process);
}
