namespace Rondeva.Hub;

/// <summary>A way to play, with everything that the player can set for it.</summary>
public sealed class Mode
{
    /// <summary>How many teams a Teams race has, 2..12.</summary>
    public static readonly Option TeamCount = new("teamsTeams", 12, 2, 12);

    public static readonly Mode Elimination = new(0, "elimination", "Elimination")
    {
        Aim = "Every round the slowest drop out. The last one wins.",
        Marbles = new("eliminationMarbles", 120, 5, 120), LineUp = new("elimination", 120), Playlist = new("elimination"),
        Rule = new("eliminationEliminations", 10, 1, 10), RuleTitle = "ELIMINATIONS EVERY ROUND", RuleName = "ELIMINATIONS",
    };

    public static readonly Mode Teams = new(1, "teams", "Teams")
    {
        Aim = "Your whole team races. Weak teams drop out.",
        Marbles = new("teamsMarbles", 10, 2, () => LineUp.TeamSizes[TeamCount - 1]), LineUp = LineUp.OfTeams("teams", LineUp.TeamSizes), Playlist = new("teams"),
        Rule = new("teamsEliminations", 10, 1, 10), RuleTitle = "ELIMINATIONS EVERY ROUND", RuleName = "ELIMINATIONS",
    };

    public static readonly Mode Battle = new(2, "battle", "Battle")
    {
        Aim = "First at the finish scores. Who reaches the points first?",
        Marbles = new("battleMarbles", 8, 2, 8), LineUp = new("battle", 8), Playlist = new("battle"),
        Rule = new("battlePoints", 5, 1, 5), RuleTitle = "POINTS TO WIN", RuleName = "POINTS TO WIN",
    };

    public static readonly Mode League = new(3, "league", "League")
    {
        Aim = "Points for every place. The best after all rounds wins.",
        Marbles = new("leagueMarbles", 32, 4, 32), LineUp = new("league", 32), Playlist = new("league"),
        Rule = new("leagueRounds", 10, 1, 10), RuleTitle = "ROUNDS TO PLAY", RuleName = "ROUNDS TO PLAY",
    };

    public static readonly Mode Beat = new(6, "beat", "Beat")
    {
        Aim = "Score past the keeper before the time is up.",
        Marbles = new("beatMarbles", 8, 2, 8), LineUp = new("beats", 8), Rule = new("beatDuration", 6, 1, 8),
    };

    public static readonly Mode Football = new(7, "football", "Football")
    {
        Aim = "Two teams, one ball.",
        Marbles = new("footballMarbles", 11, 4, 11), LineUp = LineUp.OfTeams("football", [11, 11]), Rule = new("footballDuration", 6, 1, 8),
    };

    public static readonly Mode WorldCup = new(8, "world cup", "WorldCup")
    {
        Aim = "Lead your country through the groups to the final.",
        Marbles = new("wcMarbles", 11, 4, 11), Rule = new("wcDuration", 6, 1, 8),
    };

    /// <summary>In the order in which the carousel turns.</summary>
    public static readonly Mode[] All = [Elimination, Teams, Battle, League, Beat, Football, WorldCup];

    Mode(int index, string name, string scene)
    {
        (Index, Name, Scene) = (index, name, scene);
        Loop = new("trackLoop" + scene);
        Checkpoint = new("trackCheckpoint" + scene);
        Spectator = new("spectator" + scene);
    }

    /// <summary>As "modeIndex" stores it.</summary>
    public int Index { get; }

    public string Name { get; }

    /// <summary>The scene that runs it.</summary>
    public string Scene { get; }

    /// <summary>What it is all about, for those who don't know the mode yet.</summary>
    public required string Aim { get; init; }

    /// <summary>Marbles in a game, or in each team.</summary>
    public required Option Marbles { get; init; }

    /// <summary>The mode's main rule: eliminations, points, rounds or length.</summary>
    public required Option Rule { get; init; }

    public string RuleTitle { get; init; } = "MATCH LENGTH";

    public string RuleName { get; init; } = "DURATION";

    /// <summary>The rule as the player reads it: lengths count quarters of a minute.</summary>
    public int ShownRule => Playlist is null ? Rule * 15 : Rule;

    public LineUp? LineUp { get; init; }

    /// <summary>None for the modes that play on a pitch.</summary>
    public Playlist? Playlist { get; init; }

    /// <summary>1: after the last level comes the first one again.</summary>
    public Option Loop { get; }

    /// <summary>1: a marble that leaves the track comes back at its last checkpoint.</summary>
    public Option Checkpoint { get; }

    /// <summary>1: the race is only watched.</summary>
    public Option Spectator { get; }

    /// <summary>The marble that the player steers; a football team's first one keeps the goal.</summary>
    public Slot? Shown => LineUp?[this == Football ? 2 : 1];

    /// <summary>The name over the carousel.</summary>
    public string Title => this == Beat ? "BEAT THE\nKEEPER" : Playlist is null ? Name.ToUpperInvariant() : Name.ToUpperInvariant() + "\nRondeva";

    /// <summary>What is set now, in a few lines.</summary>
    public string Summary => (this == Teams ? $"TEAMS: {TeamCount.Value}\nMARBLES IN TEAM" : "MARBLES") + $": {Marbles.Value}\n{RuleName}: {ShownRule}"
        + (Playlist is null ? "" : $"\nLEVELS: {Playlist.Amount.Value}");

    public static Mode? Of(int index) => Array.Find(All, mode => mode.Index == index);
}
