namespace Rondeva.Rooms;

/// <summary>A device or an address, with all who come from there: friends in one home, a whole school, or a stranger with a hundred connections.</summary>
sealed class Origin(string name, bool isHere, Allowance spare)
{
    /// <summary>It stays the same when all have left, and somebody comes back.</summary>
    public string Name => name;

    /// <summary>The device that the service runs on. At home that is the host's.</summary>
    public bool IsHere => isHere;

    /// <summary>In the order in which they came.</summary>
    public List<Member> Members { get; } = [];

    /// <summary>How many are connected, or were until a moment ago.</summary>
    public int Players { get; set; }

    /// <summary>In bytes, for all addresses together. A crowd that says much at the same moment would fill the service's line.</summary>
    public Allowance Spare => spare;

    /// <summary>In bytes, before that: a crowd elsewhere takes nothing from friends who hear loud guests.</summary>
    public Allowance Own { get; } = new(20_000, 10_000);

    /// <summary>In bytes, for those to whom more goes than a race needs. Whoever acknowledges nothing would be sent it all a hundred times a second.</summary>
    public Allowance Line { get; } = new(500_000, 20_000);

    /// <summary>The same for those who are in no room: a whole class sees the list at once.</summary>
    public Allowance OutsideLine { get; } = new(150_000, 20_000);
}
