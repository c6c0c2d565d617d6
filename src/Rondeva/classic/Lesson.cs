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

    /// <summary>Every step from 1 is the shop of an edition, and one more says goodbye.</summary>
    const string StageKey = "classicLesson", KeptKey = "classicLessonKept", DoneKey = "FirstTime";

    public static bool IsOver => Settings.GetInt(DoneKey) == 1;

    public static int Stage => Math.Clamp(Settings.GetInt(StageKey), 0, Last);

    /// <summary>The page that is shown, from 0. Whoever left on one of the first begins anew.</summary>
    public int Page => Stage == 0 ? read : Pages - 1 + Stage;

    int read;

    static int Last => Edition.All.Length + 1;

    /// <summary>Starts it anew, with all classic marbles back in the shops.</summary>
    public static void Reset()
    {
        foreach (var key in Looks.All.Where(skin => skin.Family != Family.State).Select(skin => skin.ClassicKey).Append(StageKey).Append(DoneKey))
            Settings.Set(key, 0);
    }

    public override void Started() => menu.Skins.Worn += Spent;

    /// <summary>So many marbles can still be bought with the gift, wherever the rest of it was spent.</summary>
    public static int Left => Player.Affords(Catalogue.SkinPrice, Settings.GetFloat(KeptKey));

    static bool IsSpent => Stage > 0 && Stage < Last && Left == 0;

    public void Next()
    {
        if (IsSpent)
            GoOn();
        else if (Stage == Last)
            Settings.Set(DoneKey, 1);
        else if (Stage == 0 && read < Pages - 1)
            read++;
        else
        {
            if (Stage == 0)
                Give(1);
            menu.MarbleID(Edition.All[Stage - 1].Own);
        }
    }

    /// <summary>The gift comes on top of what the player has, which need not be spent.</summary>
    static void Give(int step)
    {
        Settings.Set(KeptKey, Player.gemsCount);
        Player.gemsCount += Gift;
        Settings.Set(StageKey, step);
    }

    static void GoOn()
    {
        if (Stage + 1 < Last)
            Give(Stage + 1);
        else
            Settings.Set(StageKey, Last);
    }

    /// <summary>Other parts of the game sell marbles too, and lead back to where they were.</summary>
    void Spent()
    {
        if (IsOver || menu.Annex != ClassicPages.Annex || !IsSpent)
            return;
        GoOn();
        menu.BackMarble();
    }
}
