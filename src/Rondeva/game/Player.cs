using Rondeva.Engine;

namespace Rondeva;

/// <summary>What the player owns, and has chosen for every game.</summary>
public static class Player
{
    // Switches: 2 is on, 1 is off.
    public static readonly Option isTrail = new("isTrail", 2);
    public static readonly Option isEyes = new("isEyes", 2);
    public static readonly Option isCountdown = new("isCountdown", 2);

    // The families that opponents are dealt from.
    public static readonly Option randomCountries = new("randomCountries", 2);
    public static readonly Option randomStates = new("randomStates", 2);
    public static readonly Option randomColors = new("randomColors", 2);

    /// <summary>Time until the gate opens, in half seconds.</summary>
    public static readonly Option countdownTime = new("countdownTime", 6, 1, 12);

    /// <summary>1..5 a built-in theme, 101..103 one of the player's own.</summary>
    public static readonly Option currenttheme = new("currenttheme", 1);

    /// <summary>Stored from the first start on, as they are set above.</summary>
    public static readonly Option[] Options = [isTrail, isEyes, isCountdown, currenttheme, countdownTime, randomCountries, randomStates, randomColors];

    public const string GemsKey = "gemsCount";

    /// <summary>The emerald balance. It may be a fraction, and never less than nothing.</summary>
    public static float gemsCount
    {
        get => Settings.GetFloat(GemsKey) is > 0 and < float.PositiveInfinity and var stored ? stored : 0;
        set => Settings.Set(GemsKey, value);
    }

    /// <summary>What is left of emeralds that were given to be spent: whatever is bought is paid from them first.</summary>
    public static float gift
    {
        get => Settings.GetFloat("gift");
        set => Settings.Set("gift", Math.Max(0, value));
    }

    /// <summary>Wins of a tenth add up to less than they should: after a thousand of them it is more than a hair. No win brings less than this.</summary>
    const float Tolerance = 0.005f;

    /// <summary>How many things of a price can be bought.</summary>
    public static int Affords(int price) => (int)((gemsCount + Tolerance) / price);

    /// <summary>Pays for something, and marks it as owned. Tells whether the player may have it: what costs nothing is free to take.</summary>
    public static bool Buy(string key, int price, int owned = 1)
    {
        if (price == 0)
            return true;
        if (Affords(price) == 0)
            return false;
        gemsCount = Math.Max(0, gemsCount - price);
        gift -= price;
        Settings.Set(key, owned);
        return true;
    }

    /// <summary>The tutorial is over.</summary>
    public static bool HasLearned => Settings.GetInt("finishedTutorial") == 1;
}
