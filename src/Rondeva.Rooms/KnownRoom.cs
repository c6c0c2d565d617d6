namespace Rondeva.Rooms;

/// <summary>A player of the room, as all see one.</summary>
public sealed record Friend(int Number, string Name)
{
    public Table Properties { get; init; } = [];
}

/// <summary>
/// What is known of a room, alike by the service and by all players' games: it changes only by what happens, and that reaches all in the same order.
/// </summary>
sealed class KnownRoom
{
    readonly SortedDictionary<int, Friend> players = [];

    public Table Properties { get; } = [];

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<Friend> Players => players.Values;

    /// <summary>By the player's number.</summary>
    public int Master { get; private set; }

    /// <summary>The master is the host, who has opened the room.</summary>
    public bool IsHostThere { get; private set; }

    /// <summary>When all went into the race. None before.</summary>
    public double? Begun { get; private set; }

    public Friend? Find(int player) => players.GetValueOrDefault(player);

    public void Hear(Message news)
    {
        switch (news.What)
        {
            case What.PlayerCame when players.Count < Protocol.MostPlayers:
                players.TryAdd(news.Player, new(news.Player, news.Name) { Properties = news.Given });
                break;
            case What.PlayerLeft:
                players.Remove(news.Player);
                break;
            case What.Leads:
                (Master, IsHostThere) = (news.Player, news.IsHost);
                break;
            case What.RoomProperties:
                Properties.Merge(news.Given);
                break;
            case What.PlayerProperties:
                Find(news.Player)?.Properties.Merge(news.Given);
                break;
            case What.Load:
                Begun = news.Time;
                break;
        }
    }

    /// <summary>For whoever comes in: what has made the room as it is.</summary>
    public IEnumerable<Message> Retold() =>
    [
        new(What.RoomProperties) { Given = Properties },
        .. Players.Select(player => new Message(What.PlayerCame) { Player = player.Number, Name = player.Name, Given = player.Properties }),
        new(What.Leads) { Player = Master, IsHost = IsHostThere },
    ];
}
