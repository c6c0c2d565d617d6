using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Where everything in the wardrobe stands.</summary>
sealed class SkinsPage(MainSkins skins, MainMenu menu)
{
    /// <summary>Height of the shelves, and of what turns their pages below them.</summary>
    const float High = 1440, Foot = 120;

    /// <summary>Their upper edge, on which the marble's name stands.</summary>
    const float Shelves = 380;

    /// <summary>A shelf's title, or the doors to its neighbours, are so far below the upper edge.</summary>
    const float Head = 106;

    /// <summary>Of the marble that is dressed.</summary>
    const float Middle = 775;

    /// <summary>On open pages the tabs are so far below the middle, or what a new player is told in their place.</summary>
    const float Tabs = -603;

    /// <summary>So many marbles of one's own are just the first.</summary>
    const int First = 3;

    static readonly Vector2 Small = new(310, 112);

    public Group Build() => new Group("SkinsUI")
    {
        Children =
        {
            Worn(),
            new Group
            {
                At = new(0, Shelves),
                Children =
                {
                    new Panel().Follows(it => (it.At, it.Size) = (new(0, Down(it, High / 2)), new(Wide(it) + 52, -Down(it, High)))),
                    new Group("SkinsGroup")
                    {
                        Children =
                        {
                            Family("CountriesUI", Catalogue.Countries),
                            Family("StatesUI", Catalogue.States),
                            Family("ColorsUI", Catalogue.Colors),
                            Family("CustomUI", Catalogue.Custom),
                            OwnText(),
                        },
                    }.Follows(it => it.Shown = skins.Tab == 0),
                    Pages("EyesGroup", "EyesPage", Catalogue.Eyes).Follows(it => it.Shown = skins.Tab == 1),
                    MainTrailColorPicker.Build(skins).Follows(it => it.Shown = skins.Tab == 2),
                    FamilyDoors(),
                    // On a page of their own the shelves begin right below the title.
                    Ware.PriceOfEach("PriceGroup", "priceEmeraldsText", default, () => skins.Tab == 1 ? Catalogue.EyesPrice : Catalogue.SkinPrice).Follows(it =>
                    {
                        it.At = new(Wide(it) / 2 - 162, it.Scene!.HasTwoPages ? Down(it, High) - Foot / 2 : 0);
                        it.Shown = skins.IsOwn && (skins.Tab == 1 || skins.Tab == 0 && skins.Family != Catalogue.Custom);
                    }),
                },
            }.WhenOpen(open => new(Spread.Pitch, open.At.Y + (Foot + Math.Min(High, open.Size.Y - Foot)) / 2)),
            OwnMarble.Plate("SkinNameText", new(0, Shelves), () => skins.currentmarbleid, () => skins.Mode).WhenOpen(open => new(0, open.At.Y - 430))
                .Follows(it => it.Scale = new(it.Scene!.HasTwoPages ? 1.3f : 1)),
            TabDoor("GoSkinsButton", "Skins", "icon_marble", 0),
            TabDoor("GoEyesButton", "Eyes", "icon_eyes", 1),
            TabDoor("GoTrailsButton", "Trails", "icon_trail", 2),
            new Label("FirstSkinText") { At = new(-505, Middle), Wraps = true, OnGround = true }.WhenOpen(open => new(0, open.At.Y + Tabs)).Follows(Advise),
            // A new player can't leave before the first emeralds are spent.
            Kit.InCorner("MarbleBackButton", "icon_back", menu.BackMarble, isWayOut: true).Follows(it => it.Shown = !skins.IsFirst),
            Kit.InCorner("MarbleHomeButton", "icon_home", menu.HomeClick, 1).Follows(it => it.Shown = !skins.IsFirst),
        },
    };

    /// <summary>So far below the upper edge of the shelves something stands. On a page of their own they may be less high, and all on them is closer.</summary>
    public static float Down(Control on, float far) => -far * Math.Min(1, (Spread.On(on.Scene!)?.Size.Y - Foot) / High ?? 1);

    DressedMarble Worn()
    {
        var marble = new DressedMarble(skins, "SkinObject") { At = new(0, Middle), Size = new(540), Way = new(14, 5), Wind = new(2, 1.15f) };
        skins.Worn += marble.Pop;
        // With a page of its own it is larger, above the tabs.
        return marble.WhenOpen(open => new(0, open.At.Y + 165), new(930));
    }

    Group Family(string name, Shelf shelf) => Pages(name, "Page", shelf).Follows(it => it.Shown = skins.Family == shelf);

    Group Pages(string name, string pages, Shelf shelf)
    {
        var group = new Group(name);
        if (!Catalogue.Families.Contains(shelf))
            group.Children.Add(Title(shelf.Title));
        for (var page = shelf.FirstPage; page <= shelf.LastPage; page++)
            group.Children.Add(Page(pages, shelf, page));
        return group;
    }

    /// <summary>As high as the doors to other families.</summary>
    public static Label Title(string text) => new Label("", text) { Height = Look.Heading }.Follows(it => it.At = new(0, Down(it, Head)));

    Group Page(string pages, Shelf shelf, int page)
    {
        var group = new Group($"{pages}{page}UI") { Children = { Turner(pages, shelf, page) } };
        group.Children.AddRange(shelf.OnPage(page).Select((item, i) => new Garment(item, i, skins).Follows(it => it.Shown = it.IsOffered)));
        return group.Follows(shelf == Catalogue.Custom ? Gather : Align).Follows(it => it.Shown = skins.PageOf(shelf) == page);
    }

    /// <summary>Of the shelves, from edge to edge.</summary>
    static float Wide(Control on) => Spread.On(on.Scene!) is null ? Spread.Across(on.Scene!, 0, 0).Size.X + 12 : 1324;

    /// <summary>Where a row has room for more, all are larger.</summary>
    static void Align(Group page)
    {
        var (columns, rows) = Wide(page) > 2000 ? (8, 4) : (6, 5);
        var shelf = Area.Between(Down(page, 198), Down(page, 1410), Wide(page));
        foreach (var (garment, cell) in page.Children.OfType<Garment>().Zip(shelf.Cells(columns * rows, columns, 8)))
            (garment.At, garment.Size) = cell;
    }

    /// <summary>The player's own are few at first, and larger. The first ones leave room for a line beneath them.</summary>
    static void Gather(Group page)
    {
        Garment[] seen = [.. page.Children.OfType<Garment>().Where(garment => garment.IsOffered)];
        var isNamed = seen.Length <= 6;
        var room = Area.Between(Down(page, 176), Down(page, seen.Length <= First ? 1280 : 1430), Wide(page));
        foreach (var (garment, cell) in seen.Zip(Crowd.Cells(seen.Length, room, isNamed ? 100 : 0, 680)))
            (garment.At, garment.Size, garment.IsNamed) = (cell.At, cell.Size - new Vector2(24), isNamed);
    }

    Group Turner(string pages, Shelf shelf, int page) => Kit.Turner(
        shelf == Catalogue.Custom ? $"CustomPage{page}PreviousButton" : $"Go{pages}{page - 1}",
        shelf == Catalogue.Custom ? $"CustomPage{page}NextButton" : $"Go{pages}{page + 1}",
        () => page - shelf.FirstPage + 1, () => skins.HasMoreThan(shelf, page) ? shelf.PageCount : 1,
        turned => skins.GoPage(shelf, shelf.FirstPage + turned - 1)).Follows(it => it.At = new(0, Down(it, High) - Foot / 2));

    /// <summary>Where the player's own marbles come from, until there are some.</summary>
    Label OwnText() => new Label("CustomText")
    {
        Colour = Look.SoftText,
        Children = { new PhotoMarble { At = new(0, 470), Size = new(1240, 600) }.Follows(it => it.Shown = skins.IsForFriends || Made == 0) },
    }.Follows(it =>
    {
        it.At = new(0, Down(it, skins.IsForFriends || Made == 0 ? 1140 : 1360));
        it.Shown = skins.Family == Catalogue.Custom && (skins.IsForFriends || Made <= First);
        it.Text = skins.IsForFriends ? "Friends can't see your own pictures,\nso these marbles can't race online."
            : Made == 0 ? "You have made no marbles yet.\nOn the first screen, \"Create\" makes them."
            : "On the first screen, \"Create\" makes more.";
    });

    static int Made => Settings.GetInt("mymarbleamount");

    Group FamilyDoors() => new Group("GoGroup")
    {
        Children =
        {
            FamilyDoor("GoCountriesButton", "Countries", "icon_globe", Catalogue.Countries),
            FamilyDoor("GoStatesButton", "States", "icon_flag", Catalogue.States),
            FamilyDoor("GoColorsButton", "Colors", "icon_palette", Catalogue.Colors),
            // A new player has nothing there yet, and only emeralds to spend.
            FamilyDoor("GoCustomButton", "Mine", "icon_image", Catalogue.Custom).Follows(it => it.Shown &= !skins.IsFirst),
        },
    }.Follows(it =>
    {
        it.Shown = skins.Tab == 0;
        var doors = it.Children.Cast<Control>().Where(door => door.Shown).ToArray();
        for (var i = 0; i < doors.Length; i++)
            doors[i].At = new((i - (doors.Length - 1) / 2f) * 328, Down(it, Head));
    });

    Button FamilyDoor(string name, string text, string icon, Shelf family) => Door(name, text, icon, () => skins.GoFamily(family))
        .Follows(it => (it.Shown, it.IsSelected) = (skins.Offers(family), skins.Family == family));

    /// <summary>Beside the marble, or on a page of their own below it.</summary>
    Button TabDoor(string name, string text, string icon, int tab) => Door(name, text, icon, () => skins.GoTab(tab), new(-500, Middle + 130 * (1 - tab)))
        .WhenOpen(open => new(446 * (tab - 1), open.At.Y + Tabs), new(420, 150)).Follows(it =>
        {
            (it.Shown, it.IsSelected) = (!skins.IsFirst && !skins.IsPlain, skins.Tab == tab);
            it.TextHeight = it.Scene!.HasTwoPages ? Look.Body : Look.Small;
        });

    static Button Door(string name, string text, string icon, Action open, Vector2 at = default) =>
        new(name, text, icon) { At = at, Size = Small, TextHeight = Look.Small, Pressed = { open } };

    void Advise(Label label)
    {
        var left = Player.Affords(Catalogue.SkinPrice);
        label.Shown = skins.IsFirst;
        (label.Width, label.Height) = label.Scene!.HasTwoPages ? (Kit.Width, Look.Title) : (340, Look.Heading);
        label.Text = left == 1 ? "Choose one more marble" : $"Choose {left} marbles you like";
    }
}
