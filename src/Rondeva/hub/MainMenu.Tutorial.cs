using Rondeva.Engine;

namespace Rondeva.Hub;

// A new player buys the first marbles before the first race.
public sealed partial class MainMenu
{
    public const int Gift = 15;

    /// <summary>Goes on where the player left off.</summary>
    void ShowTutorialCheck()
    {
        if (!Player.HasLearned)
            Page = Settings.GetInt("TutorialStage") == 2 ? Page.Ready : Page.Welcome;
    }

    /// <summary>Into the shop, with a gift.</summary>
    public void ShowTutorial1()
    {
        if (Player.gemsCount == 0)
            Player.gemsCount = Gift;
        // Whoever has spent nearly all of it without a marble gets one all the same.
        else if (!Looks.Owned.Any())
            Player.gemsCount = Math.Max(Player.gemsCount, Catalogue.SkinPrice);
        Settings.Set("TutorialStage", 1);
        Page = Page.Skins;
        Skins.Open();
        Spent();
    }

    /// <summary>What is left may be a fraction: it is enough that it buys nothing more, or that nothing is left to buy.</summary>
    internal void Spent()
    {
        if (!Skins.IsFirst || Player.Affords(Catalogue.SkinPrice) > 0 && Looks.Owned.Count() < Looks.All.Count)
            return;
        Settings.Set("TutorialStage", 2);
        Page = Page.Ready;
    }

    /// <summary>The bought marbles join the line-ups.</summary>
    public void ShowTutorial3()
    {
        Settings.Set("finishedTutorial", 1);
        Opponents.Dress();
        Page = Page.Home;
    }
}
