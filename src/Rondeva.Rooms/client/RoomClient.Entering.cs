using System.Collections.Concurrent;
using System.Collections.Immutable;
using System.Net;
using LiteNetLib;

namespace Rondeva.Rooms;

/// <summary>How a player finds rooms, comes into one, and out again. At home anybody can pass for a service.</summary>
public sealed partial class RoomClient
{
    /// <summary>Of all services together. Each is looked at in every frame.</summary>
    const int MostRooms = 600;

    /// <summary>Seconds for which a player who opens a room at home waits for the own service.</summary>
    const double Patience = 6;

    /// <summary>Seconds after which, at home, whoever was asked is taken for none: anybody there can list rooms and never answer. A crowd may be before the player.</summary>
    const double LongPatience = 15;

    /// <summary>Seconds after which a service has told what is new. It does so once a second.</summary>
    const double NextList = 1.5;

    /// <summary>Seconds after which a player who leaves is out, answer or not.</summary>
    const double LeavePatience = 3;

    /// <summary>Seconds after which all others who list the room are asked too. Where somebody was just sent out, or many come and go, an honest service takes its time.</summary>
    const double ShortPatience = 3.5;

    /// <summary>
    /// Seconds for which a player goes on asking where the room is full, before all others who list one of that name: strangers can take the last
    /// places just then, and lead friends into their own room. A host needs some seconds to send one out, and the place isn't free at once. For as long
    /// again the player asks everywhere: whoever says for ever that a room is full keeps nobody out of the friends'.
    /// </summary>
    internal double FullPatience { get; init; } = 10;

    /// <summary>A room that the player wants to open, and since when.</summary>
    (string Name, Table Properties, double Since)? planned;

    /// <summary>A name that the player wants to give to a room, although another has it.</summary>
    string warnedOf = "";

    /// <summary>The room that the player has asked for or opened, and who else lists it: anybody at home can, and let nobody in.</summary>
    string sought = "";
    double soughtAt;
    bool isCopied;

    /// <summary>Nobody was asked for the room yet.</summary>
    bool mustAsk;
    List<Way> others = [];

    /// <summary>Since when the player wants to be out of the room.</summary>
    double? leavesSince;

    /// <summary>When the player came into the lobby, and saw its rooms last.</summary>
    double cameAt, listedAt;

    /// <summary>
    /// When the player last came into a room on each device, also before going online again. It may have been a false one, so others are asked
    /// before. Where the player raced for long it was none: then it is less than 0, by the seconds of the race, and that one is asked first.
    /// </summary>
    static readonly ConcurrentDictionary<string, double> entered = [];

    /// <summary>Whoever waits in a false room for a friend may do so for minutes. Only a race counts.</summary>
    double? racesSince;

    /// <summary>
    /// Where the player has raced for long in rooms of each name. After a race its host is on the way back there. For so many seconds no other room of
    /// that name is shown: anybody at home can list one.
    /// </summary>
    static readonly ConcurrentDictionary<string, ImmutableHashSet<IPEndPoint>> homes = new(StringComparer.OrdinalIgnoreCase);
    const double HomePatience = 20;

    /// <summary>The same where the host's device isn't found yet: its line may be gone for a moment.</summary>
    const double LinePatience = 8;

    /// <summary>When the player was last in a race, also before going online again: whoever looks in once more doesn't wait anew.</summary>
    static double racedAt = double.NegativeInfinity;

    /// <summary>Hears once a race where and when the player has raced for long. A game that is started anew needs it: it would take a copy for the friends' room.</summary>
    public Action<string>? Raced { get; init; }
    double? toldOf;

    /// <summary>Seconds after the begin of a race for which its host may still come back to open the next room.</summary>
    const long Break = 1800;

    /// <summary>What was heard of the last race, perhaps by the game before this one.</summary>
    public static void Recall(string race)
    {
        if (race.Split(' ', 5) is not [var time, var address, var card, var port, var room] || !long.TryParse(time, out var at) || !IPEndPoint.TryParse($"{address}:{port}", out var host))
            return;
        if (homes.TryAdd(room, [host]) && Math.Abs(DateTimeOffset.UtcNow.ToUnixTimeSeconds() - at) < Break)
            racedAt = Uptime.Now;
        entered.TryAdd($"{card} {port}", -HomePatience);
        entered.TryAdd($"{card} {port} {address}", -HomePatience);
    }

    void TellOfRace()
    {
        if (toldOf != racesSince)
            Raced?.Invoke($"{DateTimeOffset.UtcNow.ToUnixTimeSeconds()} {chosen!.Service.At.Address} {DeviceOf(chosen)} {sought}");
        toldOf = racesSince;
    }

    /// <summary>Seconds for which hardly anybody races in a false room.</summary>
    internal double LongRace { get; init; } = 20;

    /// <summary>Seconds for which rooms stay where they are in the list: whoever opens and closes some all the time would move the others away from under the pointer.</summary>
    const double Calm = 3;
    double movedAt;

    /// <summary>Once a second, as services do.</summary>
    void ListRooms()
    {
        if (Uptime.Now - listedAt < 1 && Rooms.Count > 0)
            return;
        listedAt = Uptime.Now;
        // Whoever lists many hides nobody else's.
        var most = MostRooms / Math.Max(1, Open.Count());
        AwaitsHost = Open.Any(way => way.Rooms.Any(room => IsTooSoon(way, room.Name)));
        var shown = Open.SelectMany(way => way.Rooms.Take(most).Where(room => !IsTooSoon(way, room.Name)).Select(room => (way, room)));
        // Whoever copies a room and calls it full would keep friends from trying.
        List<Listed> rooms = [.. shown.InTurn(one => one.way).Select(one => one.room).GroupBy(room => room.Name, StringComparer.OrdinalIgnoreCase)
            .Select(alike => alike.MinBy(room => room.Players))];
        if (!rooms.Select(room => room.Name).SequenceEqual(Rooms.Select(room => room.Name)))
        {
            // At first one service is found after the other.
            if (Uptime.Now - movedAt < Calm && Uptime.Now - cameAt > Calm)
            {
                // Their seats are taken all the same.
                var now = rooms.ToDictionary(room => room.Name, StringComparer.OrdinalIgnoreCase);
                Rooms = [.. Rooms.Select(room => now.GetValueOrDefault(room.Name, room))];
                return;
            }
            movedAt = Uptime.Now;
        }
        Rooms = rooms;
    }

    /// <summary>Somebody else may have the friend's address by now, or the friend's card: a repeater shows its own. And guests there can open a room under that name too.</summary>
    bool IsHome(Way way, string room) =>
        homes.TryGetValue(room, out var there) && there.Contains(way.Service.At) && entered.GetValueOrDefault(PlaceOf(way)) < 0 && !way.HasVisitors(room);

    bool IsTooSoon(Way way, string room) =>
        !finder.IsEntered(way.Service.At) && Uptime.Now - racedAt < HomePatience && homes.ContainsKey(room) && !IsHome(way, room)
            && (Uptime.Now - cameAt < LinePatience || Open.Any(other => IsHome(other, room)));

    /// <summary>A room isn't shown yet, as the last host of that name may be about to open it again.</summary>
    public bool AwaitsHost { get; private set; }

    void Knock(Finder.Answer found)
    {
        seal = found.Seal;
        // None where somebody there wants to come to us at this very moment. No service does.
        if (network.Connect(found.At, found.Wish(games.NumberOf(found.At))) is not { Tag: null } peer)
            return;
        var way = new Way(found, peer);
        peer.Tag = way;
        ways.Add(way);
    }

    /// <summary>On this device, at home. Its service may only just have been started.</summary>
    public void Create(string room, Table properties) => (planned, mustAsk) = ((room.Trim(), properties, Uptime.Now), false);

    /// <summary>At home one device can be a service at each address that is free.</summary>
    string DeviceOf(Way way) => $"{neighbours.DeviceOf(way.Service.At.Address)} {way.Service.At.Port}";

    /// <summary>Behind a repeater a stranger's device looks like the last host's. So each address there also counts for itself.</summary>
    string PlaceOf(Way way) => $"{DeviceOf(way)} {way.Service.At.Address}";

    /// <param name="change">Of when the player last came in there.</param>
    void Remember(Way way, Func<double, double> change)
    {
        foreach (var where in (string[])[DeviceOf(way), PlaceOf(way)])
            entered[where] = change(entered.GetValueOrDefault(where));
    }

    static bool IsHere(Way way) => IPAddress.IsLoopback(way.Peer.Address);

    void CreatePlanned()
    {
        if (planned is not { } plan || Open.OrderByDescending(IsHere).FirstOrDefault() is not { } way
            || Address == "" && !IsHere(way) && Uptime.Now - plan.Since < Patience)
            return;
        (planned, others, chosen, sought) = (null, [], way, plan.Name);
        // That service knows nothing of the others. Half of the friends would come into the one room, and half into the other. Anybody can list names, though,
        // and while a host who is back from a race reads that, the friends would come into the copy.
        if (warnedOf != plan.Name && !way.Lists(plan.Name) && Open.Any(other => other.Lists(plan.Name) && !IsTooSoon(other, plan.Name)))
        {
            warnedOf = plan.Name;
            Report(new(What.Refused) { Text = $"{Protocol.NameTaken}\nFind your friends there, or try again." });
            return;
        }
        SetRoom(plan.Properties);
        Ask(way, new(What.Opened) { Text = plan.Name });
    }

    public void Join(string room)
    {
        (sought, soughtAt, planned, mustAsk) = (room.Trim(), Uptime.Now, null, true);
        AskFirst();
    }

    /// <summary>
    /// Nobody can know which service is honest. So the one is asked first that listed the room before all others, or any of them, and where it
    /// lets nobody in, all others at the same time.
    /// </summary>
    void AskFirst()
    {
        if (!mustAsk)
            return;
        // Where its race has just begun, that service knows why nobody comes in. The others would say that there is no such room.
        int Rank(Way way) => way.Lists(sought) ? 0 : way.ListedAt(sought) is null ? 2 : 1;
        var shown = Open.Where(way => !IsTooSoon(way, sought)).ToList();
        var best = shown.Select(Rank).Append(2).Min();
        List<Way> asked = [.. shown.Where(way => Rank(way) == best).Shuffle()
            .OrderBy(way => way.HasVisitors(sought)).ThenByDescending(way => IsHome(way, sought)).ThenBy(way => entered.GetValueOrDefault(DeviceOf(way)))
            .ThenBy(way => way.ListedAt(sought))];
        // The last host may have opened it a moment ago, and hasn't listed it yet. A copy was there all the time.
        if (Uptime.Now - soughtAt < NextList && asked.Count > 0 && !IsHome(asked[0], sought) && shown.Exists(way => IsHome(way, sought)))
            return;
        (others, isCopied, mustAsk) = (asked, Open.Count(way => way.Lists(sought)) > 1, false);
        if (others.Count == 0)
            Report(new(What.Refused) { Text = "Your last host may be on the way back.\nTry again in a few seconds." });
        AskOthers(1);
    }

    void AskOthers(int most)
    {
        var asked = others.Take(most).ToList();
        others.RemoveRange(0, asked.Count);
        asked.ForEach(way => Ask(way, new(What.Entered) { Text = sought }));
    }

    /// <summary>Then the player goes on asking there. Where nobody else lists the room, strangers gain nothing by filling it.</summary>
    bool MayComeFree(Way way) => way.IsFull = isCopied && Uptime.Now - soughtAt < 2 * FullPatience;

    void Ask(Way way, Message wish)
    {
        way.Begin();
        Say(wish, chosen = way);
    }

    public void Leave()
    {
        Say(new(What.Left));
        leavesSince = Uptime.Now;
    }
}
