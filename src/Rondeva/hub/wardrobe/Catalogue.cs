namespace Rondeva.Hub;

/// <summary>Something that a marble can wear. Without a key it is free.</summary>
public sealed record Item(int Number, string Name, bool IsEyes = false, int Price = 0, string? BoughtKey = null);

/// <summary>A family of items, laid out page by page.</summary>
public sealed class Shelf(string title, int firstPage, Item[] items)
{
    public const int PageSize = 30;

    public string Title => title;

    /// <summary>All skins are numbered through, family after family.</summary>
    public int FirstPage => firstPage;

    public int PageCount => (items.Length + PageSize - 1) / PageSize;

    public int LastPage => firstPage + PageCount - 1;

    public IEnumerable<Item> OnPage(int page) => items.Skip((page - firstPage) * PageSize).Take(PageSize);

    public bool Has(int number) => Array.Exists(items, item => item.Number == number);
}

/// <summary>Everything there is to wear.</summary>
public static class Catalogue
{
    public const int SkinPrice = 3;
    public const int EyesPrice = 1;

    public static readonly Shelf Countries = Skins(Family.Country, "Countries", 1);
    public static readonly Shelf States = Skins(Family.State, "States", Countries.LastPage + 1);
    public static readonly Shelf Colors = Skins(Family.Color, "Colors", States.LastPage + 1);

    public static readonly Shelf Custom = new("My marbles", Colors.LastPage + 1,
        [.. Looks.Customs.Slots.Select(custom => new Item(Looks.Customs.NumberOf(custom), $"My marble {custom}"))]);

    /// <summary>The first pair comes with the game.</summary>
    public static readonly Shelf Eyes = new("Eyes", 1,
    [
        new(Looks.NoEyes, "No eyes", true),
        new(1, "", true),
        .. Enumerable.Range(2, Looks.Eyes - 1).Select(eyes => new Item(eyes, "", true, EyesPrice, $"eyes{eyes}bought")),
    ]);

    public static readonly Shelf[] Families = [Countries, States, Colors, Custom];

    public static readonly Shelf[] Shelves = [.. Families, Eyes];

    public static Shelf Of(Family family) => Families[(int)family];

    static Shelf Skins(Family family, string title, int firstPage) =>
        new(title, firstPage, [.. from skin in Looks.All
                                  where skin.Family == family
                                  select new Item(skin.Number, skin.Name, false, SkinPrice, skin.BoughtKey)]);
}
