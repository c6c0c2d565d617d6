using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Classic.Pages;

/// <summary>The classic game as a part of the hub.</summary>
static class ClassicPages
{
    public static readonly Annex Annex = new("Classic", "Classic", "icon_medal", Build)
    {
        Sells = () => ClassicMenu.CountsEmeralds,
        Handlers = [("EmptyAll", () => Medals.Gold = 0), ("RefreshTrack", TrackPool.Reset), ("ResetShowTutorial", Lesson.Reset)],
    };

    static Group Build(MainMenu hub)
    {
        var (menu, lesson) = (new ClassicMenu(hub), new Lesson(hub));
        return new("ClassicUI")
        {
            Parts = { menu, lesson },
            Children =
            {
                LessonPage.Build(lesson, hub).Follows(it => it.Shown = !Lesson.IsOver),
                new Group
                {
                    Children =
                    {
                        On(ClassicPage.Editions, EditionsPage.Build(menu)),
                        On(ClassicPage.Modes, ModesPage.Build(menu)),
                        On(ClassicPage.Levels, LevelsPage.Build(menu)),
                        On(ClassicPage.Options, OptionsPage.Build(menu)),
                        On(ClassicPage.Roster, RosterPage.Build(menu)),
                        On(ClassicPage.Zombies, ZombiesPage.Build(menu)),
                        On(ClassicPage.Tile, TilePage.Build(menu)),
                        On(ClassicPage.Tracks, PicksPage.Build(menu)),
                        On(ClassicPage.Scores, ScoresPage.Build(menu)),
                    },
                }.Follows(it => it.Shown = Lesson.IsOver),
            },
        };

        Group On(ClassicPage page, Group group) => group.Follows(it => it.Shown = menu.Page == page);
    }
}
