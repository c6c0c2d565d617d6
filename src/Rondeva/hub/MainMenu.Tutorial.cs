using Rondeva.Engine;

namespace Rondeva.Hub;

// A new player buys the first marbles before the first race.
public sealed partial class MainMenu
{
    public const int Gift = 15;

    /// <summary>Goes on where the player left off.</summary>
    void ShowTutorialCheck()
    {
        if (MainSkins.IsFinished)
            return;
        // Whoever has learned it in the classic game needs no second lesson.
        if (Settings.GetInt("FirstTime") != 0)
            Settings.Set("finishedTutorial", 1);
        else
            Page = Settings.GetInt("TutorialStage") == 2 ? Page.Ready : Page.Welcome;
    }

    /// <summary>Into the shop, with a gift.</summary>
    public void ShowTutorial1()
    {
        if (gemsCount == 0)
            gemsCount = Gift;
        MainSkins.firstskin = 1;
        MainSkins.isMyOrEnemy = true;
        Settings.Set("TutorialStage", 1);
        Page = Page.Skins;
        Skins.Open();
    }

    public override void Step()
    {
        // What is left may be a fraction: it is enough that it buys nothing more.
        if (MainSkins.firstskin == 1 && Page == Page.Skins && gemsCount < Catalogue.SkinPrice)
            ShowTutorial2();
    }

    void ShowTutorial2()
    {
        MainSkins.firstskin = 0;
        Settings.Set("TutorialStage", 2);
        Page = Page.Ready;
    }

    /// <summary>The bought marbles join the line-ups.</summary>
    public void ShowTutorial3()
    {
        Settings.Set("finishedTutorial", 1);
        Skins.GetStartingMarble();
        Page = Page.Home;
    }
}
