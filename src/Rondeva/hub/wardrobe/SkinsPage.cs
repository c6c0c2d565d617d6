using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub;

/// <summary>Where everything in the wardrobe stands.</summary>
static class SkinsPage
{
    const int Columns = 5;
    const float Pitch = 262;

    // From the top. The one that is open has no door, and the others close up.
    static readonly Vector2[] tabPlaces = [new(-375, 950), new(-375, 825)];
    static readonly Vector2[] familyPlaces = [new(375, 1075), new(375, 950), new(375, 825)];

    public static Group Build(MainSkins skins, MainMenu menu)
    {
        List<Ware> wares = [];
        var marble = new DressedMarble("SkinObject") { At = new(0, 905), Size = new(330), Way = new(14, 5), Wind = new(-640, 500) };
        skins.Worn += _ => marble.Pop();
        return new("SkinsUI")
        {
            Children =
            {
                marble,
                new Panel { At = new(0, -166), Size = new(1376, 1740) },
                new Panel { At = new(0, 700), Size = new(440, 92), Corner = 46, Children = { NameOfSkin() } },
                Prices().Follows(it => it.Shown = MainSkins.isMyOrEnemy && (MainSkins.isChoose == 1 || MainSkins.isChoose == 0 && skins.Family != Catalogue.Custom)),
                new Group("SkinsGroup")
                {
                    Children =
                    {
                        Family("CountriesUI", Catalogue.Countries),
                        Family("StatesUI", Catalogue.States),
                        Family("ColorsUI", Catalogue.Colors),
                        Custom(),
                    },
                }.Follows(it => it.Shown = MainSkins.isChoose == 0),
                Pages("EyesGroup", "EyesPage", Catalogue.Eyes).Follows(it => it.Shown = MainSkins.isChoose == 1),
                MainTrailColorPicker.Build().Follows(it => it.Shown = MainSkins.isChoose == 2),
                new Group("GoGroup")
                {
                    Children =
                    {
                        FamilyDoor("GoCountriesButton", "Countries", "icon_globe", 0),
                        FamilyDoor("GoStatesButton", "States", "icon_flag", 1),
                        FamilyDoor("GoColorsButton", "Colours", "icon_palette", 2),
                        FamilyDoor("GoCustomButton", "Mine", "icon_image", 3),
                    },
                }.Follows(it => it.Shown = MainSkins.isChoose == 0),
                TabDoor("GoSkinsButton", "Skins", "icon_marble", 0),
                TabDoor("GoEyesButton", "Eyes", "icon_eyes", 1),
                TabDoor("GoTrailsButton", "Trails", "icon_trail", 2),
                new Label("FirstSkinText") { At = new(-420, 900), Width = 400, Wraps = true, OnGround = true }.Follows(Advise),
                Leave("MarbleBackButton", "icon_back", -600, menu.BackMarble),
                Leave("MarbleHomeButton", "icon_home", 600, menu.HomeClick),
                new Counter(skins, wares),
            },
        };

        Group Family(string name, Shelf shelf) => Pages(name, "Page", shelf).Follows(it => it.Shown = skins.Family == shelf);

        Group Custom()
        {
            var family = Family("CustomUI", Catalogue.Custom);
            family.Children.Add(Hint("CustomText", "The marbles that you make in the editor come here.")
                .Follows(it => it.Shown = !MainMenu.isMultiplayer && Catalogue.Custom.IsEmpty));
            family.Children.Add(Hint("MultiplayerCustomText", "Marbles of your own making can't race online.").Follows(it => it.Shown = MainMenu.isMultiplayer));
            return family;
        }

        Group Pages(string name, string pages, Shelf shelf)
        {
            var group = new Group(name) { Children = { new Label("", shelf.Title) { At = new(-620, 610), Align = Align.Left, Height = Look.Heading } } };
            for (var page = shelf.FirstPage; page <= shelf.LastPage; page++)
                group.Children.Add(Page(pages, shelf, page));
            return group;
        }

        Group Page(string pages, Shelf shelf, int page)
        {
            var onPage = shelf.OnPage(page).Select((item, place) => new Ware(item, place, skins.Pick)
            {
                At = new((place % Columns - Columns / 2) * Pitch, 436 - place / Columns * Pitch), Size = new(Pitch - 24),
            }.Follows(it => it.Shown = item.IsThere)).ToList();
            wares.AddRange(onPage);
            var group = new Group($"{pages}{page}UI") { Children = { Pager(pages, shelf, page) } };
            group.Children.AddRange(onPage);
            return group.Follows(it => it.Shown = skins.PageOf(shelf) == page);
        }

        Group Pager(string pages, Shelf shelf, int page)
        {
            var pager = new Group { At = new(0, -1130), Children = { new Panel { Size = new(260, 112), Children = { new Label("", $"{page - shelf.FirstPage + 1} / {shelf.PageCount}") } } } };
            if (page > shelf.FirstPage)
                pager.Children.Add(Arrow(page - 1, "icon_back", -240));
            if (page < shelf.LastPage)
                pager.Children.Add(Arrow(page + 1, "icon_next", 240));
            return pager.Follows(it => it.Shown = shelf.HasMoreThan(page));

            Button Arrow(int to, string icon, float x) =>
                new($"Go{pages}{to}", icon: icon) { At = new(x, 0), Size = new(160, 128), Pressed = { () => skins.GoPage(shelf, to) } };
        }

        Button TabDoor(string name, string text, string icon, int tab) => Door(name, text, icon, () => skins.GoTab(tab))
            .Follows(it => Place(it, tab, MainSkins.isChoose, tabPlaces, MainSkins.IsFinished));

        Button FamilyDoor(string name, string text, string icon, int family) => Door(name, text, icon, () => skins.GoFamily(Catalogue.Families[family]))
            .Follows(it => Place(it, family, Array.IndexOf(Catalogue.Families, skins.Family), familyPlaces, true));
    }

    static void Place(Control door, int number, int open, Vector2[] places, bool isAllowed)
    {
        door.Shown = number != open && isAllowed;
        if (door.Shown)
            door.At = places[number < open ? number : number - 1];
    }

    static Button Door(string name, string text, string icon, Action open) => new(name, text, icon) { Size = new(310, 112), TextHeight = Look.Small, Pressed = { open } };

    /// <summary>A new player can't leave before the first emeralds are spent.</summary>
    static Button Leave(string name, string icon, float x, Action leave) => new Button(name, icon: icon) { At = new(x, 1180), Size = new(128, 128), Pressed = { leave } }
        .Follows(it => it.Shown = MainSkins.firstskin != 1);

    static Label Hint(string name, string text) => new(name, text) { At = new(0, -100), Width = 900, Wraps = true, Colour = Look.SoftText };

    static Label NameOfSkin() => new Label("SkinNameText") { Height = Look.Small, Width = 390 }
        .Follows(it => it.Text = Looks.Find(MainSkins.currentmarbleid)?.Name ?? (Looks.IsCustom(MainSkins.currentmarbleid) ? "My marble" : "Choose one"));

    static Group Prices() => new("PriceGroup")
    {
        At = new(470, 610),
        Children =
        {
            new Image("", "emerald") { At = new(-50, 0), Size = new(64) },
            new Label("priceEmeraldsText").Follows(it => it.Text = $"{(MainSkins.isChoose == 1 ? Catalogue.EyesPrice : Catalogue.SkinPrice)}"),
            new Label("", "each") { At = new(78, 0), Height = Look.Small, Colour = Look.SoftText },
        },
    };

    static void Advise(Label label)
    {
        var left = (int)(MainMenu.gemsCount / Catalogue.SkinPrice);
        label.Shown = MainSkins.firstskin == 1;
        label.Text = left == 1 ? "Choose one more marble" : $"Choose {left} marbles you like";
    }
}
