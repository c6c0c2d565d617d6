using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>The wardrobe: dresses one marble of a line-up, and sells what its owner doesn't have yet.</summary>
public sealed class MainSkins : Component
{
    readonly Dictionary<Shelf, int> pages = Catalogue.Shelves.ToDictionary(shelf => shelf, shelf => shelf.FirstPage);

    /// <summary>The marble being dressed, with those that are to look like it. None while a new player spends the first emeralds.</summary>
    Slot[] all = [];

    Slot? dressed => all.FirstOrDefault();

    /// <summary>What the marble wears.</summary>
    public int currentmarbleid, currenteyeid;
    public Colour currenttrail => dressed?.Trail ?? Looks.TrailOf(currentmarbleid);

    /// <summary>The tab that was open last: 0 skins, 1 eyes, 2 trails. The next game begins with skins again.</summary>
    static int isChoose;

    /// <summary>The family of skins that is open.</summary>
    public Shelf Family { get; private set; } = Catalogue.Countries;

    public bool IsFirst { get; private set; }

    /// <summary>The game that the marble is dressed for. None where it looks the same in several.</summary>
    public Mode? Mode { get; private set; }

    /// <summary>The open tab. A marble that wears nothing else has only skins.</summary>
    public int Tab => IsPlain ? 0 : isChoose;

    /// <summary>The marble is the player's own: its looks must be bought.</summary>
    public bool IsOwn => dressed is not { IsOwn: false };

    /// <summary>The marble wears a skin and nothing else.</summary>
    public bool IsPlain => dressed is { IsPlain: true };

    /// <summary>Told when something was put on, which may have been bought.</summary>
    public event Action? Worn;

    /// <summary>The marble goes online, where others don't have the player's own pictures.</summary>
    public bool IsForFriends => dressed == Mode.Online.Own;

    /// <summary>The player's own pictures are offered once they are made.</summary>
    public bool Offers(Item item) => Looks.Customs.SlotOf(item.Number) is not { } custom || !IsForFriends && Looks.IsMade(custom);

    /// <summary>A marble may wear only some families.</summary>
    public bool Offers(Shelf family) => dressed is null || (family == Catalogue.Custom ? !IsPlain : dressed.Families.Any(one => Catalogue.Of(one) == family));

    public bool Wears(Item item) => item.Number == (item.IsEyes ? currenteyeid : currentmarbleid);

    /// <summary>Nothing for what the player owns, for what the marble wears already, and for opponents.</summary>
    public int PriceOf(Item item) => !IsOwn || item.BoughtKey is null || dressed is not null && Wears(item) || Owns(item) ? 0 : item.Price;

    bool Owns(Item item) => SkinOf(item) is { } skin ? dressed!.Owns(skin) : Settings.GetInt(item.BoughtKey!) == 1;

    string KeyOf(Item item) => SkinOf(item) is { } skin ? dressed!.BoughtKey(skin) : item.BoughtKey!;

    Skin? SkinOf(Item item) => item.IsEyes || dressed is null ? null : Looks.Find(item.Number);

    /// <summary>There is something on other pages too.</summary>
    public bool HasMoreThan(Shelf shelf, int page) =>
        Enumerable.Range(shelf.FirstPage, shelf.PageCount).Any(other => other != page && shelf.OnPage(other).Any(Offers));

    /// <summary>What a tab chooses is seen in races.</summary>
    static Option? SwitchOf(int tab) => tab switch { 1 => Player.isEyes, 2 => Player.isTrail, _ => null };

    /// <summary>Shows what a marble wears, on the tab that was open last, unless the player has switched off what it chooses.</summary>
    public void Open(params Slot[] slots)
    {
        (all, IsFirst) = (slots, slots.Length == 0);
        var slot = dressed;
        Mode = Mode.All.Append(Mode.Online).FirstOrDefault(mode => mode.LineUp?.Slots.Contains(slot) == true);
        if (slot is not null)
            (currentmarbleid, currenteyeid) = (slot.Skin, slot.Eyes);
        foreach (var shelf in Catalogue.Shelves)
            pages[shelf] = shelf.FirstPage;
        Family = Array.Find(Catalogue.Families, shelf => shelf.Has(currentmarbleid)) ?? Catalogue.Countries;
        if (!IsPlain)
            GoTab(IsFirst || SwitchOf(isChoose) is { IsOn: false } ? 0 : isChoose);
    }

    public void GoTab(int tab)
    {
        isChoose = tab;
        Settings.Set("isChoose", tab);
        // Whoever chooses eyes or a trail wants to see them in the race.
        SwitchOf(tab)?.IsOn = true;
    }

    public void GoFamily(Shelf shelf) => Family = shelf;

    public void GoPage(Shelf shelf, int page) => pages[shelf] = page;

    public int PageOf(Shelf shelf) => pages[shelf];

    /// <summary>Puts an item on, and buys it first where it must be bought.</summary>
    public void Pick(Item item)
    {
        if (!Player.Buy(KeyOf(item), PriceOf(item)))
            return;
        if (item.IsEyes)
            currenteyeid = item.Number;
        else
            currentmarbleid = item.Number;
        // The first marbles are only bought: which of them races is drawn when the tutorial ends.
        foreach (var slot in all)
            (slot.Skin, slot.Eyes) = (currentmarbleid, currenteyeid);
        Worn?.Invoke();
    }

    /// <summary>Gives the marble a trail of another colour, or with none the one that belongs to its skin.</summary>
    public void Trail(Colour? colour)
    {
        foreach (var slot in all)
            slot.PickedTrail = colour;
    }
}
