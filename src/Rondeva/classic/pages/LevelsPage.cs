using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Forty levels, with the medals that were won. The next one to try stands out.</summary>
static class LevelsPage
{
    const int PageSize = 20;

    public static Group Build(ClassicMenu menu)
    {
        // Whoever comes back from a level finds it again.
        var open = PageOf(menu.Page == ClassicPage.Levels ? menu.Mode.Rule : Medals.Next);
        var page = new Group("ClassicLevelsUI")
        {
            Fold = 41, Rows = 1041,
            Children =
            {
                Kit.Header("Levels", "ClassicLevelsBack", menu.Back),
                Kit.Turner("LevelsPrevious", "LevelsNext", () => open, () => PageOf(TrackPool.Count), turned => open = turned),
            },
        };
        page.Children.AddRange(Enumerable.Range(1, TrackPool.Count).Select(level => Tile(menu, level).Follows(it =>
        {
            it.Shown = PageOf(level) == open;
            it.IsSelected = level == Medals.Next;
        })));
        return page;
    }

    static int PageOf(int level) => (level - 1) / PageSize + 1;

    static TrackButton Tile(ClassicMenu menu, int level)
    {
        var i = (level - 1) % PageSize;
        return new($"Level{level}", () => menu.PlayLevel(level))
        {
            Track = TrackPool.Level(level), At = new((i % 5 - 2) * 264, 820 - i / 5 * 500), Size = new(220, 430),
            Children =
            {
                new Label("", $"{level}") { At = new(0, -250), Height = Look.Small, OnGround = true },
                new Marble($"medal{level}") { At = new(62, -165), Size = new(110) }.Follows(it =>
                {
                    it.Shown = Medals.Of(level) > 0;
                    it.Wear(Medals.Skin(Medals.Of(level)));
                }),
            },
        };
    }
}
