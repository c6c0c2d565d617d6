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
    const string Folder = "NexaroPrefabs/", Track = "track", Map = "Map";
    const double PointShown = 5;
    const double Patience = 20;

    /// <summary>Whoever has waited for so many seconds wants to know for whom.</summary>
    const double Unnoticed = 1.5;
    const double LeftShown = 5;
    const float PlacesASecond = 20;

    /// <summary>Degrees a second, of the gate.</summary>
    const float Turning = 300;

    /// <summary>Levels that classic rooms draw from.</summary>
    const int Maps = 29;

    /// <summary>No gate stays closed for so many seconds.</summary>
    const double LongestStart = 8;

    /// <summary>Units a second that no marble rolls on end, nudged or not.</summary>
    const float Haste = 8;

    readonly Dictionary<int, int> scores = setup.Field.ToDictionary(racer => racer.Number, _ => 0);

    /// <summary>Also of those who have left.</summary>
    readonly Dictionary<int, string> names = client.Players.ToDictionary(player => player.Number, player => player.Name);

    /// <summary>The marbles' owners, by the numbers of the objects.</summary>
    readonly Dictionary<int, int> owners = [];
    readonly Dictionary<int, Distant> others = [];

    /// <summary>Objects of the room that the next level takes the place of.</summary>
    readonly List<int> course = [];
    readonly List<int> coming = [];
    Lap lap = new(0, 0, client.Time);
    int ownObject;
    double placed;
    double leftAt = double.NegativeInfinity;
    string whoLeft = "";
    bool isOver;
    int[] atEnd = [];
    Starter? ring;

    /// <summary>By the player's number.</summary>
    public IReadOnlyDictionary<int, int> Scores => scores;

    protected override int Own => client.Own;

    protected override Venue Venue { get; } = (setup.IsClassic ? Venue.Classic : Venue.Stacked with { FewPlaces = StartPlaces.Online }) with { Top = 3.2f };

    public override float LiftedCap => 30;

    /// <summary>The leader's points, and how many win.</summary>
    public override string Quota => $"{scores.Where(one => IsHere(one.Key)).Select(one => one.Value).DefaultIfEmpty().Max()} / {Setup.Rule}";

    public override string QuotaIcon => "icon_trophy";

    /// <summary>The others don't wait.</summary>
    public override bool CanStandStill => false;

    /// <summary>Whoever leaves takes the score along, but not once the race is won.</summary>
    public bool IsHere(int player) => client.Find(player) is not null || isOver && atEnd.Contains(player);

    /// <summary>What players would otherwise wonder about: for whom they wait, and who isn't there any more.</summary>
    public string Hint => isOver ? "" : Awaited is { } late ? $"Waiting for {late.Name} ..." : client.Time - leftAt < LeftShown ? whoLeft : "";

    /// <summary>Somebody whose marble isn't there yet, or the host, who hasn't gone on. None while the race runs.</summary>
    Friend? Awaited
    {
        get
        {
            if (lap is { Start: not null, Scored: null } || client.Time - (lap.Scored + PointShown ?? lap.Since) < Unnoticed)
                return null;
            var late = client.Players.FirstOrDefault(player => !owners.ContainsValue(player.Number)) ?? client.Players.FirstOrDefault();
            return late?.Number == client.Own ? null : late;
        }
    }

    public override void Started()
    {
        client.Heard += Hear;
        client.Placed += Hear;
        client.GoOn();
    }

    public override void Removed()
    {
        client.Heard -= Hear;
        client.Placed -= Hear;
    }

    void Hear(News news)
    {
        switch (news.What)
        {
            case What.Made when news.Text.StartsWith(Folder, StringComparison.Ordinal):
                Make(news, news.Text[Folder.Length..]);
                break;
            case What.Removed when course.Remove(news.Object):
                break;
            case What.Removed when owners.Remove(news.Object, out var owner):
                others.Remove(news.Object);
                Scenes.Find("Marble" + owner)?.Remove();
                break;
            case What.PlayerLeft when names.TryGetValue(news.Player, out var name):
                (whoLeft, leftAt) = (client.Players.Count > 1 ? $"{name} has left." : $"{name} has left. You are alone now.", client.Time);
                break;
            case What.Called when news.Object == lap.Gate && news.Text == "StartCountdownRPC":
                lap.IsCalled = true;
                break;
            case What.Called when news.Text is "TouchedEnd" or "FinishedRace" && owners.TryGetValue(news.Object, out var finisher) && news.Time > lap.Soonest:
                Score(finisher);
                break;
            // One that was set for an earlier gate doesn't count.
            case What.RoomProperties when lap.IsCalled && news.Given.Double("StartTime") is { } time:
                if (lap.Start is null)
                    SetStart(time - news.Time is >= 0 and < LongestStart ? time : news.Time);
                break;
            // Once the race is won, the winner stays in sight.
            case What.Left or What.Lost when !isOver:
                Connection.Trouble = news.Text;
                LeaveClick();
                break;
        }
    }

    /// <summary>From then on a marble that was let go could have come through. All reckon the same.</summary>
    void SetStart(double time)
    {
        lap.Start = time;
        var fastest = Scene.FindAll<ObstacleVelocity>().Any(boost => boost.Fast > 0) ? LiftedCap : Haste;
        lap.Soonest = time + (Venue.Gate.Centre.Y - Venue.Gate.Inner - Level.Finish) / fastest;
    }

    void Hear(int number, byte[] bytes)
    {
        if (others.TryGetValue(number, out var other) && Sighting.Read(bytes, client.Time) is { } place)
            other.Hear(place);
    }

    void Make(News news, string what)
    {
        if (what.StartsWith("player", StringComparison.Ordinal))
        {
            Put(news.Object, news.Player);
            return;
        }
        // Only the host lays tracks and sets gates, and does so in the room's name.
        if (news.Player != 0)
            return;
        course.Add(news.Object);
        if (TrackOf(what) is { } track)
        {
            // Begun again, as the host has left in the middle of it.
            if (news.Given.Int("place") == 0)
                coming.Clear();
            if (coming.Count < Playlist.Segments && (TrackLibrary.All.Contains(track) || TrackLibrary.IsClassic(track)))
                coming.Add(track);
        }
        else if (what == "Finish" && coming.Count > 0)
            // What chance decides on a track is alike for all.
            Lay(coming, new(Deal));
        else if (what == "circleRotation")
            Begin(news);
    }

    /// <summary>Nobody comes into a room whose race has begun, so all are in the field.</summary>
    Racer RacerOf(int player) => Setup.Field.First(racer => racer.Number == player);

    static int? TrackOf(string what) =>
        what.StartsWith(Track, StringComparison.Ordinal) && int.TryParse(what[Track.Length..], out var track) ? track
        : what.StartsWith(Map, StringComparison.Ordinal) && int.TryParse(what[Map.Length..], out var map) ? TrackLibrary.FirstClassic + map - 1 : null;

    void Put(int number, int owner)
    {
        if (client.Find(owner) is null || owners.ContainsValue(owner))
            return;
        owners[number] = owner;
        var racer = RacerOf(owner);
        if (owner == client.Own)
        {
            ownObject = number;
            Enter(racer, StartOf(owner));
            return;
        }
        var marble = Distant.New(racer, StartOf(owner), Setup.HasTrails, () => client.Time);
        Scene.World.Children.Add(marble);
        others[number] = marble.Get<Distant>()!;
    }

    /// <summary>A new gate stands: everybody gets behind it, and time goes on.</summary>
    void Begin(News made)
    {
        lap = new(lap.Number + 1, made.Object, client.Time);
        ForgetFinishers();
        ring = Starter.PlaceExactly(Venue.Gate, float.PositiveInfinity, Setup.HasCountdown, Turning);
        // For whoever comes a moment later it has turned already.
        ring.Node.Children[0].Rotation = (float)((client.Time - made.Time) * Turning % 360);
        if (Runner(client.Own) is { } own)
        {
            own.Place = 0;
            own.Return(0);
            own.Node.At = StartOf(client.Own);
        }
        else if (ownObject == 0)
            client.Make($"{Folder}player{RacerOf(client.Own).Skin}", true, []);
        Scene.Find<CameraCommand>()!.Begin();
        Controls.Begin();
    }

    /// <summary>Stands for this round and is the same for all, as the room's name and the round make it. A number that differs from run to run couldn't.</summary>
    int Deal => client.RoomName.Aggregate(lap.Number * 7919, (sum, letter) => unchecked(sum * 31 + letter)) & int.MaxValue;

    Vector2 StartOf(int player)
    {
        Vector2[] places = [.. Venue.FewPlaces];
        new Random(Deal).Shuffle(places);
        return places[client.Players.Count(other => other.Number < player) % places.Length];
    }

    public override void Touched(MarbleScript marble, Node other)
    {
        // The first to tell it gets the point, not the first to be here.
        if (other.Tag != "Finish")
            base.Touched(marble, other);
        else if (marble.Place == 0)
        {
            marble.Place = 1;
            client.Call(ownObject, scores.GetValueOrDefault(client.Own) > 3 ? "FinishedRace" : "TouchedEnd");
        }
    }

    void Score(int player)
    {
        if (lap.Scored is not null || !scores.ContainsKey(player))
            return;
        lap.Scored = client.Time;
        scores[player]++;
        foreach (var (place, (other, score)) in scores.Index())
            Log.Write($"Player{place} Skin : player{RacerOf(other).Skin} Score is : {score}");
        var isOwn = player == client.Own;
        var racer = RacerOf(player);
        var name = names[player];
        isOver = scores[player] >= Setup.Rule;
        atEnd = [.. client.Players.Select(other => other.Number)];
        if (isOver)
            Show(new(isOwn ? Mode.Verdict.Won : Mode.Verdict.Watched, Menu) { Winner = racer, WinnerName = name, IsMerry = isOwn });
        else
            Show(new(isOwn ? "A point for you!" : (Setup.IsClassic ? "You didn't finish first.\n" : "") + Mode.Verdict.Point) { Face = racer, WinnerName = name, Note = $"{scores[player]} of {Setup.Rule}", IsGood = isOwn, Points = (scores[player], Setup.Rule) });
    }

    public override void Step()
    {
        lap.Run += Clock.StepLength;
        if (!lap.IsFrozen && ring.Exists())
        {
            lap.IsFrozen = true;
            Freeze(true);
        }
    }

    void Freeze(bool isOn)
    {
        foreach (var machine in Scene.FindAll<Component>().Where(part => part is ObstacleAnimation or BoxScript))
            machine.Enabled = !isOn;
        foreach (var shuttle in Scene.FindAll<Shuttle>())
            shuttle.Hold(isOn);
    }

    public override void GateOpened()
    {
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
        if (client.IsMaster && !isOver)
            Lead();
        if (client.Time - placed < 1 / PlacesASecond || Runner(client.Own) is not { } own)
            return;
        placed = client.Time;
        client.Place(ownObject, new Sighting(client.Time, own.Node.At, own.Node.Rotation, own.Node.Body!.Velocity).Write());
    }

    /// <summary>The host's part. What was asked a moment ago is still on its way.</summary>
    void Lead()
    {
        if (client.Time - lap.Asked < 2)
            return;
        if (lap.Number == 0 || client.Time - lap.Scored > PointShown)
            LoadLevel();
        else if (!lap.IsCalled && (owners.Count >= client.Players.Count(player => player.Properties.Int("skinNumber") is not null) || client.Time - lap.Since > Patience))
            client.Call(lap.Gate, "StartCountdownRPC");
        else if (lap.IsCalled && lap.Start is null)
            client.SetRoom(new() { ["StartTime"] = client.Time + Starter.About(Setup.StartingTime) });
        else
            return;
        lap.Asked = client.Time;
    }

    void LoadLevel()
    {
        foreach (var part in course)
            client.Remove(part);
        string[] tracks = Setup.IsClassic ? [$"{Folder}{Map}{Chance.Int(1, Maps + 1)}"] : [.. Setup.Levels[lap.Number % Setup.Levels.Count].Select(track => $"{Folder}{Track}{track}")];
        for (var place = 0; place < tracks.Length; place++)
            client.Make(tracks[place], false, new() { ["place"] = place });
        client.Make(Folder + "Finish", false, []);
        client.Make(Folder + "circleRotation", false, []);
    }

    /// <summary>Puts the own marble back to a start place; the others race on.</summary>
    public override void RestartClick()
    {
        if (Runner(client.Own) is { Place: 0 } own)
            own.Node.At = StartOf(client.Own);
    }

    public override void LeaveClick()
    {
        Connection.Close();
        Scenes.LoadFirst();
    }
}
