using Rondeva.Classic.Pages;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Classic;

/// <summary>Leads a newcomer through the shop of every edition. A restart goes on where it was.</summary>
sealed class Lesson(MainMenu menu) : Component
{
    public const int Gift = 9;

    /// <summary>So many pages tell what awaits the player, before the first gift.</summary>
    const int Pages = 3;

    /// <summary>Every chapter from 1 is the shop of an edition, and one more says goodbye.</summary>
    const string ChapterKey = "classicLesson", DoneKey = "FirstTime";

    public static bool IsOver => Settings.GetInt(DoneKey) == 1;

    public static int Chapter => Math.Clamp(Settings.GetInt(ChapterKey), 0, Last);

    /// <summary>The page that is shown, from 0. Whoever left on one of the first begins anew.</summary>
    public int Page => Chapter == 0 ? read : Pages - 1 + Chapter;

    int read;

    static int Last => Edition.All.Length + 1;

    /// <summary>Starts it anew, with all classic marbles back in the shops.</summary>
    public static void Reset()
    {
        foreach (var key in Looks.All.Where(skin => skin.Family != Family.State).Select(skin => skin.ClassicKey).Append(ChapterKey).Append(DoneKey))
            Settings.Set(key, 0);
    }

    /// <summary>Other parts of the game sell marbles too, and lead back to where they were.</summary>
    public override void Started() => menu.Skins.Worn += () =>
    {
        if (menu.Annex == ClassicPages.Annex && GoesOn())
            menu.BackMarble();
    };

    /// <summary>The gift may have been spent elsewhere.</summary>
    public override void Frame() => GoesOn();

    /// <summary>The next to visit.</summary>
    static Edition? Shop => Edition.All.ElementAtOrDefault(Chapter - 1);

    /// <summary>So many of the shop's marbles can still be bought with the gift, wherever the rest of it was spent.</summary>
    public static int Left => Shop is { } shop
        ? shop.Missing.Take(Math.Min((int)Player.gift / Catalogue.SkinPrice, Player.Affords(Catalogue.SkinPrice))).Count()
        : 0;

    public void Next()
    {
        if (Chapter == Last)
            Settings.Set(DoneKey, 1);
        else if (Chapter == 0 && read < Pages - 1)
            read++;
        else
        {
            if (Chapter == 0)
                Give(1);
            if (!GoesOn())
                menu.MarbleID(Shop!.Own);
        }
    }

    /// <summary>The gift comes on top of what the player has, which need not be spent.</summary>
    static void Give(int chapter)
    {
        Player.gift = Gift;
        Player.gemsCount += Gift;
        Settings.Set(ChapterKey, chapter);
    }

    /// <summary>Once a gift is spent, or buys nothing, there is a gift for the next shop, or the lesson is nearly over.</summary>
    static bool GoesOn()
    {
        if (IsOver || Shop is null || Left > 0)
            return false;
        if (Chapter + 1 < Last)
            Give(Chapter + 1);
        else
            Settings.Set(ChapterKey, Last);
        return true;
    }
}
