using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The classic game as a part of the hub.</summary>
static class ClassicPages
{
    public static readonly Annex Annex = new("Classic", "Classic", "icon_medal", Build)
    {
        Sells = () => ClassicMenu.CountsEmeralds,
        Handlers = [("EmptyAll", Medals.Melt), ("RefreshTrack", TrackPool.Reset), ("ResetShowTutorial", Lesson.Reset)],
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
                        On(Face.Editions, EditionsPage.Build(menu)),
                        On(Face.Modes, ModesPage.Build(menu)),
                        On(Face.Levels, LevelsPage.Build(menu)),
                        On(Face.Options, OptionsPage.Build(menu)),
                        On(Face.Roster, RosterPage.Build(menu)),
                        On(Face.Zombies, ZombiesPage.Build(menu)),
                        On(Face.Tile, TilePage.Build(menu)),
                        On(Face.Tracks, PicksPage.Build(menu)),
                        On(Face.Scores, ScoresPage.Build(menu)),
                    },
                }.Follows(it => it.Shown = Lesson.IsOver),
            },
        };

        Group On(Face face, Group page) => page.Follows(it => it.Shown = menu.Face == face);
    }
}
