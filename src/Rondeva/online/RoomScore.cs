using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Rooms;

namespace Rondeva.Online;

/// <summary>The points of friends who race each other, until one has enough.</summary>
sealed class RoomScore(Setup setup, RoomClient client)
{
    readonly Dictionary<int, int> points = setup.Field.ToDictionary(racer => racer.Number, _ => 0);

    /// <summary>Who was in the room as the last point was made.</summary>
    int[] atEnd = [];

    /// <summary>By the player's number.</summary>
    public IReadOnlyDictionary<int, int> Points => points;

    public bool IsOver { get; private set; }

    /// <summary>The leader's.</summary>
    public int Most => points.Where(one => IsHere(one.Key)).Select(one => one.Value).DefaultIfEmpty().Max();

    /// <summary>Whoever leaves takes the score along, but not once the race is won.</summary>
    public bool IsHere(int player) => client.Find(player) is not null || IsOver && atEnd.Contains(player);

    public void Count(int player)
    {
        points[player]++;
        foreach (var (i, (other, score)) in points.Index())
        {
            Log.Write($"Player{i} Score is : {score}");
            Log.Write($"Player{i} Skin : player{setup.Field.First(racer => racer.Number == other).Skin}");
        }
        IsOver = points[player] >= setup.Rule;
        atEnd = [.. client.Players.Select(other => other.Number)];
    }
}
