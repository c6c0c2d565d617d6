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
    static readonly Option nation = new("wcMarbles", 11, 4, 11);

    public static readonly Mode Elimination = new(0, "elimination", "Elimination")
    {
        Aim = "Every round the slowest drop out. The last one left wins.", RaceWord = "round",
        Marbles = new("eliminationMarbles", 120, 5, 120), LineUp = new("elimination", 120), Playlist = new("elimination"),
        Rules = [Eliminations("eliminationEliminations"), .. OfRaces("Elimination")],
    };

    public static readonly Mode Teams = new(1, "teams", "Teams")
    {
        Aim = "Your whole team races. Weak teams drop out.", RaceWord = "stage",
        Entrants = Entrants.Teams, TeamCount = LineUp.TeamCount,
        Marbles = new("teamsMarbles", 10, 2, () => LineUp.TeamSizes[LineUp.TeamCount - 1]), LineUp = LineUp.OfTeams("teams", LineUp.TeamSizes),
        Playlist = new("teams"),
        Verdict = new("Congratulations!\nYour team\n{0} won!", "Your team lost!\nThe winner is\n{0}!", "The winner is\n{0}!") { Out = "Your team lost!" },
        Rules = [Eliminations("teamsEliminations"), .. OfRaces("Teams")],
    };

    public static readonly Mode Battle = new(2, "battle", "Battle")
    {
        Aim = "The first to finish scores. Who gets all the points first?",
        Marbles = new("battleMarbles", 8, 2, 8), LineUp = new("battle", 8), Playlist = new("battle"),
        Rules = [new Amount("Slider1", "POINTS TO WIN", new("battlePoints", 5, 1, 5)), .. OfRaces("Battle")],
    };

    public static readonly Mode League = new(3, "league", "League")
    {
        Aim = "Points for every place. The most points win.", RaceWord = "round",
        Marbles = new("leagueMarbles", 32, 4, 32), LineUp = new("league", 32), Playlist = new("league"),
        Verdict = Verdict.Standard with { LostToSeveral = "You lost!\nThere are few winners", WatchedSeveral = "Draw among winners" },
        Rules = [new Amount("Slider1", "ROUNDS TO PLAY", new("leagueRounds", 10, 1, 10)), .. OfRaces("League")],
    };

    public static readonly Mode Beat = new(6, "beat", "Beat")
    {
        Aim = "Score the most goals before the time is up.", Title = "BEAT THE\nKEEPER", Where = "in Beat the keeper",
        Marbles = new("beatMarbles", 8, 2, 8), LineUp = new("beats", 8),
        Rules = [Length("beatDuration"), StartingTime(Player.countdownTime)],
    };

    public static readonly Mode Football = new(7, "football", "Football")
    {
        Aim = "Two teams, one ball.",
        Entrants = Entrants.Sides, Steered = 2,
        Marbles = new("footballMarbles", 11, 4, 11), LineUp = LineUp.OfTeams("football", [11, 11]),
        Rules =
        [
            Length("footballDuration"),
            new Ways("HomeAway", new("footballHomeAway", 2), ("HOME", "Your team plays at home."), ("AWAY", "Your team plays away."))
            {
                TellIsOn = (setup, isOn) => setup with { IsHome = isOn },
            },
            Halves("TwoTimes", "footballTwoTimes"),
        ],
    };

    public static readonly Mode WorldCup = new(8, "world cup", "WorldCup")
    {
        Aim = "Lead your country through the groups to the final.", Where = "in the World Cup",
        Entrants = Entrants.Nations, Steered = 2, Marbles = nation,
        Rules = [Length("wcDuration"), new Amount("Slider2", "AMOUNT OF MARBLES IN TEAM", nation), Halves("WCTwoTimes", "wcTwoTimes")],
    };

    /// <summary>The player's own room, where every friend brings a marble.</summary>
    public static readonly Mode Online = new(10, "online", "MultiplayerBattle")
    {
        Aim = "The first to finish scores. Who gets all the points first?", Picture = Battle.Picture, Where = "online",
        Marbles = new("multiplayerMarbles", 1, 1, 1), LineUp = LineUp.Online, Playlist = new("multiplayer") { TakesOwn = false },
        Rules = [new Amount("Slider1", "POINTS TO WIN", new("multiplayerBattlePoints", 5, 1, 10)), StartingTime(new("multiplayerCountdownTime", 6, 1, 12))],
    };

    /// <summary>In the order in which the carousel turns.</summary>
    public static readonly Mode[] All = [Elimination, Teams, Battle, League, Beat, Football, WorldCup];

    public Mode(int index, string name, string scene)
    {
        (Index, Name, Scene) = (index, name, scene);
        Spectator = new("spectator" + scene);
    }

    static Amount Eliminations(string key) => new("Slider1", "ELIMINATIONS EVERY ROUND", new(key, 10, 1, 10)) { Short = "ELIMINATIONS" };

    /// <summary>Counts quarters of a minute.</summary>
    static Amount Length(string key) => new("Slider1", "MATCH LENGTH", new(key, 6, 1, 8), 15) { Short = "DURATION" };

    /// <summary>Counts half seconds.</summary>
    static Amount StartingTime(Option option) =>
        new("Slider3", "STARTING TIME", option, 0.5f) { Tell = (setup, value) => setup with { StartingTime = value * 0.5f } };

    static Ways Halves(string name, string key) =>
        new(name, new(key, 1), ("TWO SHORT HALVES", "The teams change sides after half of the time."), ("ONE LONG PERIOD", "Played in one go."))
        {
            TellIsOn = (setup, isOn) => setup with { HasHalves = isOn },
        };

    /// <summary>The rule that says what follows the last level.</summary>
    public const string AfterLast = "trackLoop";

    /// <summary>What every mode with tracks lists after its own rules.</summary>
    static Rule[] OfRaces(string scene) =>
    [
        StartingTime(Player.countdownTime),
        new Ways(AfterLast, new("trackLoop" + scene), ("LOOP", "After the last level, the first one follows."),
            ("UNTIL", "Once reached, the last level stays until the end."))
        { TellIsOn = (setup, isOn) => setup with { Loops = isOn } },
        new Ways("trackCheckpoint", new("trackCheckpoint" + scene), ("CHECKPOINT", "Lost marbles come back at their last checkpoint."),
            ("FROM START", "Lost marbles come back at the start."))
        { TellIsOn = (setup, isOn) => setup with { HasCheckpoints = isOn } },
    ];

    /// <summary>As "modeIndex" stores it.</summary>
    public int Index { get; }

    public string Name { get; }

    /// <summary>The scene that runs it.</summary>
    public string Scene { get; }

    /// <summary>Its tile in the menus.</summary>
    public virtual string Picture { get => field ?? "mode_" + Scene.ToLowerInvariant(); init; }

    /// <summary>What it is all about, for those who don't know the mode yet.</summary>
    public required string Aim { get; init; }

    public Verdict Verdict { get; init; } = Verdict.Standard;

    /// <summary>What one of its races is called.</summary>
    public string RaceWord { get; init; } = "race";

    public Entrants Entrants { get; init; }

    /// <summary>Marbles in a game, or in each team.</summary>
    public required Option Marbles { get; init; }

    /// <summary>How many teams play, where that can be chosen.</summary>
    public Option? TeamCount { get; init; }

    /// <summary>Everything that is set before the race, in the order of the page.</summary>
    public IReadOnlyList<Rule> Rules { get; init; } = [];

    /// <summary>The main one: eliminations, points, rounds or length. It is the first where a mode names no other.</summary>
    public Option Rule { get => field ?? Rules[0].Option; init; }

    public LineUp? LineUp { get; init; }

    /// <summary>None for the modes that play on a pitch.</summary>
    public Playlist? Playlist { get; init; }

    /// <summary>The numbers of the tracks that each level is made of.</summary>
    public virtual IReadOnlyList<int[]> Levels => Playlist?.Tracks ?? [];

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

    /// <summary>The race is only watched.</summary>
    public Option Spectator { get; }

    /// <summary>Races start from the classic gate, and each has a single track.</summary>
    public virtual bool IsClassic => false;

    /// <summary>Emeralds for a win, where a mode has prices of its own.</summary>
    public virtual float? Prize => null;

    /// <summary>Stores the rules that were never set.</summary>
    public void Keep()
    {
        foreach (var rule in Rules)
            rule.Option.Fit();
    }

    /// <summary>Done as soon as a game is won: whoever closes the window on the end panel has won too. None where nobody counts them.</summary>
    public virtual Action? CountWin => null;

    /// <summary>Number of the marble that the player steers; a football team's first one keeps the goal.</summary>
    public int Steered { get; init; } = 1;

    public Slot? Own => LineUp?[Steered];

    /// <summary>The name over the carousel.</summary>
    public string Title { get => field ?? Name.ToUpperInvariant() + (IsTimed ? "" : "\nRondeva"); init; }

    /// <summary>Where its marbles play, as it stands behind their names.</summary>
    public string Where { get => field ?? $"in {Scene}"; init; }

    /// <summary>What is set now, in a few lines.</summary>
    public IEnumerable<Figure> Summary
    {
        get
        {
            if (TeamCount is not null)
                yield return new("TEAMS", $"{TeamCount}");
            yield return new(TeamCount is null ? "MARBLES" : "MARBLES IN TEAM", $"{Marbles}");
            var first = Rules.OfType<Amount>().First();
            yield return new(first.Short, first.Shown);
            if (Playlist is not null)
                yield return new("LEVELS", $"{Playlist.Amount}");
        }
    }

    public static Mode? Of(int index) => Array.Find(All, mode => mode.Index == index);
}

/// <summary>One line of a summary, such as "LEVELS: 3". A class, as code for lists of pairs can't be compiled ahead and would stop the game.</summary>
public sealed record Figure(string Title, string Value);
