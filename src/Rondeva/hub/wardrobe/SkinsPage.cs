using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Where everything in the wardrobe stands.</summary>
sealed class SkinsPage(MainSkins skins, MainMenu menu)
{
    const int Columns = 6;
    const float Pitch = 222;
    const float Row = 244;

    /// <summary>Upper edge of the shelves.</summary>
    const float Top = 380;

    /// <summary>Height of a shelf's title, or of the doors to its neighbours.</summary>
    public const float Head = Top - 106;

    /// <summary>Of the marble that is dressed.</summary>
    const float Middle = 775;

    public Group Build() => new("SkinsUI")
    {
        Fold = Top + 60,
        Children =
        {
            Worn(),
            new Panel { At = new(0, (Top - 1060) / 2), Size = new(1376, Top + 1060) },
            OwnMarble.Plate("SkinNameText", new(0, Top), () => skins.currentmarbleid, () => skins.Mode),
            Ware.PriceOfEach("PriceGroup", "priceEmeraldsText", new(500, Top), () => skins.Tab == 1 ? Catalogue.EyesPrice : Catalogue.SkinPrice)
                .Follows(it => it.Shown = skins.IsOwn && (skins.Tab == 1 || skins.Tab == 0 && skins.Family != Catalogue.Custom)),
            new Group("SkinsGroup")
            {
                Children =
                {
                    Family("CountriesUI", Catalogue.Countries),
                    Family("StatesUI", Catalogue.States),
                    Family("ColorsUI", Catalogue.Colors),
                    Family("CustomUI", Catalogue.Custom),
                    NothingOwn(),
                },
            }.Follows(it => it.Shown = skins.Tab == 0),
            Pages("EyesGroup", "EyesPage", Catalogue.Eyes).Follows(it => it.Shown = skins.Tab == 1),
            MainTrailColorPicker.Build(skins).Follows(it => it.Shown = skins.Tab == 2),
            FamilyDoors(),
            TabDoor("GoSkinsButton", "Skins", "icon_marble", 0),
            TabDoor("GoEyesButton", "Eyes", "icon_eyes", 1),
            TabDoor("GoTrailsButton", "Trails", "icon_trail", 2),
            new Label("FirstSkinText") { At = new(-500, Middle), Width = 400, Wraps = true, OnGround = true }.Follows(Advise),
            Leave("MarbleBackButton", "icon_back", -600, menu.BackMarble),
            Leave("MarbleHomeButton", "icon_home", 600, menu.HomeClick),
        },
    };

    DressedMarble Worn()
    {
        var marble = new DressedMarble(skins, "SkinObject") { Way = new(14, 5), Wind = new(1080, 620) };
        skins.Worn += marble.Pop;
        // With a page of its own it is larger, beside the tabs.
        return marble.Follows(it => (it.At, it.Size) = it.Scene!.HasTwoPages ? new Area(new(140, Middle), new(840)) : new Area(new(0, Middle), new(540)));
    }

    Group Family(string name, Shelf shelf) => Pages(name, "Page", shelf).Follows(it => it.Shown = skins.Family == shelf);

    Group Pages(string name, string pages, Shelf shelf)
    {
        var group = new Group(name);
        if (!Catalogue.Families.Contains(shelf))
            group.Children.Add(new Label("", shelf.Title) { At = new(0, Head), Height = Look.Heading });
        for (var page = shelf.FirstPage; page <= shelf.LastPage; page++)
            group.Children.Add(Page(pages, shelf, page));
        return group;
    }

    Group Page(string pages, Shelf shelf, int page)
    {
        var group = new Group($"{pages}{page}UI") { Children = { Turner(pages, shelf, page) } };
        group.Children.AddRange(shelf.OnPage(page).Select((item, i) => new Garment(item, i, skins)
        {
            At = new((i % Columns - (Columns - 1) / 2f) * Pitch, Head - 210 - i / Columns * Row), Size = new(Pitch - 8, Row - 8),
        }.Follows(it => it.Shown = it.IsOffered)));
        if (shelf == Catalogue.Custom)
            group.Follows(Gather);
        return group.Follows(it => it.Shown = skins.PageOf(shelf) == page);
    }

    /// <summary>The player's own are few at first, and larger. They begin where a full page does.</summary>
    static void Gather(Group page)
    {
        // In a wide window an only one would be lost in its corner.
        var fewest = page.Scene!.HasTwoPages ? 1 : 4;
        Garment[] seen = [.. page.Children.OfType<Garment>().Where(garment => garment.IsOffered)];
        foreach (var (garment, (at, cell)) in seen.Zip(Crowd.Cells(Math.Max(seen.Length, fewest), Head - 70, -1050, Columns * Pitch, 0, 900)))
            (garment.At, garment.Size) = (at, new(cell - 24));
    }

    Group Turner(string pages, Shelf shelf, int page) => Kit.Turner(
        shelf == Catalogue.Custom ? $"CustomPage{page}PreviousButton" : $"Go{pages}{page - 1}",
        shelf == Catalogue.Custom ? $"CustomPage{page}NextButton" : $"Go{pages}{page + 1}",
        () => page - shelf.FirstPage + 1, () => skins.HasMoreThan(shelf, page) ? shelf.PageCount : 1,
        turned => skins.GoPage(shelf, shelf.FirstPage + turned - 1));

    Label NothingOwn() => new Label("CustomText")
    {
        At = new(0, -760), Colour = Look.SoftText, Children = { new PhotoMarble { At = new(0, 470), Size = new(1240, 600) } },
    }.Follows(it =>
    {
        it.Shown = skins.Family == Catalogue.Custom && (skins.IsForFriends || Settings.GetInt("mymarbleamount") < 1);
        it.Text = skins.IsForFriends ? "Friends can't see your own pictures,\nso these marbles can't race online."
            : "You have made no marbles yet.\nOn the first screen, \"Create\" makes them.";
    });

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
            doors[i].At = new((i - (doors.Length - 1) / 2f) * 328, Head);
    });

    Button FamilyDoor(string name, string text, string icon, Shelf family) => Door(name, text, icon, default, () => skins.GoFamily(family))
        .Follows(it => (it.Shown, it.IsSelected) = (skins.Offers(family), skins.Family == family));

    Button TabDoor(string name, string text, string icon, int tab) => Door(name, text, icon, new(-500, Middle + 130 * (1 - tab)), () => skins.GoTab(tab))
        .Follows(it => (it.Shown, it.IsSelected) = (!skins.IsFirst && !skins.IsPlain, skins.Tab == tab));

    static Button Door(string name, string text, string icon, Vector2 at, Action open) =>
        new(name, text, icon) { At = at, Size = new(310, 112), TextHeight = Look.Small, Pressed = { open } };

    /// <summary>A new player can't leave before the first emeralds are spent.</summary>
    Button Leave(string name, string icon, float x, Action leave) => new Button(name, icon: icon)
    {
        IsWayOut = icon == "icon_back", At = new(x, 1180), Size = new(128, 128), Pressed = { leave },
    }.Follows(it => it.Shown = !skins.IsFirst);

    void Advise(Label label)
    {
        var left = Player.Affords(Catalogue.SkinPrice);
        label.Shown = skins.IsFirst;
        label.Text = left == 1 ? "Choose one more marble" : $"Choose {left} marbles you like";
    }
}
