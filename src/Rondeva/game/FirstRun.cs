using Rondeva.Engine;

namespace Rondeva;

/// <summary>Fills whatever was never set, and mends what no game could keep: on the first start, and after an update.</summary>
public static class FirstRun
{
    static readonly string[] wins =
    [
        "eliminationswon", "battleswon", "teamswon", "beatswon", "multiplieswon",
        "tournamentswon", "zombieswon", "footballswon", "leagueswon", "wcswon",
    ];

    public static void Keep()
    {
        foreach (var option in Player.Options)
            option.Fit();
        // Whoever closed the game while mixing a theme races in it, and keeps it.
        if (Theme.Customs.SlotOf(Player.currenttheme) is { } mixed)
            Theme.SetMade(mixed);
        foreach (var key in wins)
            Settings.Set(key, Settings.GetInt(key));
        foreach (var (key, start) in TeamData.Football)
            if (string.IsNullOrWhiteSpace(Settings.GetText(key)))
                Settings.Set(key, start);
        if (Settings.GetInt("transfernew") == 0)
            TransferSkins();
        Looks.FindLost();
        LineUp.TeamCount.Mend();
        foreach (var mode in Mode.All.Append(Mode.Online))
        {
            if (mode != Mode.Online)
                mode.Marbles.Mend();
            mode.Keep();
            mode.Playlist?.Keep();
        }
        Nations.Keep();
        // Whoever has learned it in the classic game needs no second lesson.
        if (Settings.GetInt("FirstTime") != 0)
            Settings.Set("finishedTutorial", 1);
        Opponents.Dress();
    }

    /// <summary>Skins that were bought in the classic game stay bought.</summary>
    static void TransferSkins()
    {
        foreach (var skin in Looks.All)
            if (Settings.GetInt(skin.ClassicKey) == 1)
                Settings.Set(skin.BoughtKey, 1);
        Settings.Set("transfernew", 1);
    }
}
