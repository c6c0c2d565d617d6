using Rondeva.Engine;
using Rondeva.Rooms;
using Rondeva.Tracks;

namespace Rondeva.Online;

/// <summary>The tracks of an online race. Its host orders them as objects of the room, and the gate last, so that all lay the same.</summary>
sealed class RoomTracks(Setup setup, RoomClient client)
{
    public const string Folder = "NexaroPrefabs/", Gate = Folder + "circleRotation";
    const string Track = Folder + "track";

    /// <summary>Levels that classic rooms draw from.</summary>
    const int Maps = 29;

    /// <summary>All that such a race can have, by the names of their objects.</summary>
    readonly Dictionary<string, int> known = setup.IsClassic
        ? Enumerable.Range(1, Maps).ToDictionary(map => $"{Folder}Map{map}", map => TrackLibrary.FirstClassic + map - 1)
        : TrackLibrary.All.ToDictionary(track => $"{Track}{track}");

    readonly List<int> ordered = [];

    /// <summary>From the top.</summary>
    public IEnumerable<int> Ordered => ordered;

    /// <summary>It is the track that the room has agreed on. A host may have gone in the middle of ordering it, or want another.</summary>
    public bool IsWhole(int round) => setup.IsClassic ? ordered.Count == 1 : ordered.SequenceEqual(setup.Levels[round % setup.Levels.Count]);

    /// <summary>The host's part, in place of whatever was there.</summary>
    public void Order(int round)
    {
        client.Remove(0);
        var level = setup.IsClassic ? [Chance.Pick([.. known.Keys])] : setup.Levels[round % setup.Levels.Count].Select(track => $"{Track}{track}");
        foreach (var part in level.Append(Folder + "Finish").Append(Gate))
            client.Make(part, false);
    }

    public void Hear(Message news)
    {
        if (news is { What: What.Removed, Object: 0 })
            ordered.Clear();
        // A player's own objects are marbles, whatever they are called.
        else if (news is { What: What.Made, Player: 0 } && known.TryGetValue(news.Text, out var track) && ordered.Count < Playlist.Segments)
            ordered.Add(track);
    }
}
