namespace Rondeva;

/// <summary>All that a race or match knows when it begins. The settings make one at home, a room makes one online.</summary>
public sealed record Setup(Mode Mode)
{
    /// <summary>In the order of their numbers. A mode that draws its entrants gets none.</summary>
    public IReadOnlyList<Racer> Field { get; init; } = [];

    /// <summary>Marbles in the game, or in each team.</summary>
    public int Marbles { get; init; }

    public int Teams { get; init; } = 1;

    /// <summary>The mode's main rule: eliminations, points, rounds or length.</summary>
    public int Rule { get; init; }

    /// <summary>The numbers of the tracks that each level is made of.</summary>
    public IReadOnlyList<int[]> Levels { get; init; } = [];

    /// <summary>After the last level comes the first one again.</summary>
    public bool Loops { get; init; }

    /// <summary>A marble that leaves the track comes back at its last checkpoint, not at the top.</summary>
    public bool HasCheckpoints { get; init; }

    public Theme Theme { get; init; }

    /// <summary>Races start from the classic gate, and each has a single track.</summary>
    public bool IsClassic { get; init; } = Mode.IsClassic;

    /// <summary>Emeralds for a win, where a mode has prices of its own.</summary>
    public float? Prize { get; init; }

    /// <summary>The player's team is the first.</summary>
    public IReadOnlyList<TeamName> TeamNames { get; init; } = [];

    /// <summary>The player's nation in a cup, by its number among all, from 0.</summary>
    public int Nation { get; init; }

    /// <summary>Zombies let go in each race, by what they wear.</summary>
    public IReadOnlyList<int> Zombies { get; init; } = [1];

    /// <summary>Whoever was infected starts the next race as a zombie.</summary>
    public bool HasMoreZombies { get; init; }

    /// <summary>Which of the special targets are in play, counted from 0.</summary>
    public IReadOnlyList<int> Specials { get; init; } = [];

    /// <summary>The teams of a match change sides after half of the time.</summary>
    public bool HasHalves { get; init; }

    /// <summary>The player's team is named first, and begins on the left.</summary>
    public bool IsHome { get; init; }

    /// <summary>No marble is the player's.</summary>
    public bool IsWatched { get; init; }

    /// <summary>Seconds until the gate opens, give or take a little.</summary>
    public float StartingTime { get; init; } = 3;

    public bool HasTrails { get; init; } = true;

    public bool HasCountdown { get; init; } = true;

    /// <summary>One that nobody has named goes by its number.</summary>
    public TeamName NameOf(int team) => team <= TeamNames.Count ? TeamNames[team - 1] : new($"Team {team}", $"T{team}");

    /// <summary>As the player has set the mode up.</summary>
    public static Setup Of(Mode mode) => new Setup(mode)
    {
        Field = [.. mode.Field],
        TeamNames = TeamData.Of(mode),
        Nation = Nations.Own - 1,
        Marbles = mode.Fielded,
        Teams = mode.TeamCount?.Value ?? 1,
        Levels = mode.Levels,
        Prize = mode.Prize,
        Theme = Theme.Current,
        IsWatched = mode.Spectator.IsOn,
        HasTrails = Player.isTrail.IsOn,
        HasCountdown = Player.isCountdown.IsOn,
    }.Under(option => option);

    /// <summary>With the mode's rules as the player has set them, or a room's host.</summary>
    public Setup Under(Func<Option, int> set) => Mode.Rules.Aggregate(this with { Rule = set(Mode.Rule) }, (setup, rule) => rule.Tell(setup, set(rule.Option)));
}
