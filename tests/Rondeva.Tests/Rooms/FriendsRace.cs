using System.Numerics;
using Rondeva.Engine;
using Rondeva.Online;
using Rondeva.Race;
using Rondeva.Rooms;

namespace Rondeva.Tests.Rooms;

/// <summary>The host's game in this process, and a guest who does as the test says.</summary>
public sealed class FriendsRace : IDisposable
{
    readonly TempFolder folder = new();
    readonly Friends friends = new(2);

    public FriendsRace()
    {
        var host = friends[0].Client;
        host.SetRoom(new() { ["countdownTime"] = 1, ["battlePoints"] = 1 });
        host.SetOwn(new() { ["skinNumber"] = 1 });
        host.Load();
        friends.Until(() => host.IsLoading && friends[1].Client.IsLoading);
        friends[1].Client.GoOn();
        Scenes.Register("Friends", scene => RaceScreen.Build(scene, new OnlineRace(RoomRules.Read(host), host)));
        Game.Begin(folder.Path, "Friends");
    }

    public void Dispose()
    {
        folder.Dispose();
        friends.Dispose();
    }

    void Until(Func<bool> so) => friends.Until(() =>
    {
        Game.Frame(1 / 60f);
        return so();
    });

    [Fact]
    public void A_guest_who_sets_gates_and_fills_the_room_stops_nobody()
    {
        var guest = friends[1];
        Until(() => guest.Heard.Exists(news => news.Given.Double("StartTime") is not null));

        for (var i = 0; i < 100; i++)
            guest.Client.Make("NexaroPrefabs/circleRotation", true);
        Until(() => guest.Heard.Exists(news => news.What == What.Made && news.Player == guest.Client.Own));

        // The host's own gate opens all the same, and the next level finds room.
        Until(() => Scenes.Find("circleRotation(Clone)") is null);
        friends[0].Client.Make("NexaroPrefabs/Finish", false);
        Until(() => guest.Heard[^1] is { What: What.Made, Player: 0 });
    }

    /// <summary>Strangers come into any room, and whoever leaves it makes one of them the host.</summary>
    [Fact]
    public void A_host_who_does_nothing_of_use_holds_the_others_up_for_a_moment()
    {
        var (own, host) = (friends[0].Client, friends[1].Client);
        friends.Until(() =>
        {
            host.PassOn();
            friends.Wait(0.1);
            return host.IsMaster;
        });

        // Neither is a race: a start without a gate, and a gate below another track than all have agreed on.
        Until(() => Scenes.Current.Find<OnlineRace>() is not null);
        host.SetRoom(new() { ["StartTime"] = host.Time });
        host.Make("NexaroPrefabs/track7", false);
        host.Make("NexaroPrefabs/circleRotation", false);

        Until(() => Scenes.Find("circleRotation(Clone)") is not null);
        Assert.True(own.IsMaster);
        Until(() => Scenes.Find("Marble1") is { At.Y: < -1 });
    }

    /// <summary>Somebody who wins one race after the other would otherwise keep a player from the way out.</summary>
    [Fact]
    public void Nobody_closes_the_pause_but_the_player()
    {
        Until(() => Scenes.Current.Find<RaceControls>() is not null);
        var controls = Scenes.Current.Find<RaceControls>()!;
        controls.PauseClick();
        Until(() => Scenes.Find("circleRotation(Clone)") is not null);
        Assert.Equal(View.Pause, controls.View);

        // As when somebody gets a point.
        controls.Stop(View.End);
        Assert.Equal(View.Pause, controls.View);
        controls.ResumeClick();
        Assert.Equal(View.End, controls.View);
    }

    [Fact]
    public void A_marble_that_was_killed_comes_back_at_the_top()
    {
        Until(() => Scenes.Find("Marble1") is { At.Y: < -1 });
        var race = Scenes.Current.Find<OnlineRace>()!;
        var marble = race.Runner(1)!;

        race.Touched(marble, new Node { Tag = "Killer" });

        Assert.Equal(3.2f, marble.Node.At.Y);
    }

    /// <summary>A host who hasn't heard of the first gate for a while sets another, and one who is about to lose might.</summary>
    [Fact]
    public void Another_gate_neither_holds_marbles_up_nor_puts_them_back()
    {
        void SetGate()
        {
            var made = friends[1].Told(What.Made).Count();
            friends[0].Client.Make("NexaroPrefabs/circleRotation", false);
            Until(() => friends[1].Told(What.Made).Count() > made);
        }

        Until(() => Scenes.Find("circleRotation(Clone)") is not null);
        SetGate();
        Until(() => Scenes.Find("Marble1") is { At.Y: < -1 });

        SetGate();
        Assert.Null(Scenes.Find("circleRotation(Clone)"));
    }

    /// <summary>The marble of somebody who has gone is simply not there any more.</summary>
    [Fact]
    public void Whoever_is_left_learns_who_has_gone_and_for_whom_all_wait()
    {
        var guest = friends[1].Client;
        guest.SetOwn(new() { ["skinNumber"] = 2 });
        Until(() => friends[0].Client.Players.Last().Properties.Count == 1);
        string Hint() => Scenes.Current.Find<OnlineRace>()!.Hint;
        Until(() => Hint() == "Waiting for Player 2 ...");

        guest.Leave();

        Until(() => Hint() == "Player 2 has left. You are alone now.");
    }

    /// <summary>Marbles would otherwise roll through machines that stand elsewhere for the others.</summary>
    [Fact]
    public void Whoever_stood_still_for_a_moment_catches_up()
    {
        var client = friends[0].Client;
        double Late() => client.Time - Clock.Now;
        Until(() => Scenes.Find("circleRotation(Clone)") is not null);
        Until(() => Scenes.Find("circleRotation(Clone)") is null);
        var before = Late();

        friends.Wait(1.5);
        var now = client.Time;
        friends.Until(() =>
        {
            Game.Frame((float)(client.Time - now));
            now = client.Time;
            return Math.Abs(Late() - before) < 0.15;
        });
    }

    [Fact]
    public void Whoever_holds_another_marble_up_is_soon_passed_through()
    {
        var guest = friends[1].Client;
        // It has just come out of the gate.
        Until(() => Scenes.Find("Marble1") is { At.Y: < 0.7f });
        var own = Scenes.Find("Marble1")!;
        own.Body!.Kind = BodyKind.Fixed;
        guest.Make("NexaroPrefabs/player1", true);

        void Go(Vector2 to) => Until(() =>
        {
            guest.Tell(new Sighting(guest.Time, to, 0, default).Write());
            return Scenes.Find("Marble2") is { } other && Vector2.Distance(to, other.At) < 0.1f;
        });

        Go(own.At + Vector2.UnitY);
        Go(own.At);
    }

    /// <summary>Its player's game has frozen before it could tell where the marble is.</summary>
    [Fact]
    public void A_marble_that_nobody_moves_does_not_float_away()
    {
        Until(() => Scenes.Find("circleRotation(Clone)") is not null);
        Until(() => Scenes.Find("circleRotation(Clone)") is null);
        friends[1].Client.Make("NexaroPrefabs/player1", true);
        Until(() => Scenes.Find("Marble2") is not null);
        var marble = Scenes.Find("Marble2")!;
        var before = marble.At;
        marble.Body!.Velocity = new(0, 5);
        for (var i = 0; i < 30; i++)
            Game.Frame(1 / 60f);
        Assert.InRange(Vector2.Distance(before, marble.At), 0, 0.3f);
    }

    [Fact]
    public void Whose_line_goes_while_the_race_is_built_comes_back_to_the_lobby()
    {
        var host = friends[0].Client;
        Scenes.Register("Late", scene =>
        {
            RaceScreen.Build(scene, new OnlineRace(RoomRules.Read(host), host));
            friends.CloseRooms();
            friends.Wait(0.5);
        });
        Game.Begin(folder.Path, "Late");
        Until(() => Scenes.Name == "MainMenu");
    }

    [Fact]
    public void Whoever_came_at_the_last_moment_can_win_but_not_without_a_race()
    {
        var guest = friends[1];
        Until(() => guest.Heard.Exists(news => news.Given.Double("StartTime") is not null));
        guest.Client.Make("NexaroPrefabs/player1", true);
        Until(() => guest.Heard[^1].What == What.Made);

        var (marble, race) = (guest.Heard[^1].Object, Scenes.Current.Find<OnlineRace>()!);
        void Finish()
        {
            var told = guest.Told(What.Called).Count();
            guest.Client.Call(marble, "TouchedEnd");
            Until(() => guest.Told(What.Called).Count() > told);
        }

        Finish();
        Until(() => Scenes.Find("circleRotation(Clone)") is null);
        Finish();
        Assert.Equal(0, race.Scores[guest.Client.Own]);

        // The host's marble would come through first, now and then.
        Scenes.Find("Marble1")!.Body!.Kind = BodyKind.Fixed;
        var open = guest.Client.Time;
        Until(() => guest.Client.Time > open + 4);
        Finish();
        Assert.Equal(0, race.Scores[guest.Client.Own]);

        guest.Client.Tell(new Sighting(guest.Client.Time, new(0, race.Level.Finish), 0, default).Write(), true);
        Finish();
        Until(() => race.Scores[guest.Client.Own] == 1);

        // Then no host can begin another race.
        friends[0].Client.Make("NexaroPrefabs/circleRotation", false);
        Until(() => guest.Heard[^1].What == What.Made);
        Game.Frame(0.1f);
        Assert.Null(Scenes.Find("circleRotation(Clone)"));

        // The winner is still seen when the rooms close.
        friends.CloseRooms();
        Until(() => friends[0].Client.Stage == Stage.Lobby);
        friends[0].Client.Dispose();
        Game.Frame(0.1f);
        Game.Frame(0.1f);
        Assert.Equal("Friends", Scenes.Name);
    }
}
