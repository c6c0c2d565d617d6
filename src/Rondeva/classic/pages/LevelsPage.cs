using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Forty levels, with the medals that were won. The next one to try stands out.</summary>
static class LevelsPage
{
    public static Group Build(ClassicMenu menu)
    {
        // Whoever comes back from a level finds it again.
        var seen = menu.Page == ClassicPage.Levels ? menu.Mode.Rule.Value : Medals.Next;
        int PageOf(int level) => TrackWall.PageOf(level, menu.Scene);
        var page = new Group("ClassicLevelsUI")
        {
            Children =
            {
                Kit.Header("Levels", "ClassicLevelsBack", menu.Back),
                Kit.Turner("LevelsPrevious", "LevelsNext", () => PageOf(seen), () => PageOf(TrackPool.Count), turned => seen = TrackWall.FirstOn(turned, menu.Scene)).AtFoot(Look.Touch),
            },
        };
        page.Children.AddRange(Enumerable.Range(1, TrackPool.Count).Select(level => Tile(menu, level).Follows(it =>
        {
            it.Shown = PageOf(level) == PageOf(seen);
            it.IsSelected = level == Medals.Next;
        })));
        return page;
    }

    static TrackButton Tile(ClassicMenu menu, int level)
    {
        const float beneath = 26;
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
            var room = Spread.On(it.Scene!)?.Above(Look.Touch) ?? Spread.Across(it.Scene!, 1035, -921);
            var cell = TrackWall.Cell(level, it.Scene!, room, 44);
            (it.At, it.Size) = (cell.At + new Vector2(0, beneath / 2), cell.Size - new Vector2(0, beneath));
        });
    }
}
