using System.Numerics;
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
            Children =
            {
                Kit.Header("Levels", "ClassicLevelsBack", menu.Back),
                Kit.Turner("LevelsPrevious", "LevelsNext", () => open, () => PageOf(TrackPool.Count), turned => open = turned).AtFoot(Look.Touch),
            },
        };
        page.Children.AddRange(Enumerable.Range(1, TrackPool.Count).Select(level => Tile(menu, level).Follows(it =>
        {
            it.Shown = PageOf(level) == open;
            it.IsSelected = level == Medals.Next;
        })));
        return page.Follows(Spread.Open);
    }

    static int PageOf(int level) => (level - 1) / PageSize + 1;

    static TrackButton Tile(ClassicMenu menu, int level)
    {
        const float beneath = 26;
        var i = (level - 1) % PageSize;
        var tile = new TrackButton($"Level{level}", () => menu.PlayLevel(level)) { Track = TrackPool.Level(level) };
        tile.Children.AddRange(
        [
            new Label("", $"{level}") { Height = Look.Small, OnGround = true }.Follows(it => it.At = new(0, -tile.Size.Y / 2 - 35)),
            new Marble($"medal{level}") { Size = new(110) }.Follows(it =>
            {
                it.At = new Vector2(-48, 50) + tile.Size / 2 * new Vector2(1, -1);
                it.Shown = Medals.Of(level) > 0;
                it.Wear(Medals.Skin(Medals.Of(level)));
            }),
        ]);
        return tile.Follows(it =>
        {
            var cells = Spread.On(it.Scene!) is { } open ? open.Above(Look.Touch).Cells(PageSize, 10, 44) : new Area(new(0, 57), new(1276, 1956)).Cells(PageSize, 5, 44);
            var cell = cells.ElementAt(i);
            (it.At, it.Size) = (cell.At + new Vector2(0, beneath / 2), cell.Size - new Vector2(0, beneath));
        });
    }
}
