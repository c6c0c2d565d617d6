namespace Rondeva.Rooms;

/// <summary>What a player's game knows of the room that it is in. It changes only as the service tells, and in that order.</summary>
sealed class KnownRoom
{
    readonly SortedDictionary<int, Friend> players = [];

    public string Name { get; private set; } = "";

    public int Own { get; private set; }

    public Table Properties { get; } = [];

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<Friend> Players => players.Values;

    /// <summary>By the player's number.</summary>
    public int Master { get; private set; }

    /// <summary>The master has opened the room.</summary>
    public bool IsMastersOwn { get; private set; }

    public Friend? Find(int player) => players.GetValueOrDefault(player);

    public void Hear(Message news)
    {
        switch (news.What)
        {
            case What.Entered when Find(news.Player) is null:
                throw new FormatException("The player isn't in the room.");
            case What.Entered:
                (Name, Own) = (news.Text, news.Player);
                break;
            case What.PlayerCame when players.Count < Protocol.MostPlayers:
                players.TryAdd(news.Player, new(news.Player, news.Text));
                break;
            case What.PlayerLeft when news.Player != Own:
                players.Remove(news.Player);
                break;
            // That is the room itself.
            case What.Made when news.Object == 0:
                throw new FormatException("Nothing was made.");
            case What.Leads:
                (Master, IsMastersOwn) = (news.Player, news.IsHost);
                break;
            case What.RoomProperties:
                Properties.Merge(news.Given);
                break;
            case What.PlayerProperties:
                Find(news.Player)?.Properties.Merge(news.Given);
                break;
        }
    }
}
