namespace Rondeva;

/// <summary>Who plays against each other.</summary>
public enum Entrants
{
    Marbles,
    Teams,
    /// <summary>Two teams on a pitch.</summary>
    Sides,
    /// <summary>The player chooses a country, and all its marbles look the same.</summary>
    Nations,
}

/// <summary>A way to play, with everything that the player can set for it.</summary>
public class Mode
{
    public static readonly Mode Elimination = new(0, "elimination", "Elimination")
    {
        Aim = "Every round the slowest drop out. The last one wins.",
        Marbles = new("eliminationMarbles", 120, 5, 120), LineUp = new("elimination", 120), Playlist = new("elimination"),
        Rule = new("eliminationEliminations", 10, 1, 10), RuleTitle = "ELIMINATIONS EVERY ROUND", RuleName = "ELIMINATIONS",
    };

    public static readonly Mode Teams = new(1, "teams", "Teams")
    {
        Aim = "Your whole team races. Weak teams drop out.",
        Entrants = Entrants.Teams, TeamCount = LineUp.TeamCount,
        Marbles = new("teamsMarbles", 10, 2, () => LineUp.TeamSizes[LineUp.TeamCount - 1]), LineUp = LineUp.OfTeams("teams", LineUp.TeamSizes), Playlist = new("teams"),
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
        Aim = "Score past the keeper before the time is up.", Title = "BEAT THE\nKEEPER",
        Marbles = new("beatMarbles", 8, 2, 8), LineUp = new("beats", 8), Rule = new("beatDuration", 6, 1, 8),
    };

    public static readonly Mode Football = new(7, "football", "Football")
    {
        Aim = "Two teams, one ball.",
        Entrants = Entrants.Sides, TwoTimes = new("footballTwoTimes", 1), HomeAway = new("footballHomeAway", 2), Steered = 2,
        Marbles = new("footballMarbles", 11, 4, 11), LineUp = LineUp.OfTeams("football", [11, 11]), Rule = new("footballDuration", 6, 1, 8),
    };

    public static readonly Mode WorldCup = new(8, "world cup", "WorldCup")
    {
        Aim = "Lead your country through the groups to the final.",
        Entrants = Entrants.Nations, TwoTimes = new("wcTwoTimes", 1),
        Marbles = new("wcMarbles", 11, 4, 11), Rule = new("wcDuration", 6, 1, 8),
    };

    /// <summary>The player's own room, where every friend brings a marble.</summary>
    public static readonly Mode Online = new(10, "online", "MultiplayerBattle")
    {
        Aim = "First at the finish scores. Who reaches the points first?",
        Marbles = new("multiplayerMarbles", 1, 1, 1), LineUp = LineUp.Online, Playlist = new("multiplayer"),
        Rule = new("multiplayerBattlePoints", 5, 1, 10), RuleTitle = "POINTS TO WIN", RuleName = "POINTS TO WIN",
        StartingTime = new("multiplayerCountdownTime", 6, 1, 12),
    };

    /// <summary>In the order in which the carousel turns.</summary>
    public static readonly Mode[] All = [Elimination, Teams, Battle, League, Beat, Football, WorldCup];

    public Mode(int index, string name, string scene)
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

    public Entrants Entrants { get; init; }

    /// <summary>Marbles in a game, or in each team.</summary>
    public required Option Marbles { get; init; }

    /// <summary>How many teams play, where that can be chosen.</summary>
    public Option? TeamCount { get; init; }

    /// <summary>The mode's main rule: eliminations, points, rounds or length.</summary>
    public required Option Rule { get; init; }

    public string RuleTitle { get; init; } = "MATCH LENGTH";

    public string RuleName { get; init; } = "DURATION";

    /// <summary>The rule as the player reads it: lengths count quarters of a minute.</summary>
    public int ShownRule => IsTimed ? RuleInGame * 15 : RuleInGame;

    public virtual int RuleInGame => Rule;

    /// <summary>2: the teams change sides after half of the time.</summary>
    public Option? TwoTimes { get; init; }

    /// <summary>2: the player's team plays at home.</summary>
    public Option? HomeAway { get; init; }

    /// <summary>In half seconds.</summary>
    public Option StartingTime { get; init; } = Player.countdownTime;

    public LineUp? LineUp { get; init; }

    /// <summary>None for the modes that play on a pitch.</summary>
    public Playlist? Playlist { get; init; }

    /// <summary>The numbers of the tracks that each level is made of.</summary>
    public virtual IReadOnlyList<int[]> Levels => Playlist?.Tracks ?? [];

    /// <summary>After the last level comes the first one again.</summary>
    public virtual bool Loops => Loop == 1;

    /// <summary>How many of the line-up, or of each team, take part.</summary>
    public virtual int Fielded => Marbles;

    /// <summary>The marbles that take part. A mode that draws its entrants has none.</summary>
    public virtual IEnumerable<Racer> Field
    {
        get
        {
            var (marbles, teams) = (Fielded, TeamCount?.Value ?? int.MaxValue);
            return from slot in LineUp?.Slots ?? [] where slot.Number <= marbles && slot.Team <= teams select slot.Racer;
        }
    }

    /// <summary>The clock ends the game, not a finish line.</summary>
    public virtual bool IsTimed => Playlist is null;

    /// <summary>Marbles wait in a gate. Teams on a pitch stand in their own halves.</summary>
    public bool HasGate => Entrants is Entrants.Marbles or Entrants.Teams;

    /// <summary>1: after the last level comes the first one again.</summary>
    public Option Loop { get; }

    /// <summary>1: a marble that leaves the track comes back at its last checkpoint.</summary>
    public Option Checkpoint { get; }

    /// <summary>1: the race is only watched.</summary>
    public Option Spectator { get; }

    /// <summary>Races start from the classic gate, and each has a single track.</summary>
    public virtual bool IsClassic => false;

    /// <summary>Adds to a setup what only this mode lets the player set.</summary>
    public virtual Setup Complete(Setup setup) => setup;

    /// <summary>The player leaves a game that was won.</summary>
    public virtual void CountWin() { }

    /// <summary>Number of the marble that the player steers; a football team's first one keeps the goal.</summary>
    public int Steered { get; init; } = 1;

    public Slot? Own => LineUp?[Steered];

    /// <summary>The name over the carousel.</summary>
    public string Title { get => field ?? Name.ToUpperInvariant() + (IsTimed ? "" : "\nRondeva"); init; }

    /// <summary>What is set now, in a few lines.</summary>
    public string Summary => (TeamCount is null ? "MARBLES" : $"TEAMS: {TeamCount}\nMARBLES IN TEAM") + $": {Marbles}\n{RuleName}: {ShownRule}"
        + (Playlist is null ? "" : $"\nLEVELS: {Playlist.Amount}");

    public static Mode? Of(int index) => Array.Find(All, mode => mode.Index == index);
}
