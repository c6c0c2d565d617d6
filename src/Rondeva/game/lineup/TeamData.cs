using Rondeva.Engine;

namespace Rondeva;

/// <summary>What a team is called, and in three letters beside a score.</summary>
public sealed record TeamName(string Full, string Short = "");

/// <summary>What the teams of a Teams race are called. The player's is the first.</summary>
public static class TeamData
{
    public static string NameOf(int team) => Settings.GetText(Key(team)) is var name && string.IsNullOrWhiteSpace(name) ? $"Team {team}" : name;

    public static void Rename(int team, string name) => Settings.Set(Key(team), name);

    /// <summary>Football teams have a name and three letters for the score. The player's is the first.</summary>
    public static readonly (string Key, string Start)[] Football =
        [("football1name", "Your Team"), ("football1short", "YOU"), ("football2name", "Enemy's Team"), ("football2short", "ENM")];

    /// <summary>The names of a mode's teams. Classic ones have none.</summary>
    public static IReadOnlyList<TeamName> Of(Mode mode) => mode.IsClassic ? [] : mode.Entrants == Entrants.Sides
        ? [.. Football.Select(name => Settings.GetText(name.Key)).Chunk(2).Select(names => new TeamName(names[0], names[1]))]
        : [.. Enumerable.Range(1, mode.TeamCount?.Value ?? 0).Select(team => new TeamName(NameOf(team)))];

    static string Key(int team) => $"Team{team}Name";
}
