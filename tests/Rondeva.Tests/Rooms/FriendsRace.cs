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
        host.SetRoom(new() { ["countdownTime"] = 1, ["battlePoints"] = 2 });
        host.Load();
        friends.Until(() => host.IsLoading && friends[1].Client.IsLoading);
        friends[1].Client.GoOn();
        Scenes.Register("Friends", scene => RaceScreen.Build(scene, new OnlineRace(RoomRules.Race(host), host)));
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

    /// <summary>The guest's marble is at the start.</summary>
    void Come() => friends[1].Client.Call("AddPlayerToList");

    void UntilOpen() => Until(() => Scenes.Current.Find<OnlineRace>() is { IsOpen: true });

    /// <summary>A friend's game may have hung as the race began.</summary>
    [Fact]
    public void Whoever_does_nothing_holds_the_others_up_for_a_moment()
    {
        UntilOpen();
        Until(() => Scenes.Find("Marble1") is { At.Y: < -1 });
        Assert.Null(Scenes.Find("Marble2"));
    }

    /// <summary>Somebody who wins one race after the other would otherwise keep a player from the way out.</summary>
    [Fact]
    public void Nobody_closes_the_pause_but_the_player()
    {
        Until(() => Scenes.Current.Find<RaceControls>() is not null);
        var controls = Scenes.Current.Find<RaceControls>()!;
        controls.PauseClick();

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

    /// <summary>The marble of somebody who has gone is simply not there any more.</summary>
    [Fact]
    public void Whoever_is_left_learns_who_has_gone_and_for_whom_all_wait()
    {
        var guest = friends[1].Client;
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
        Come();
        UntilOpen();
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
        Come();
        // It has just come out of the gate.
        Until(() => Scenes.Find("Marble1") is { At.Y: < 0.7f });
        var own = Scenes.Find("Marble1")!;
        own.Body!.Kind = BodyKind.Fixed;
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
        Come();
        UntilOpen();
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
            RaceScreen.Build(scene, new OnlineRace(RoomRules.Race(host), host));
            friends.CloseRooms();
            friends.Wait(0.5);
        });
        Game.Begin(folder.Path, "Late");
        Until(() => Scenes.Name == "MainMenu");
    }

    /// <summary>A player's device may have stood still meanwhile.</summary>
    [Fact]
    public void Points_count_in_their_own_races_whenever_they_are_heard()
    {
        var guest = friends[1];
        void Finish()
        {
            var told = guest.Told(What.Called).Count();
            guest.Client.Call("TouchedEnd");
            friends.Until(() => guest.Told(What.Called).Count() > told);
        }
        Until(() => Scenes.Current.Find<OnlineRace>() is not null);
        var race = Scenes.Current.Find<OnlineRace>()!;
        Come();
        Finish();
        Assert.Equal(0, race.Scores[2]);

        UntilOpen();
        Finish();
        Finish();
        Assert.Equal(1, race.Scores[2]);

        // Between two races, and in the next one.
        friends.Wait(4.5);
        Finish();
        Assert.Equal(1, race.Scores[2]);
        friends.Wait(1.5);
        Finish();
        Assert.Equal(2, race.Scores[2]);

        // The winner is still seen when the rooms close.
        friends.CloseRooms();
        Until(() => friends[0].Client.Stage == Stage.Lobby);
        friends[0].Client.Dispose();
        Game.Frame(0.1f);
        Game.Frame(0.1f);
        Assert.Equal("Friends", Scenes.Name);
    }
}
