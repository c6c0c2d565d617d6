using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>What the races read of the hub. It outlives the scene; what lasts between runs is an <see cref="Option"/>.</summary>
public sealed partial class MainMenu
{
    // Switches: 2 is on, 1 is off.
    public static readonly Option isTrail = new("isTrail", 2);
    public static readonly Option isEyes = new("isEyes", 2);
    public static readonly Option isCountdown = new("isCountdown", 2);
    public static readonly Option footballHomeAway = new("footballHomeAway", 2);
    public static readonly Option footballTwoTimes = new("footballTwoTimes", 1);
    public static readonly Option wcTwoTimes = new("wcTwoTimes", 1);
    public static readonly Option randomCountries = new("randomCountries", 2);
    public static readonly Option randomStates = new("randomStates", 2);
    public static readonly Option randomColors = new("randomColors", 2);

    /// <summary>Time until the gate opens, in half seconds.</summary>
    public static readonly Option countdownTime = new("countdownTime", 6, 1, 12);

    // The rules of the player's own online room.
    public static readonly Option multiplayerBattlePoints = new("multiplayerBattlePoints", 5, 1, 10);
    public static readonly Option multiplayerCountdownTime = new("multiplayerCountdownTime", 6, 1, 12);

    /// <summary>1..5 a built-in theme, 101..103 one of the player's own.</summary>
    public static readonly Option currenttheme = new("currenttheme", 1);

    /// <summary>The mode on the carousel.</summary>
    public static int modeIndex;

    /// <summary>The race about to run is only watched.</summary>
    public static bool spectator;

    /// <summary>The lobby is open.</summary>
    public static bool isMultiplayer;

    /// <summary>The emerald balance. It may be a fraction.</summary>
    public static float gemsCount
    {
        get => Settings.GetFloat("gemsCount");
        set => Settings.Set("gemsCount", value);
    }
}
