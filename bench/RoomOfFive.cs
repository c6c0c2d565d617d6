using System.Buffers.Binary;
using System.Diagnostics;
using Rondeva.Rooms;

namespace Bench;

/// <summary>Five players like those of the game, who measure how long their places take to reach each other.</summary>
sealed class RoomOfFive : IDisposable
{
    public const int SpotLength = 12;

    readonly List<Member> members = [];

    /// <summary>Milliseconds.</summary>
    public List<double> Delays { get; } = [];

    public int Sent { get; private set; }

    public RoomOfFive(int port)
    {
        for (var i = 0; i < Protocol.MostPlayers; i++)
        {
            var client = new RoomClient($"127.0.0.1:{port}", _ => true) { Sought = "Measured" };
            if (i == 0)
                client.Create("Measured", [], new() { ["battlePoints"] = 3 });
            else
            {
                Until(client, () => client.Rooms is [{ Name: "Measured" }, ..]);
                client.Join(client.Rooms[0], []);
            }
            Until(client, () => client.Stage == Stage.Room);
            var member = new Member(client) { Due = i * 0.011 };
            client.Seen += (_, spot) => Delays.Add(Stopwatch.GetElapsedTime(BinaryPrimitives.ReadInt64LittleEndian(spot)).TotalMilliseconds);
            members.Add(member);
        }
    }

    static void Until(RoomClient client, Func<bool> so)
    {
        for (; !so(); Thread.Sleep(1))
            client.Poll();
    }

    public void Play(double seconds)
    {
        var spot = new byte[SpotLength];
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < seconds + 0.5; Thread.Sleep(1))
            foreach (var member in members)
            {
                member.Client.Poll();
                var now = clock.Elapsed.TotalSeconds;
                if (now < member.Due || now > seconds)
                    continue;
                member.Due += 1.0 / Guest.SpotsASecond;
                BinaryPrimitives.WriteInt64LittleEndian(spot, Stopwatch.GetTimestamp());
                member.Client.Tell(spot);
                Sent++;
            }
    }

    public void Dispose() => members.ForEach(member => member.Client.Dispose());

    sealed class Member(RoomClient client)
    {
        public RoomClient Client => client;
        public double Due;
    }
}
