using Rondeva.Engine;
using Rondeva.Hub.Pages;

namespace Rondeva.Hub;

static class MainMenuScene
{
    public static void Build(Scene scene)
    {
        var menu = new MainMenu();
        var skins = new MainSkins();
        scene.World.Children.Add(Backdrop.Build());
        scene.Canvas.Children.Add(new Group("NewUI")
        {
            Parts = { menu, skins },
            Children =
            {
                HomePage.Build(menu).On(menu, Page.Home),
                new Group("PlayUI")
                {
                    Children =
                    {
                        ModesPage.Build(menu).On(menu, Page.Modes),
                        new Group("PropertiesUI").On(menu, Page.Properties),
                        new Group("MarblesUI").On(menu, Page.Marbles),
                        new Group("TracksUI").On(menu, Page.Tracks),
                        new Group("ThemeUI").On(menu, Page.Theme),
                    },
                }.On(menu, Page.Modes, Page.Properties, Page.Marbles, Page.Tracks, Page.Theme),
                SkinsPage.Build(skins, menu).On(menu, Page.Skins),
                new Group("InformationUI").On(menu, Page.Information),
                Gems.Build(menu),
            },
        });
    }

    /// <summary>Seen while one of those pages is open.</summary>
    static Group On(this Group group, MainMenu menu, params Page[] pages) => group.Follows(it => it.Shown = pages.Contains(menu.Page));
}
