using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>What a player's game knows of the room that it is in. It changes only as the service tells, and in that order.</summary>
sealed class KnownRoom
{
    readonly SortedDictionary<int, Friend> players = [];

    public KnownRoom(NetDataReader said)
    {
        (Name, Own) = (said.GetString(), said.GetInt());
        Properties = Table.Read(said);
        for (int count = said.GetByte(); count > 0; count--)
            Come(said);
    }

    public string Name { get; }

    public int Own { get; }

    public Table Properties { get; }

    /// <summary>In the order in which they came.</summary>
    public IReadOnlyCollection<Friend> Players => players.Values;

    /// <summary>The first of those who are left.</summary>
    public int Master => players.Keys.FirstOrDefault();

    public Friend? Find(int player) => players.GetValueOrDefault(player);

    Friend Come(NetDataReader said)
    {
        if (players.Count == Protocol.MostPlayers)
            throw new FormatException("No room holds more players.");
        var player = new Friend(said.GetInt(), said.GetString());
        players[player.Number] = player;
        return player;
    }

    /// <summary>Takes over a change, and says what it was.</summary>
    public News Hear(What what, NetDataReader said)
    {
        switch (what)
        {
            case What.PlayerCame:
                return new(what) { Player = Come(said).Number };
            case What.PlayerLeft:
                var left = said.GetInt();
                players.Remove(left);
                return new(what) { Player = left };
            case What.RoomProperties:
                var changes = Table.Read(said);
                Properties.Merge(changes);
                return new(what) { Given = changes };
            case What.PlayerProperties:
                var (player, given) = (said.GetInt(), Table.Read(said));
                Find(player)?.Properties.Merge(given);
                return new(what) { Player = player, Given = given };
            case What.Made:
                return new(what) { Object = said.GetInt(), Text = said.GetString(), Player = said.GetInt(), Given = Table.Read(said) };
            case What.Removed:
                return new(what) { Object = said.GetInt() };
            case What.Called:
                return new(what)
                {
                    Object = said.GetInt(), Player = said.GetInt(), Text = said.GetString(), Given = Table.Read(said), Spot = said.GetRemainingBytes(),
                };
            case What.Load:
                return new(what) { Text = said.GetString() };
            default:
                return new(what);
        }
    }
}
