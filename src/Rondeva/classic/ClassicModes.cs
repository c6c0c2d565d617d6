using Rondeva.Classic.Arena;

namespace Rondeva.Classic;

/// <summary>What can be set in each mode, and where it is kept. Some rosters serve both editions.</summary>
static class ClassicModes
{
    static readonly Verdict game = new("Congratulations!\nYou won!", "You lost", "The winner is") { Herald = "The winner is " };
    static readonly Verdict race = new("You won the race.", "You lost the race.", "The winner is") { Herald = game.Herald, Point = "The winner is enemy {0}." };

    public static ClassicMode[] Of(Edition edition) =>
    [
        Levels(edition), Elimination(edition), Battle(edition), League(edition), Duels(edition),
        Teams(edition), Tournament(edition), Zombie(edition), Beat(edition), Multiply(edition),
    ];

    static ClassicMode Levels(Edition edition) => new(edition, Kind.Levels, "Levels", "Levels")
    {
        Aim = "Forty tracks. Be among the first three.", Board = "finishedlevels",
        Marbles = new("", 15), Rule = new(edition.Word + "level", 1, 1, TrackPool.Count) { IsPassing = true },
        LineUp = new([edition.Own]),
    };

    static ClassicMode Elimination(Edition edition)
    {
        var marbles = Some("MARBLES", 0.1f, $"elimination{edition.Word}marble", 5, 5, 8, 10, 15, 16, 20, 24, 30, 32, 50, 64, 100);
        var rule = Some("OUT IN EVERY RACE", 0.05f, $"elimination{edition.Word}elimination", 1, 1, 2, 4, 5, 8, 10);
        return new(edition, Kind.Elimination, "Elimination", "Elimination")
        {
            Aim = "After every race the last ones go home.", Board = "elimination", WinsKey = "eliminationswon",
            Verdict = game,
            Marbles = marbles.Option, Rule = rule.Option, Rules = [marbles, rule], LineUp = Against(edition, $"eliminationenemy{edition.Word}", 99, "skin"),
        };
    }

    static ClassicMode Battle(Edition edition)
    {
        var marbles = Some("MARBLES", 0.1f, $"battle{edition.Word}number", 2, 2, 3, 4, 5, 6, 7);
        var rule = Some("POINTS TO WIN", 0.1f, $"battle{edition.Word}point", 1, 1, 2, 3, 4, 5, 6);
        return new(edition, Kind.Battle, "Battle", "Battle")
        {
            Aim = "The winner of every race scores.", Board = "battle", WinsKey = "battleswon",
            Verdict = race,
            Marbles = marbles.Option, Rule = rule.Option, Rules = [marbles, rule], LineUp = Against(edition, $"battleenemy{edition.Word}", 6, "skin"),
        };
    }

    static ClassicMode League(Edition edition)
    {
        var marbles = Some("MARBLES", 0.1f, $"league{edition.Word}marble", 5, 5, 10, 16, 18, 20, 24, 30, 32);
        var rule = Some("RACES", 0.1f, $"league{edition.Word}obstacle", 3, 3, 4, 5, 7, 8, 10);
        return new(edition, Kind.League, "League", "League")
        {
            Aim = "Points for every place. The most points win.", Board = "league", WinsKey = "leagueswon",
            Verdict = game with { Watched = "League finished" },
            Marbles = marbles.Option, Rule = rule.Option, Rules = [marbles, rule], LineUp = Against(edition, "leagueenemy", 31),
        };
    }

    static ClassicMode Duels(Edition edition)
    {
        var marbles = Some("ENEMIES", 0.15f, $"duels{edition.Word}marble", 1, 1, 2, 3, 4, 5);
        var rule = Some("POINTS TO WIN A DUEL", 0.15f, $"duels{edition.Word}point", 1, 1, 2, 3);
        return new(edition, Kind.Duels, "Duels", "Duels")
        {
            Aim = "One enemy after another.", Board = "duels", WinsKey = "duelswon",
            Verdict = game,
            Marbles = marbles.Option, Rule = rule.Option, Rules = [marbles, rule], LineUp = Against(edition, "duelsenemy", 5),
        };
    }

    static ClassicMode Teams(Edition edition)
    {
        const int largest = 12;
        var teams = Some("TEAMS", 0.1f, $"teams{edition.Word}number", 2, 2, 3, 4);
        var marbles = Some("MARBLES IN EACH TEAM", 0.1f, $"teams{edition.Word}marble", 3, 3, 4, 5, 8, 10, largest);
        var rule = Some("OUT IN EVERY RACE", 0.1f, $"teams{edition.Word}elimination", 2, 2, 4, 5);
        return new(edition, Kind.Teams, "Teams", "Teams")
        {
            Aim = "Choose one of your team before every race.", Board = "teams", WinsKey = "teamswon",
            Verdict = new("Congratulations!\nYour team won!", "Your team lost", "The winner is team {1}") { Herald = game.Herald },
            Entrants = Entrants.Teams, TeamCount = teams.Option, Marbles = marbles.Option, Rule = rule.Option, Rules = [teams, marbles, rule],
            LineUp = new(Enumerable.Range(0, 4 * largest).Select(i => new ClassicSlot(
                edition, i < largest ? $"teams{edition.Word}{i + 1}skin" : $"teamsenemy{edition.Word}{i - largest + 1}skin",
                i / largest + 1, i % largest + 1, i + 1, i < largest))),
        };
    }

    static ClassicMode Tournament(Edition edition)
    {
        var groups = Some("GROUPS OF FOUR", 0.25f, $"tournament{edition.Word}groups", 2, 2, 4, 8, 16);
        return new(edition, Kind.Tournament, "Tournament", "Tournament")
        {
            Aim = "Two of each group go on, up to the final.", Board = "tournament", WinsKey = "tournamentswon",
            Verdict = game with { HasCup = true },
            Marbles = groups.Option, Rule = groups.Option, Rules = [groups], LineUp = Against(edition, "tournamentenemy", 63),
        };
    }

    static ClassicMode Zombie(Edition edition)
    {
        var marbles = Some("MARBLES", 0.1f, $"zombie{edition.Word}number", 10, 10, 15, 20, 24, 30, 32, 50, 64);
        var zombies = Some("ZOMBIES", 0.05f, $"zombie{edition.Word}zombienumber", 1, 1, 2, 3) with
        {
            Tell = (setup, count) => setup with { Zombies = [.. Enumerable.Range(1, count).Select(Zombies.Skin)] },
        };
        var rule = Some("RACES", 0.1f, $"zombie{edition.Word}obstacle", 3, 3, 5, 8);
        var more = new Toggle("The infected start the next race as zombies", new("moreZombies" + edition.Name, 2))
        {
            TellIsOn = (setup, isOn) => setup with { HasMoreZombies = isOn },
        };
        return new(edition, Kind.Zombie, "Zombie", "Zombie")
        {
            RaceWord = "stage",
            Aim = "Run! Finish before a zombie catches you, or gets there first.", Board = "zombie", WinsKey = "zombieswon",
            Verdict = game,
            Marbles = marbles.Option, Rule = rule.Option, Zombies = zombies.Option,
            Rules = [marbles, zombies, rule, more], LineUp = Against(edition, "zombieenemy", 63),
        };
    }

    static ClassicMode Beat(Edition edition)
    {
        var marbles = Some("MARBLES", 0.1f, $"beatthekeeper{edition.Word}number", 2, 2, 3, 4, 5, 6, 8);
        var rule = Some("MATCH LENGTH", 0.1f, $"beatthekeeper{edition.Word}time", 15, 15, 30, 45, 60, 90, 120) with
        {
            Unit = " s",
            Tell = (setup, seconds) => setup with { Rule = seconds / 15 },
        };
        return new(edition, Kind.Beat, "Beat the keeper", "BeatTheKeeper")
        {
            Aim = "Score the most goals before the time is up.", Board = "beats", WinsKey = "beatswon",
            HasTracks = false, Verdict = race,
            Marbles = marbles.Option, Rule = rule.Option, Rules = [marbles, rule], LineUp = Against(edition, $"beatthekeeper{edition.Word}", 7, "skin"),
        };
    }

    static ClassicMode Multiply(Edition edition)
    {
        var players = Some("PLAYERS", 0, $"multiply{edition.Word}number", 4, 2, 4);
        Toggle Target(string title, string key, int special) =>
            new("Target: " + title, new(key + edition.Word))
            {
                TellIsOn = (setup, isOn) => isOn ? setup with { Specials = [.. setup.Specials, special] } : setup,
                Sign = () => new TargetSign(ArenaScene.Specials[special]),
            };
        return new(edition, Kind.Multiply, "Multiply or Release", "MultiplyOrRelease")
        {
            Aim = "Multiply your points, or release them as shots.", Board = "multiply", WinsKey = "multiplywon",
            HasTracks = false, Verdict = race,
            Marbles = players.Option, Rule = players.Option,
            Rules = [players, Target("add points", "multiplyadd", 0), Target("three times as many", "multiply3x", 1),
                Target("free release", "multiplyfreerelease", 2)],
            LineUp = Against(edition, $"multiply{edition.Word}", 3, "skin"),
        };
    }

    static Choice Some(string title, float price, string key, int start, params int[] values) => new(title, new(key, start, values), values, price);

    /// <summary>The player's marble, and its opponents. They are kept under a word, their number, and sometimes one more word.</summary>
    static LineUp Against(Edition edition, string word, int count, string end = "") =>
        new(Enumerable.Range(1, count).Select(number => new ClassicSlot(edition, $"{word}{number}{end}", 1, number + 1, number + 1, false))
            .Prepend(edition.Own));
}
