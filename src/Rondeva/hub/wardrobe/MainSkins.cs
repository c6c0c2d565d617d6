using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>The wardrobe: dresses one marble of a line-up, and sells what its owner doesn't have yet.</summary>
public sealed class MainSkins : Component
{
    /// <summary>The place being dressed, named before the page opens.</summary>
    public static int pickedmode, pickedmarbleid;

    /// <summary>The marble is the player's own: its looks must be bought.</summary>
    public static bool isMyOrEnemy;

    /// <summary>What the marble wears.</summary>
    public static int currentmarbleid, currenteyeid;

    public static Colour currenttrail;

    /// <summary>The open tab: 0 skins, 1 eyes, 2 trails.</summary>
    public static int isChoose;

    /// <summary>1 while a new player spends the first emeralds.</summary>
    public static int firstskin;

    readonly Dictionary<Shelf, int> pages = Catalogue.Shelves.ToDictionary(shelf => shelf, shelf => shelf.FirstPage);

    /// <summary>The family of skins that is open.</summary>
    public Shelf Family { get; private set; } = Catalogue.Countries;

    /// <summary>Told what was bought, and what the player had too few emeralds for.</summary>
    public event Action<Item>? Bought, Refused;

    /// <summary>Told what was put on.</summary>
    public event Action<Item>? Worn;

    /// <summary>The tutorial is over.</summary>
    public static bool IsFinished => Settings.GetInt("finishedTutorial") == 1;

    static Slot? Dressed => LineUp.Find(MainMenu.isMultiplayer ? LineUp.OnlineMode : pickedmode, pickedmarbleid);

    public override void Started() => GetStartingMarble();

    /// <summary>Gives an owned skin to those of the player's own marbles that never had one.</summary>
    public void GetStartingMarble()
    {
        var bare = Mode.All.SelectMany(mode => mode.LineUp?.Slots ?? []).Where(slot => slot is { IsOwn: true, Skin: 0 }).ToList();
        if (!IsFinished || bare.Count == 0)
            return;
        var skin = DrawOwned();
        foreach (var slot in bare)
            slot.Skin = skin;
        Settings.Set("firstdone", 1);
        // Trails and the marble for online races have waited for this.
        MainMenu.GetPlayInfo();
    }

    public void SetStartingMultiplayerMarble() => LineUp.Online.Skin = DrawOwned();

    static int DrawOwned()
    {
        var owned = Catalogue.OwnedSkins.ToList();
        if (owned.Count > 0)
            return Chance.Pick(owned);
        Settings.Set(Looks.Find(Looks.Plain)!.BoughtKey, 1);
        return Looks.Plain;
    }

    /// <summary>Shows what the picked place wears, on the tab that was open last.</summary>
    public void Open()
    {
        if (firstskin == 1)
            isMyOrEnemy = true;
        else if (Dressed is { } slot)
            (isMyOrEnemy, currentmarbleid, currenteyeid, currenttrail) = (slot.IsOwn, slot.Skin, slot.Eyes, slot.Trail);
        foreach (var shelf in Catalogue.Shelves)
            pages[shelf] = shelf.FirstPage;
        Family = Array.Find(Catalogue.Families, shelf => shelf.Has(currentmarbleid) && !(shelf == Catalogue.Custom && MainMenu.isMultiplayer)) ?? Catalogue.Countries;
        GoTab(IsFinished ? isChoose : 0);
    }

    public void GoTab(int tab)
    {
        isChoose = tab;
        Settings.Set("isChoose", tab);
        // Whoever chooses eyes or a trail wants to see them in the race.
        if (tab == 1)
            MainMenu.isEyes.Value = 2;
        if (tab == 2)
            MainMenu.isTrail.Value = 2;
    }

    public void GoFamily(Shelf shelf) => Family = shelf;

    public void GoPage(Shelf shelf, int page) => pages[shelf] = page;

    public int PageOf(Shelf shelf) => pages[shelf];

    /// <summary>Puts an item on, and buys it first where it must be bought.</summary>
    public void Pick(Item item)
    {
        if (isMyOrEnemy && !item.IsOwned && !Buy(item))
            return;
        if (item.IsEyes)
            currenteyeid = item.Number;
        else
            currentmarbleid = item.Number;
        // The first marbles are only bought: which of them races is drawn when the tutorial ends.
        if (firstskin == 1)
            currenttrail = Looks.TrailOf(currentmarbleid);
        else if (Dressed is { } slot)
            (slot.Skin, slot.Eyes, slot.Trail) = (currentmarbleid, currenteyeid, currenttrail);
        Worn?.Invoke(item);
    }

    bool Buy(Item item)
    {
        if (MainMenu.gemsCount < item.Price)
        {
            Refused?.Invoke(item);
            return false;
        }
        MainMenu.gemsCount -= item.Price;
        Settings.Set(item.BoughtKey!, 1);
        Bought?.Invoke(item);
        return true;
    }

    /// <summary>Gives the marble another trail.</summary>
    public static void Trail(Colour colour)
    {
        currenttrail = colour;
        if (Dressed is { } slot)
            slot.Trail = colour;
    }
}
