using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>What the teams of a Teams race are called. The player's is the first.</summary>
public static class TeamData
{
    public static string NameOf(int team) => Settings.GetText(Key(team)) is { Length: > 0 } name ? name : $"Team {team}";

    public static void Rename(int team, string name) => Settings.Set(Key(team), name);

    static string Key(int team) => $"Team{team}Name";
}
