namespace Rondeva.Hub;

/// <summary>A way to play, with everything that the player can set for it.</summary>
public sealed class Mode
{
    public static readonly Mode Elimination = new(0, "elimination", "Elimination")
    {
        Marbles = new("eliminationMarbles", 120), Rule = new("eliminationEliminations", 10), LineUp = new("elimination", 120), Playlist = new("elimination"),
    };

    public static readonly Mode Teams = new(1, "teams", "Teams")
    {
        Marbles = new("teamsMarbles", 10), Rule = new("teamsEliminations", 10), LineUp = LineUp.OfTeams("teams", LineUp.TeamSizes), Playlist = new("teams"),
    };

    public static readonly Mode Battle = new(2, "battle", "Battle")
    {
        Marbles = new("battleMarbles", 8), Rule = new("battlePoints", 5), LineUp = new("battle", 8), Playlist = new("battle"),
    };

    public static readonly Mode League = new(3, "league", "League")
    {
        Marbles = new("leagueMarbles", 32), Rule = new("leagueRounds", 10), LineUp = new("league", 32), Playlist = new("league"),
    };

    public static readonly Mode Beat = new(6, "beat", "Beat")
    {
        Marbles = new("beatMarbles", 8), Rule = new("beatDuration", 6), LineUp = new("beats", 8),
    };

    public static readonly Mode Football = new(7, "football", "Football")
    {
        Marbles = new("footballMarbles", 11), Rule = new("footballDuration", 6), LineUp = LineUp.OfTeams("football", [11, 11]),
    };

    public static readonly Mode WorldCup = new(8, "world cup", "WorldCup")
    {
        Marbles = new("wcMarbles", 11), Rule = new("wcDuration", 6),
    };

    /// <summary>In the order in which the carousel turns.</summary>
    public static readonly Mode[] All = [Elimination, Teams, Battle, League, Beat, Football, WorldCup];

    /// <summary>How many teams a Teams race has, 2..12.</summary>
    public static readonly Option TeamCount = new("teamsTeams", 12);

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

    /// <summary>Marbles in a game, or in each team.</summary>
    public required Option Marbles { get; init; }

    /// <summary>The mode's main rule: eliminations, points, rounds or length.</summary>
    public required Option Rule { get; init; }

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
    public string Summary => $"{(this == Teams ? $"TEAMS: {TeamCount.Value}\nMARBLES IN TEAM" : "MARBLES")}: {Marbles.Value}\n{RuleName}: {(Playlist is null ? Rule * 15 : Rule)}"
        + (Playlist is null ? "" : $"\nLEVELS: {Playlist.Amount.Value}");

    string RuleName => this == Battle ? "POINTS TO WIN" : this == League ? "ROUNDS TO PLAY" : Playlist is null ? "DURATION" : "ELIMINATIONS";

    public static Mode? Of(int index) => Array.Find(All, mode => mode.Index == index);

    public static Mode? OfScene(string scene) => Array.Find(All, mode => mode.Scene == scene);
}
