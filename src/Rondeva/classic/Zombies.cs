using Rondeva.Engine;

namespace Rondeva.Classic;

/// <summary>What the zombies of a race wear. Both editions share it.</summary>
public static class Zombies
{
    /// <summary>Skins to choose from; the first one is free.</summary>
    public const int Skins = 10;

    /// <summary>By the zombie's number, from 1.</summary>
    public static int Skin(int zombie) => Math.Clamp(Settings.GetInt(Key(zombie)), 1, Skins);

    public static string PictureOf(int skin) => $"zombie{skin}";

    public static bool IsOwned(int skin) => skin == 1 || Settings.GetInt(BoughtKey(skin)) == 1;

    /// <summary>Dresses a zombie, and buys the skin first where it must be bought. Tells whether that was possible.</summary>
    public static bool Wear(int zombie, int skin, int price)
    {
        if (!IsOwned(skin))
        {
            if (Player.gemsCount < price)
                return false;
            Player.gemsCount -= price;
            Settings.Set(BoughtKey(skin), 1);
        }
        Settings.Set(Key(zombie), skin);
        return true;
    }

    static string Key(int zombie) => $"zombiezombie{zombie}";

    static string BoughtKey(int skin) => $"SkinZombie{skin}Bought";
}
