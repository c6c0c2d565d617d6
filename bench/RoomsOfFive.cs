using System.Diagnostics;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Rondeva;
using Rondeva.Rooms;

namespace Bench;

/// <summary>How many rooms of five one service holds. It runs in a process of its own; all the players are here.</summary>
static class RoomsOfFive
{
    const int Threads = 4;

    /// <summary>False for a command line that asks for something else. "rooms SECONDS COUNT..." measures, "service PORT" serves.</summary>
    public static bool Run(string[] arguments)
    {
        if (arguments is ["service", var port])
            return RoomServer.Run(int.Parse(port, CultureInfo.InvariantCulture));
        if (arguments is not ["rooms", var seconds, .. var counts])
            return false;
        Console.WriteLine("| rooms | places arrived | 99 of 100 within, ms | up, KB/s a player | down, KB/s a player | cores of the service |");
        Console.WriteLine("| --- | --- | --- | --- | --- | --- |");
        foreach (var count in counts)
            Measure(int.Parse(count, CultureInfo.InvariantCulture), int.Parse(seconds, CultureInfo.InvariantCulture));
        return true;
    }

    static void Measure(int rooms, int seconds)
    {
        var port = FreePort();
        var words = OwnProgram.Command("service", $"{port}");
        using var service = Process.Start(words[0], words[1..]);
        Thread.Sleep(1500);
        var players = Enumerable.Range(0, rooms * Protocol.MostPlayers).Select(number => new Guest(number, port)).ToList();
        var isMeasured = false;
        var end = DateTime.MaxValue;
        var threads = Enumerable.Range(0, Threads).Select(part => new Thread(() => Play([.. players.Where(player => player.Room % Threads == part)], () => isMeasured, () => DateTime.Now > end))).ToList();
        threads.ForEach(thread => thread.Start());
        for (var start = DateTime.Now; players.Exists(player => !player.IsIn) && DateTime.Now - start < TimeSpan.FromSeconds(60);)
            Thread.Sleep(100);
        Thread.Sleep(2000);
        var (busy, begun) = (service.TotalProcessorTime, Stopwatch.StartNew());
        isMeasured = true;
        Thread.Sleep(seconds * 1000);
        isMeasured = false;
        service.Refresh();
        var cores = (service.TotalProcessorTime - busy) / begun.Elapsed;
        var time = begun.Elapsed.TotalSeconds;
        end = DateTime.Now;
        threads.ForEach(thread => thread.Join());
        var delays = players.SelectMany(player => player.Delays).Order().ToList();
        var sent = players.Sum(player => (double)player.Sent) * (Protocol.MostPlayers - 1);
        Console.WriteLine($"| {rooms} | {delays.Count / Math.Max(1, sent):0.0%} | {delays.ElementAtOrDefault((int)(delays.Count * 0.99)):0.0} | {players.Average(player => player.Up) / time / 1000:0.00} | {players.Average(player => player.Down) / time / 1000:0.00} | {cores:0.0} |");
        players.ForEach(player => player.Dispose());
        service.Kill();
        service.WaitForExit();
    }

    static void Play(List<Guest> players, Func<bool> isMeasured, Func<bool> isOver)
    {
        for (var last = Stopwatch.GetTimestamp(); !isOver();)
        {
            var passed = (float)Stopwatch.GetElapsedTime(last).TotalMilliseconds;
            last = Stopwatch.GetTimestamp();
            foreach (var player in players)
                player.Tend(passed, isMeasured());
            if (passed < 1)
                Thread.Sleep(1);
        }
    }

    static int FreePort()
    {
        using var socket = new UdpClient(0);
        return ((IPEndPoint)socket.Client.LocalEndPoint!).Port;
    }
}
