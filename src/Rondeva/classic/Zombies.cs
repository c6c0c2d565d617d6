using Rondeva.Engine;

namespace Rondeva.Classic;

/// <summary>What the zombies of a race wear. All editions share it.</summary>
public static class Zombies
{
    /// <summary>Skins to choose from; the first one is free.</summary>
    public const int Skins = 10;

    /// <summary>By the zombie's number, from 1.</summary>
    public static int Skin(int zombie) => Math.Clamp(Settings.GetInt(Key(zombie)), 1, Skins);

    public static string PictureOf(int skin) => $"zombie{skin}";

    public static int PriceOf(int skin, Edition edition) => skin == 1 || Settings.GetInt(BoughtKey(skin)) == 1 ? 0 : edition.ZombiePrice;

    /// <summary>Dresses a zombie, and buys the skin first where it must be bought.</summary>
    public static void Wear(int zombie, int skin, Edition edition)
    {
        if (Player.Buy(BoughtKey(skin), PriceOf(skin, edition)))
            Settings.Set(Key(zombie), skin);
    }

    static string Key(int zombie) => $"zombiezombie{zombie}";

    static string BoughtKey(int skin) => $"SkinZombie{skin}Bought";
}
