using LiteNetLib.Utils;

namespace Rondeva.Rooms;

/// <summary>What a player's game asks for. It is read whole before anything happens: whatever goes wrong after that is the service's own fault.</summary>
sealed record Request(Ask Ask)
{
    /// <summary>Of an object or a player.</summary>
    public int Number { get; private init; }

    /// <summary>The name of a player, a room, a template, a call or a scene.</summary>
    public string Text { get; private init; } = "";

    public bool IsOwn { get; private init; }

    public Table Given { get; private init; } = [];

    public double Time { get; private init; }

    public byte[] Spot { get; private init; } = [];

    /// <summary>Throws for what can't be read.</summary>
    public static Request Read(NetDataReader said) => (Ask)said.GetByte() switch
    {
        var ask and (Ask.Name or Ask.Join) => new(ask) { Text = said.Name() },
        var ask and Ask.Create => new(ask) { Text = said.Name(), Given = Table.Read(said) },
        var ask and (Ask.RoomProperties or Ask.PlayerProperties) => new(ask) { Given = Table.Read(said) },
        var ask and Ask.Make => new(ask) { Text = said.Word(), IsOwn = said.GetBool(), Given = Table.Read(said) },
        var ask and (Ask.Remove or Ask.Send) => new(ask) { Number = said.GetInt() },
        var ask and Ask.Call => new(ask) { Number = said.GetInt(), Text = said.Word(), Given = Table.Read(said) },
        var ask and Ask.Load => new(ask) { Text = said.Word() },
        var ask and Ask.Time => new(ask) { Time = said.Number() },
        var ask and Ask.Spot => new(ask) { Spot = said.Spot() },
        var ask => new(ask),
    };
}
