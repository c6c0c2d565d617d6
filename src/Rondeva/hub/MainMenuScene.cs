using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Hub;

/// <summary>The first screen, with all its pages.</summary>
static class MainMenuScene
{
    public static void Build(Scene scene)
    {
        // They are the haze's, as it lies over all of the world.
        scene.HasOwnSides = true;
        var menu = new MainMenu();
        var skins = new MainSkins();
        skins.Worn += menu.Spent;
        var annexes = new Group("Annexes");
        annexes.Children.AddRange(MainMenu.Annexes.Select(annex => new Group { Children = { annex.Build(menu) } }
            .Follows(it => it.Shown = menu.Annex == annex)));
        scene.World.Children.Add(Backdrop.Build());
        scene.Canvas.Children.Add(new Haze(() => Theme.Current).Follows(it => it.IsOpen = menu.Page is Page.Home or Page.Welcome or Page.Ready));
        scene.Canvas.Children.Add(new Book("NewUI")
        {
            Parts = { menu, skins, new AdsInitializer() },
            Children =
            {
                HomePage.Build(menu).On(menu, Page.Home),
                new Group("PlayUI")
                {
                    Children =
                    {
                        ModePage.Build(menu).On(menu, Page.Mode),
                        PropertiesPage.Build(menu).On(menu, Page.Properties),
                        MarblesPage.Build(menu).On(menu, Page.Marbles),
                        TracksPage.Build(menu).On(menu, Page.Tracks),
                        ThemePage.Build(menu.Themes, menu).On(menu, Page.Theme),
                        // The carousel has its own, as its only way out.
                        Kit.InCorner("HomeClick", "icon_home", menu.HomeClick, 1).Follows(it => it.Shown = menu.Page != Page.Mode),
                    },
                }.On(menu, Page.Mode, Page.Properties, Page.Marbles, Page.Tracks, Page.Theme),
                SegmentsPage.Build(menu.Segments).On(menu, Page.Segments),
                ColorPickerPage.Build(menu.Themes, menu).On(menu, Page.ColorPicker),
                new SkinsPage(skins, menu).Build().On(menu, Page.Skins),
                InformationPage.Build(menu).On(menu, Page.Information),
                FirstTimePage.Build(menu).On(menu, Page.Welcome, Page.Ready),
                annexes.On(menu, Page.Annex),
                Gems.Build(menu),
            },
        });
        scene.Canvas.Children.Add(menu.Removal.Card);
    }

    /// <summary>Seen while one of those pages is open.</summary>
    static Group On(this Group group, MainMenu menu, params Page[] pages) => group.Follows(it => it.Shown = pages.Contains(menu.Page));
}
