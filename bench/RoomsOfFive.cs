using System.Diagnostics;
using System.Globalization;
using Play;
using Rondeva;
using Rondeva.Rooms;

namespace Bench;

/// <summary>
/// How many rooms of five one service holds. It runs in a process of its own. Of the players, who are all here, one room
/// measures; the others are only its load.
/// </summary>
static class RoomsOfFive
{
    const int Threads = 4;

    /// <summary>Milliseconds after which each player of the load has a turn again.</summary>
    const int Turns = 10;

    /// <summary>False for a command line that asks for something else. "rooms SECONDS COUNT..." measures, "service PORT" serves.</summary>
    public static bool Run(string[] arguments)
    {
        if (arguments is ["service", var port])
        {
            using var server = new RoomServer(int.MaxValue);
            server.Start(int.Parse(port, CultureInfo.InvariantCulture));
            server.Serve();
            return true;
        }
        if (arguments is not ["rooms", var seconds, .. var counts])
            return false;
        Console.WriteLine("| rooms | places arrived | half within, ms | 99 of 100 within, ms | up, KB/s a player | down, KB/s a player | cores of the service |");
        Console.WriteLine("| --- | --- | --- | --- | --- | --- | --- |");
        foreach (var count in counts)
            Measure(int.Parse(count, CultureInfo.InvariantCulture), int.Parse(seconds, CultureInfo.InvariantCulture));
        return true;
    }

    static void Measure(int rooms, int seconds)
    {
        var port = Ports.Free();
        var words = OwnProgram.Command("service", $"{port}");
        using var service = Process.Start(words[0], words[1..]);
        Thread.Sleep(1000);
        var load = Enumerable.Range(0, (rooms - 1) * Protocol.MostPlayers).Select(number => new Guest(number, port)).ToArray();
        var isOver = false;
        var threads = Enumerable.Range(0, Threads).Select(part => new Thread(() => Play(load, part, () => isOver))).ToList();
        threads.ForEach(thread => thread.Start());
        for (var start = Stopwatch.StartNew(); load.Any(guest => !guest.IsIn) && start.Elapsed.TotalSeconds < 60;)
            Thread.Sleep(100);
        using var room = new RoomOfFive(port);
        var (busy, up, down, begun) = (service.TotalProcessorTime, load.Sum(guest => guest.Up), load.Sum(guest => guest.Down), Stopwatch.StartNew());
        room.Play(seconds);
        service.Refresh();
        var time = begun.Elapsed.TotalSeconds;
        var cores = (service.TotalProcessorTime - busy).TotalSeconds / time;
        double KilobytesEach(long bytes) => bytes / time / 1000 / load.Length;
        (up, down) = (load.Sum(guest => guest.Up) - up, load.Sum(guest => guest.Down) - down);
        isOver = true;
        threads.ForEach(thread => thread.Join());
        var delays = room.Delays.Order().ToList();
        double Within(double part) => delays.ElementAtOrDefault((int)(delays.Count * part));
        var arrived = delays.Count / (room.Sent * (Protocol.MostPlayers - 1.0));
        Console.WriteLine($"| {rooms} | {arrived:0.0%} | {Within(0.5):0.0} | {Within(0.99):0.0} | {KilobytesEach(up):0.00} | {KilobytesEach(down):0.00} | {cores:0.00} |");
        foreach (var guest in load)
            guest.Dispose();
        service.Kill();
        service.WaitForExit();
    }

    static void Play(Guest[] load, int part, Func<bool> isOver)
    {
        var clock = Stopwatch.StartNew();
        for (var turn = 0; !isOver(); turn++)
        {
            for (var guest = part + turn % Turns * Threads; guest < load.Length; guest += Threads * Turns)
                load[guest].Tend(clock.Elapsed.TotalMilliseconds);
            if (clock.ElapsedMilliseconds < turn)
                Thread.Sleep(1);
        }
    }
}
