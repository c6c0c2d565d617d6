namespace Rondeva;

/// <summary>All marbles that a mode may field.</summary>
public sealed class LineUp
{
    /// <summary>Places of the twelve teams of a Teams race.</summary>
    public static readonly int[] TeamSizes = [60, 60, 40, 30, 24, 20, 16, 15, 12, 12, 10, 10];

    /// <summary>How many of them race.</summary>
    public static readonly Option TeamCount = new("teamsTeams", TeamSizes.Length, 2, TeamSizes.Length);

    /// <summary>The one marble that the player brings into a room.</summary>
    public static readonly LineUp Online = new([new Slot("multiplayer", 0, 0, 0, true)]);

    readonly Slot[] slots;

    public LineUp(string word, int size) =>
        slots = [.. Enumerable.Range(1, size).Select(number => new Slot(word, 0, number, number, number == 1))];

    public LineUp(IEnumerable<Slot> slots) => this.slots = [.. slots];

    public static LineUp OfTeams(string word, int[] sizes)
    {
        var flat = 0;
        return new(sizes.SelectMany((size, team) => Enumerable.Range(1, size).Select(number => new Slot(word, team + 1, number, ++flat, team == 0)).ToArray()));
    }

    public IReadOnlyList<Slot> Slots => slots;

    /// <summary>By its flat number, from 1.</summary>
    public Slot this[int flat] => slots[Math.Max(0, flat - 1)];

    public IEnumerable<Slot> Team(int team) => slots.Where(slot => slot.Team == team);
}
