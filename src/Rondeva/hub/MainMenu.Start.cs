using Rondeva.Engine;

namespace Rondeva.Hub;

// What happens once, on the first start or the first one after an update.
public sealed partial class MainMenu
{
    static readonly string[] wins =
    [
        "eliminationswon", "battleswon", "teamswon", "beatswon", "multiplieswon",
        "tournamentswon", "zombieswon", "footballswon", "leagueswon", "wcswon",
    ];

    /// <summary>Football teams have a name and three letters for the score. The player's is the first.</summary>
    public static readonly (string Key, string Start)[] footballNames =
        [("football1name", "Your Team"), ("football1short", "YOU"), ("football2name", "Enemy's Team"), ("football2short", "ENM")];

    void GetInfo()
    {
        Option[] options =
        [
            isTrail, isEyes, isCountdown, currenttheme, countdownTime, multiplayerBattlePoints, multiplayerCountdownTime,
            randomCountries, randomStates, randomColors, footballHomeAway, footballTwoTimes, wcTwoTimes,
        ];
        foreach (var option in options)
            option.Keep();
        foreach (var key in wins)
            Settings.Set(key, Settings.GetInt(key));
        foreach (var (key, start) in footballNames)
            if (Settings.GetText(key) == "")
                Settings.Set(key, start);
        for (var track = 1; track <= Playlist.Customs; track++)
            if (Settings.GetInt($"isMyTrack{track}") == 2)
                Settings.Set($"isMyTrack{track}", 1);
        Playlist.Multiplayer.Keep();
        if (Settings.GetInt("transfernew") == 0)
            TransferSkins();
        ShowTutorialCheck();
    }

    /// <summary>Skins that were bought in the classic game stay bought.</summary>
    static void TransferSkins()
    {
        foreach (var skin in Looks.All)
            if (Settings.GetInt(ClassicKey(skin)) == 1)
                Settings.Set(skin.BoughtKey, 1);
        Settings.Set("transfernew", 1);
    }

    static string ClassicKey(Skin skin) => skin.Family == Family.Color ? $"Skin{skin.Number - 400}Bought" : $"Skin{skin.Family}{skin.Number}Bought";
}
