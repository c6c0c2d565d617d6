using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Rooms;
using Rondeva.Tracks;

namespace Rondeva.Online;

/// <summary>
/// A race of friends. Everyone runs it, and steers one marble. All hear in the same order, and with the same times, whose marble has come to the
/// start and whose has finished. When a gate opens, and who gets the point, follows from that alone: nobody has to lead, and nobody is waited for.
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

    readonly RoomScore score = new(setup, client);

    /// <summary>Also of those who have left.</summary>
    readonly Dictionary<int, string> names = client.Players.ToDictionary(player => player.Number, player => player.Name);

    /// <summary>The players whose marbles have come.</summary>
    readonly HashSet<int> arrived = [];

    /// <summary>By the numbers of their players.</summary>
    readonly Dictionary<int, Distant> others = [];

    Lap lap = new(0, 0);
    Vector2[] starts = [];
    double toldAt;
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

    IEnumerable<Friend> Missing => client.Players.Where(player => !arrived.Contains(player.Number));

    /// <summary>Somebody else whose marble isn't there yet.</summary>
    Friend? Awaited => client.Time < lap.Full && client.Time - Math.Max(leftAt, lap.Since) > Unnoticed ? Missing.FirstOrDefault(late => late.Number != client.Own) : null;

    public override void Started()
    {
        client.Heard += Hear;
        client.Seen += Hear;
        client.GoOn();
        Begin(client.Begun!.Value);
        // Later races wait for nobody.
        lap.Full += Patience;
        client.Call("AddPlayerToList");
    }

    public override void Removed()
    {
        client.Heard -= Hear;
        client.Seen -= Hear;
    }

    void Hear(Message news)
    {
        // Whoever hears late of it may not have begun that race yet.
        GoOn(news.Time);
        switch (news.What)
        {
            case What.Called when news.Text == "AddPlayerToList":
                if (arrived.Add(news.Player) && news.Player != client.Own)
                    Put(RacerOf(news.Player));
                break;
            // Both names count a point. They go over the wire, so they stay.
            case What.Called when news.Text is "TouchedEnd" or "FinishedRace" && lap.Scored is null && news.Time > lap.Start:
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
                return;
        }
        if (lap.Number == 1 && !Missing.Any())
            lap.Full = Math.Min(lap.Full, news.Time);
    }

    void Hear(int player, byte[] bytes)
    {
        if (others.TryGetValue(player, out var other) && Sighting.Read(bytes, client.Time) is { } sighting)
            other.Hear(sighting);
    }

    /// <summary>Nobody comes into a room whose race has begun, so all are in the field.</summary>
    Racer RacerOf(int player) => Setup.Field.First(racer => racer.Number == player);

    void Put(Racer racer)
    {
        var marble = Distant.New(racer, StartOf(racer), Setup.HasTrails, () => client.Time);
        Scene.World.Children.Add(marble);
        others[racer.Number] = marble.Get<Distant>()!;
    }

    /// <summary>The next race comes by itself.</summary>
    void GoOn(double now)
    {
        if (!score.IsOver && lap.Scored + PointShown is { } next && next <= now)
            Begin(next);
    }

    void Begin(double since)
    {
        lap = new(lap.Number + 1, since);
        lap.Delay = Starter.About(Setup.StartingTime, lap.Luck.NextSingle());
        // Classic races draw their track.
        Lay(Setup.Levels[Setup.IsClassic ? lap.Luck.Next(Setup.Levels.Count) : (lap.Number - 1) % Setup.Levels.Count], lap.Luck);
        starts = [.. Venue.SmallGrid];
        lap.Luck.Shuffle(starts);
        ForgetFinishers();
        ring = Starter.CloseExactly(Venue.Gate, float.PositiveInfinity, Setup.HasCountdown, Turning);
        // For whoever comes a moment later it has turned already.
        ring.Node.Children[0].Rotation = (float)((client.Time - since) * Turning % 360);
        var racer = RacerOf(client.Own);
        var own = Runner(racer.Number) ?? Enter(racer, default);
        (own.Place, own.Node.At, own.Node.Body!.Velocity) = (0, StartOf(racer), default);
        Scene.Find<CameraCommand>()!.Begin();
        Controls.Begin();
    }

    Vector2 StartOf(Racer racer) => starts[Setup.Field.Count(other => other.Number < racer.Number)];

    /// <summary>Whoever is the first to tell it gets the point, not the first to be here.</summary>
    public override void Touched(MarbleScript marble, Node other)
    {
        if (other.Tag != "Finish")
            base.Touched(marble, other);
        else if (marble.Place == 0)
        {
            marble.Place = 1;
            client.Call(Scores[marble.Number] > 3 ? "FinishedRace" : "TouchedEnd");
        }
    }

    void Score(int player, double time)
    {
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

    public override void Frame()
    {
        GoOn(client.Time);
        if (ring.Exists())
            ring.Remaining = (float)(lap.Start - client.Time);
        // Whoever's device stood still for a moment catches up: marbles would otherwise roll through machines that stand elsewhere for others.
        if (Clock.Scale != 0 && client.Time - lap.Start - lap.Run is { } behind)
            Clock.Scale = (float)Math.Clamp(1 + 2 * behind, 0.9, 4);
        if (client.Time - toldAt < Distant.Interval || Runner(client.Own)?.Node is not { } own)
            return;
        toldAt = client.Time;
        client.Tell(new Sighting(toldAt, own.At, own.Rotation, own.Body!.Velocity).Write());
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
