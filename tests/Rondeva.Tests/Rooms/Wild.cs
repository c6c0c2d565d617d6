using LiteNetLib;
using LiteNetLib.Utils;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Online;
using Rondeva.Race;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>
/// The player's game among others who want to end it. They lead it into a race, and say every kind of message in between, with
/// values at their limits and beyond.
/// </summary>
public sealed class Wild : IDisposable
{
    /// <summary>Seconds of each test. Hours find more.</summary>
    const int Long = 5;

    /// <summary>Seconds of one meeting.</summary>
    const double Meeting = 1;

    const string Marble = "AddPlayerToList", Race = "MultiplayerBattle";

    static readonly What[] kinds = Enum.GetValues<What>();

    static readonly string[] words =
    [
        "", "Home", Marble, Race, "MainMenu", "TouchedEnd", "FinishedRace",
        "RGBA(1, 2, 3, 4)", "RGBA(,,,)", new string('x', 23) + "🐢", new('\n', 24), new('W', 200), new('x', 900),
    ];

    readonly TempFolder folder = new();
    readonly string[] names;
    Random chance = new(0);

    /// <summary>In one meeting, a part of all moments is the same odd number.</summary>
    static readonly double[] odds = [double.MaxValue, double.NaN, double.PositiveInfinity, double.NegativeInfinity, 3e38, 1e9, -1e9], parts = [0.5, 1, 0.1, 0];
    double odd, lies;
    int frames;

    public Wild()
    {
        Game.Begin(folder.Path, "MainMenu");
        names = [.. RoomRules.Mine().Keys, "isClassic", "skinNumber", "eyeNumber", "trailColor"];
    }

    public void Dispose()
    {
        Connection.Close();
        folder.Dispose();
    }

    static double Now => Environment.TickCount64 / 1000.0;

    T Any<T>(params ReadOnlySpan<T> all) => all[chance.Next(all.Length)];

    double Moment() => chance.NextDouble() < lies ? odd : Now + chance.NextDouble() * 2 - 1;

    int Number() => Any(0, 1, 2, 3, 4, 5, 401, -1, int.MinValue, int.MaxValue, chance.Next());

    byte[] Spot()
    {
        if (chance.Next(3) > 0)
            return new Sighting(Now, new(chance.Next(-3, 4), chance.Next(-60, 4)), 0, default).Write();
        var spot = new byte[Any(0, 12, 12, 16, 17)];
        chance.NextBytes(spot);
        return spot;
    }

    Table Given()
    {
        var table = new Table();
        for (var count = Any(0, 1, 1, 5, 60); count > 0; count--)
            table[Any(names)] = chance.Next(4) switch { 0 => Moment(), 1 => (float)Moment(), 2 => Any(words), _ => Number() };
        return table;
    }

    /// <summary>Anything else of the same kind.</summary>
    object Other(object? part) => part switch
    {
        double => Moment(),
        float => (float)Moment(),
        int => Number(),
        bool => chance.Next(2) == 0,
        // Kinds of values, and how many there are.
        byte => (byte)Any(0, 1, 2, 3, Any(1, 2, 5, 6, 60)),
        byte[] => Spot(),
        What what => what,
        _ => Any(Any(words, names)),
    };

    /// <summary>Holds words and spots of any length, and where somebody lies nothing that it is given.</summary>
    sealed class Rude(NetDataWriter to, Wild? liar = null) : Wire(to)
    {
        protected override T Part<T>(T value, Func<NetDataReader, T> read, Action<NetDataWriter, T> write)
        {
            var said = liar is null ? value : (T)liar.Other(value);
            return base.Part(said, read, said is string word ? (it, _) => it.Put(word) : write);
        }
    }

    static NetDataWriter Write(Message message, Wild? liar = null)
    {
        var written = new NetDataWriter();
        try
        {
            message.Over(new Rude(written, liar));
        }
        catch (FormatException)
        {
            // It ends where nobody could go on with it.
        }
        return written;
    }

    /// <summary>However each meeting goes, no frame throws, none lasts for ever, and the next race runs as fast as any.</summary>
    void Meet(Action meeting)
    {
        var play = Task.Run(() =>
        {
            var start = Now;
            for (var seed = 1; Now - start < Long; seed++)
            {
                chance = new(seed);
                (odd, lies) = (odds[seed % odds.Length], parts[seed % parts.Length]);
                meeting();
                var marbles = Scenes.Current.FindAll<MarbleScript>().ToList();
                Assert.InRange(marbles.Count, 0, Protocol.MostPlayers);
                Assert.DoesNotContain(marbles, marble => float.IsNaN(marble.Node.At.Length()));
                Connection.Close();
                Scenes.Load("Battle");
                Frame();
                var before = Clock.Now;
                for (var i = 0; i < 30; i++)
                    Frame();
                Assert.InRange(Clock.Now - before, 0.4, 0.6);
            }
        });
        for (var (seen, since) = (0, Now); !play.Wait(100); Assert.True(Now - since < 10, "The game stands still."))
            if (frames is var now && now != seen)
                (seen, since) = (now, Now);
    }

    void Frame()
    {
        Game.Frame(1 / 60f);
        frames++;
    }

    /// <summary>The game goes into the first room that it sees. Now and then somebody says the next thing that leads to a race, or something else.</summary>
    void Play(int port, Action others, Action[] course, Action nonsense)
    {
        Settings.Set("finishedTutorial", 1);
        Settings.Set(Connection.AddressKey, $"127.0.0.1:{port}");
        Scenes.Load("MainMenu");
        Frame();
        Scenes.Current.Find<MainMenu>()!.Enter(OnlineScene.Annex);
        var (start, step, next, isIn, wild) = (Now, 0, Now, false, Any(0, 0.1, 0.5, 0.8));
        for (; Now - start < (isIn ? Meeting : 3); Thread.Sleep(1))
        {
            others();
            Frame();
            if (!isIn && Connection.Client?.Rooms.Count > 0)
            {
                (isIn, start) = (true, Now);
                Scenes.Current.Find<Launcher>()?.GoFindRoom();
                Frame();
                (Scenes.Find("RoomListItem") as Button)?.Press();
            }
            if (!isIn || Now < next)
                continue;
            next = Now + 0.03;
            if (chance.NextDouble() < wild || step == course.Length)
                nonsense();
            else
                course[step++]();
        }
    }

    [Fact]
    public void Whatever_a_service_says_the_game_goes_on() => Meet(() =>
    {
        var listener = new EventBasedLiteNetListener();
        var service = new LiteNetManager(listener, new Seal(_ => 0, (_, _, _) => true)) { UnconnectedMessagesEnabled = true };
        service.Start(0);
        void Say(NetDataWriter message) => service.SendToAll(message, DeliveryMethod.ReliableOrdered);
        void Tell(Message news) => Say(Write(news with { Time = Moment() }));
        void Again(NetDataWriter message)
        {
            for (var i = 0; i < 2000; i++)
                Say(message);
        }
        void Lie() => Any<Action<NetDataWriter>>(Say, Say, Say, Again)(Write(new(Any(kinds)), this));
        listener.NetworkReceiveUnconnectedEvent += (from, said, _) =>
        {
            if (Question.Read(said) is { } question)
                service.SendUnconnectedMessage(new Answer(question.Number, 0, 0, Number(), [new("Home", 1)]).Write(), from);
        };
        listener.ConnectionRequestEvent += request => request.Accept();
        listener.NetworkReceiveEvent += (_, said, _) =>
        {
            if (Message.Read(said) is { What: What.Time } asked)
                Tell(asked);
        };
        Play(service.LocalPort, service.PollEvents,
        [
            () => Tell(new(What.RoomProperties) { Given = Given() }),
            () => Tell(new(What.PlayerCame) { Player = 1, Name = "Ada" }),
            () => Tell(new(What.PlayerCame) { Player = 2, Name = "Bob" }),
            () => Tell(new(What.Leads) { Player = Any(1, 2) }),
            () => Tell(new(What.Entered) { Text = "Home", Player = Any(1, 2) }),
            () => Tell(new(What.PlayerProperties) { Player = Any(1, 2), Given = Given() }),
            () =>
            {
                Tell(new(What.Load));
                Again(Write(new(What.Called) { Player = Any(1, 2), Text = Marble }));
            },
            () => Again(Write(new(What.Called) { Player = Any(1, 2), Text = Marble })),
            () => Tell(new(What.Called) { Player = 1, Text = Marble }),
            () => Tell(new(What.Called) { Player = 2, Text = Marble }),
            () => Tell(new(What.Called) { Player = 2, Text = "TouchedEnd" }),
            Lie, Lie, Lie,
            () => Tell(new(What.Left) { Text = Any(words) }),
        ], Lie);
        service.Stop();
    });

    [Fact]
    public void Whatever_a_host_does_the_game_goes_on() => Meet(() =>
    {
        using var friends = new Friends(1, null);
        var host = friends[0].Client;
        host.Create("Home", Sane(Given()), Sane(Given()));
        Play(friends.Port, () => friends.Wait(0),
        [
            () => host.SetOwn(Sane(Given())),
            () => host.Load(),
            () => host.Call(Marble),
            () => host.Call("TouchedEnd"),
        ], () => Any<Action>(
            () => host.SetRoom(Sane(Given())),
            () => host.SetOwn(Sane(Given())),
            () => host.Call(Any(words)),
            () => host.Load(),
            () => host.SendOut(Number()),
            () => host.Tell(Spot()))());
    });

    /// <summary>Friends notice that the service has made no mistake, and their room is as it was.</summary>
    [Fact]
    public void Whatever_a_player_says_the_rooms_go_on()
    {
        using var friends = new Friends(2);
        for (var (start, seed) = (Now, 1); Now - start < Long; seed++)
        {
            (chance, odd, lies) = (new(seed), odds[seed % odds.Length], parts[seed % parts.Length]);
            using var stranger = new Stranger(friends.Port);
            friends.Until(() => stranger.IsIn);
            stranger.Say(new(What.PlayerProperties) { Given = Sane(Given()) });
            for (var said = 0; said < 20; said++)
                stranger.Send(Write(new(Any(kinds)), chance.Next(2) == 0 ? this : null).CopyData());
            friends.Wait(0.05);
        }
        friends[0].Client.SetRoom(new() { ["battlePoints"] = 4 });
        friends.Until(() => friends[1].Client.Properties.Int("battlePoints") == 4);
        Assert.Equal(["Player 1", "Player 2"], friends[0].Client.Players.Take(2).Select(player => player.Name));
    }

    /// <summary>The service would end the host's connection for anything else.</summary>
    static Table Sane(Table given)
    {
        foreach (var (name, value) in given)
            if (value is double or float && !(Math.Abs(Convert.ToDouble(value)) < 1e9))
                given[name] = 1e9;
        var sane = new Table();
        sane.Merge(given);
        return sane;
    }
}
