using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Rooms;
using Rondeva.Tracks;

namespace Rondeva.Online;

/// <summary>
/// A race of friends. Everyone runs it, and steers one marble; the service gives all that happens one order, so all come to the
/// same score. What only one may do is asked in every frame, so that whoever becomes the host goes on with it.
/// </summary>
public sealed class OnlineRace(Setup setup, RoomClient client) : TrackRace(setup)
{
    const double PointShown = 5;

    /// <summary>Seconds for which the first race waits for everybody's marble. One that comes later can still win.</summary>
    const double Patience = 6;

    /// <summary>Whoever has waited for so many seconds wants to know for whom.</summary>
    const double Unnoticed = 1.5;
    const double LeftShown = 5;

    /// <summary>Degrees a second, of the gate.</summary>
    const float Turning = 300;

    /// <summary>No gate comes sooner or stays closed for longer than the rules say, by so many seconds. Whoever is the host for a moment could otherwise race alone.</summary>
    const double Late = 1;

    /// <summary>Units a second that no marble rolls on end, nudged or not.</summary>
    const float Haste = 8;

    /// <summary>Units above the finish at which whoever calls from there may have been last. The service hears of it 20 times a second.</summary>
    const float Near = 2;

    /// <summary>Seconds after which a finish that nobody believed is told again.</summary>
    const double CallAgain = 1;

    readonly RoomScore score = new(setup, client);

    /// <summary>Also of those who have left.</summary>
    readonly Dictionary<int, string> names = client.Players.ToDictionary(player => player.Number, player => player.Name);

    /// <summary>By the numbers of their players.</summary>
    readonly Dictionary<int, Distant> others = [];

    readonly RoomTracks tracks = new(setup, client);
    Lap lap = new(0, 0, client.Time);
    int ownObject;
    double placed;

    /// <summary>Since when the others wait for the present host.</summary>
    double idleSince = client.Time;
    double leftAt = double.NegativeInfinity;
    string whoLeft = "";
    Starter? ring;

    /// <summary>By the player's number.</summary>
    public IReadOnlyDictionary<int, int> Scores => score.Points;

    protected override int Own => client.Own;

    protected override Venue Venue { get; } = (setup.IsClassic ? Venue.Classic : Venue.Stacked with { SmallGrid = StartGrid.Online }) with { Top = 3.2f };

    public override float LiftedCap => 30;

    /// <summary>The leader's points, and how many win.</summary>
    public override string Quota => $"{score.Most} / {Setup.Rule}";

    public override string QuotaIcon => "icon_trophy";

    /// <summary>The winner is shown at once.</summary>
    public override string? NoPause => score.IsOver ? null : client.Players.Count > 1 ? "The others race on" : "The race goes on";

    /// <summary>Between two races. The next one comes by itself, but nobody must wait for it. Escape may have been meant for the pause before.</summary>
    Button Leave => new("LeaveButton", "Leave", "icon_door") { Size = EndPanel.Way, Pressed = { Controls.MenuClick } };

    public bool IsHere(int player) => score.IsHere(player);

    /// <summary>What players would otherwise wonder about: for whom they wait, and who isn't there any more.</summary>
    public string Hint => score.IsOver ? "" : client.IsCutOff ? Connection.Silent : Awaited is { } late ? $"Waiting for {late.Name} ..." : client.Time - leftAt < LeftShown ? whoLeft : "";

    /// <summary>Somebody whose marble isn't there yet, or the host, who hasn't gone on. None while the race runs.</summary>
    Friend? Awaited
    {
        get
        {
            var (late, since) = IsHostsTurn ? (client.Master, idleSince) : (Missing, lap.Since);
            return client.Time - Math.Max(leftAt, since) < Unnoticed || late?.Number == client.Own ? null : late;
        }
    }

    /// <summary>Somebody whose marble isn't there yet. Who has no looks brings none, and whoever made none for the first race won't for the next.</summary>
    Friend? Missing => lap is not { Number: 1, Start: null } ? null
        : client.Players.FirstOrDefault(player => !HasMarble(player.Number) && player.Properties.Int("skinNumber") is not null);

    bool NeedsTrack => lap.Number == 0 || client.Time - lap.Scored > PointShown;

    /// <summary>All wait until the host goes on, with the next track or by opening the gate.</summary>
    bool IsHostsTurn => !score.IsOver && (NeedsTrack || lap.Start is null && (Missing is null || client.Time - lap.Since > Patience));

    bool HasMarble(int player) => player == client.Own ? ownObject != 0 : others.ContainsKey(player);

    public override void Started()
    {
        client.Heard += Hear;
        client.Seen += Hear;
        client.GoOn();
    }

    public override void Removed()
    {
        client.Heard -= Hear;
        client.Seen -= Hear;
    }

    void Hear(Message news)
    {
        tracks.Hear(news);
        switch (news.What)
        {
            case What.Made when news.Player != 0:
                Put(news.Object, news.Player);
                break;
            // Another one doesn't take the point from whoever is about to finish.
            case What.Made when !score.IsOver && news.Text == RoomTracks.Gate && tracks.IsWhole(lap.Number) && (lap.Number == 0 || news.Time - lap.Scored > PointShown - Late):
                Begin(news);
                break;
            // Without a gate nobody starts, and whoever leads for a moment could finish at once.
            case What.RoomProperties when lap.Number > 0 && news.Given.Double("StartTime") is { } time:
                lap.Start ??= Math.Abs(time - news.Time - Setup.StartingTime) < Late ? time : news.Time + Setup.StartingTime;
                break;
            case What.Leads:
                idleSince = client.Time;
                break;
            case What.Called when news.Text is "TouchedEnd" or "FinishedRace" && IsThere(news):
                Score(news.Player, news.Time);
                break;
            case What.PlayerLeft when names.TryGetValue(news.Player, out var name):
                others.Remove(news.Player);
                Scenes.Find("Marble" + news.Player)?.Remove();
                (whoLeft, leftAt) = (client.Players.Count > 1 ? $"{name} has left." : $"{name} has left. You are alone now.", client.Time);
                break;
            // Once the race is won, the winner stays in sight.
            case What.Left when !score.IsOver:
                Connection.Trouble = news.Text;
                LeaveClick();
                break;
        }
    }

    /// <summary>By then a marble that was let go can have come through, and the service has last seen it near the finish. All reckon the same.</summary>
    bool IsThere(Message call) =>
        (call.Time - lap.Start) * Haste > Venue.Gate.Centre.Y - Venue.Gate.Inner - Level.Finish
        && Sighting.Read(call.Spot, call.Time)?.At.Y < Level.Finish + Near;

    void Hear(int player, byte[] bytes)
    {
        if (others.TryGetValue(player, out var other) && Sighting.Read(bytes, client.Time) is { } sighting)
            other.Hear(sighting);
    }

    /// <summary>Nobody comes into a room whose race has begun, so all are in the field.</summary>
    Racer RacerOf(int player) => Setup.Field.First(racer => racer.Number == player);

    void Put(int number, int owner)
    {
        if (client.Find(owner) is null || HasMarble(owner))
            return;
        var racer = RacerOf(owner);
        if (owner == client.Own)
        {
            ownObject = number;
            Enter(racer, StartOf(owner));
            return;
        }
        var marble = Distant.New(racer, StartOf(owner), Setup.HasTrails, () => client.Time);
        Scene.World.Children.Add(marble);
        others[owner] = marble.Get<Distant>()!;
    }

    /// <summary>A new gate stands: everybody gets behind it, and time goes on.</summary>
    void Begin(Message made)
    {
        lap = new(lap.Number + 1, made.Object, client.Time) { Seed = (int)(long)(made.Time * 1000) };
        Lay(tracks.Ordered, new(lap.Seed));
        ForgetFinishers();
        ring = Starter.CloseExactly(Venue.Gate, float.PositiveInfinity, Setup.HasCountdown, Turning);
        // For whoever comes a moment later it has turned already.
        ring.Node.Children[0].Rotation = (float)((client.Time - made.Time) * Turning % 360);
        if (Runner(client.Own) is { } own)
        {
            own.Place = 0;
            own.Return(0);
            own.Node.At = StartOf(client.Own);
        }
        else if (ownObject == 0)
            client.Make($"{RoomTracks.Folder}player{RacerOf(client.Own).Skin}", true);
        Scene.Find<CameraCommand>()!.Begin();
        Controls.Begin();
    }

    Vector2 StartOf(int player)
    {
        Vector2[] starts = [.. Venue.SmallGrid];
        new Random(lap.Seed).Shuffle(starts);
        return starts[client.Players.Count(other => other.Number < player) % starts.Length];
    }

    public override void Touched(MarbleScript marble, Node other)
    {
        if (other.Tag == "Finish")
            marble.Place = 1;
        else
            base.Touched(marble, other);
    }

    /// <summary>Whoever is the first to tell it gets the point, not the first to be here.</summary>
    void CallFromFinish(MarbleScript own)
    {
        lap.Called = client.Time;
        Tell(own, true);
        // Both names count a point. They go over the line, so they stay.
        client.Call(ownObject, Scores.GetValueOrDefault(client.Own) > 3 ? "FinishedRace" : "TouchedEnd");
    }

    void Score(int player, double time)
    {
        if (lap.Scored is not null || !Scores.ContainsKey(player))
            return;
        lap.Scored = time;
        score.Count(player);
        var isOwn = player == client.Own;
        var racer = RacerOf(player);
        var name = names[player];
        if (score.IsOver)
            End(new(isOwn ? Mode.Verdict.Won : Mode.Verdict.Watched) { Winner = racer, WinnerName = name, IsMerry = isOwn });
        else
            Show(new(isOwn ? "A point for you!" : (Setup.IsClassic ? "You didn't finish first.\n" : "") + Mode.Verdict.Point, Leave)
            {
                Face = racer,
                WinnerName = name,
                Note = "The next race starts by itself.",
                IsGood = isOwn,
                Points = (Scores[player], Setup.Rule),
            });
    }

    public override void Step()
    {
        lap.Run += Clock.StepLength;
        if (!ring.Exists())
            return;
        // Machines stand still until the gate opens, so that they run alike for all.
        Freeze(true);
        // There all lie on each other, and that counts for nothing.
        foreach (var other in others.Values)
            other.Begin();
    }

    void Freeze(bool isOn)
    {
        foreach (var machine in Scene.FindAll<Component>().Where(part => part is ObstacleAnimation or BoxScript))
            machine.Enabled = !isOn;
        foreach (var shuttle in Scene.FindAll<Shuttle>())
            shuttle.Brake(isOn);
    }

    public override void GateOpened()
    {
        base.GateOpened();
        Freeze(false);
        lap.Run = 0;
    }

    /// <summary>Whoever's device stood still for a moment catches up: marbles would otherwise roll through machines that stand elsewhere for others.</summary>
    void KeepUp()
    {
        if (Clock.Scale != 0 && client.Time - lap.Start - lap.Run is { } behind)
            Clock.Scale = (float)Math.Clamp(1 + 2 * behind, 0.9, 4);
    }

    public override void Frame()
    {
        if (ring.Exists() && lap.Start is { } time)
            ring.Remaining = (float)(time - client.Time);
        KeepUp();
        if (!IsHostsTurn)
            idleSince = client.Time;
        else if (client.IsMaster)
            Lead();
        else if (client.Time - idleSince > Protocol.Turn)
        {
            client.PassOn();
            idleSince = client.Time;
        }
        if (Runner(client.Own) is not { } own)
            return;
        if (own.Place > 0 && lap.Scored is null && client.Time - lap.Called > CallAgain)
            CallFromFinish(own);
        if (client.Time - placed > Distant.Interval)
            Tell(own);
    }

    /// <summary>Where the own marble is.</summary>
    void Tell(MarbleScript own, bool isNeeded = false)
    {
        placed = client.Time;
        client.Tell(new Sighting(placed, own.Node.At, own.Node.Rotation, own.Node.Body!.Velocity).Write(), isNeeded);
    }

    /// <summary>The host's part. What was asked a moment ago is still on its way.</summary>
    void Lead()
    {
        if (client.Time - lap.Asked < 2)
            return;
        lap.Asked = client.Time;
        if (NeedsTrack)
        {
            tracks.Order(lap.Number);
            return;
        }
        client.Call(lap.Gate, "StartCountdownRPC");
        client.SetRoom(new() { ["StartTime"] = client.Time + Starter.About(Setup.StartingTime) });
    }

    /// <summary>Puts the own marble back to a start; the others race on.</summary>
    public override void RestartClick()
    {
        if (Runner(client.Own) is { Place: 0 } own)
            own.Node.At = Chance.Pick(Venue.SmallGrid);
        Controls.ResumeClick();
    }

    public override void LeaveClick()
    {
        Connection.Trouble ??= "";
        Connection.Close();
        Scenes.LoadFirst();
    }
}
