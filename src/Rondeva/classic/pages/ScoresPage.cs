using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>A wall of trophies: the best scores kept on this machine. All editions share them.</summary>
static class ScoresPage
{
    public static Group Build(ClassicMenu menu)
    {
        var medal = new Marble().Wearing(new(0, Medals.Skin(3), Looks.NoEyes, default));
        var (title, text) = (new Label("", "Levels") { Height = Look.Heading }, new Label("", "gold medals") { Colour = Look.SoftText });
        var score = Plate(Edition.All[0][Kind.Levels], default, 1.6f);
        var page = new Group("ClassicScores")
        {
            Children =
            {
                Kit.Header("Best scores", "ClassicScoresBack", menu.Back),
                new Panel { Corner = 72, Children = { medal, title, text, score } }.Follows(it =>
                {
                    // On a page of its own the medal is large, and all stands below it.
                    var open = Spread.On(it.Scene!);
                    (it.At, it.Size) = open is { } all ? Area.Between(all.Top, all.Bottom) : Area.Between(1060, 680);
                    (medal.At, medal.Size) = open is null ? new Area(new(-440, 0), new(300)) : new Area(new(0, 190), new(780));
                    title.At = open is null ? new(-230, 50) : new(0, -290);
                    text.At = open is null ? new(-230, -50) : new(0, -385);
                    score.At = open is null ? new(440, 0) : new(0, -530);
                    title.Align = text.Align = open is null ? Align.Left : Align.Middle;
                }),
                new Label("", "games won") { At = new(0, 590), OnGround = true }.WhenOpen(open => new(Spread.Pitch, open.Top - 28)),
            },
        };
        page.Children.AddRange(ModeTile.Grid(540, 140, mode =>
        {
            var plate = Plate(mode, default);
            var tile = new ModeTile(mode) { Children = { plate } };
            plate.Follows(it => (it.At, it.Scale) = (new Vector2(0.305f, 0.415f) * tile.Size, tile.Size / 410));
            return tile;
        }));
        return page;
    }

    /// <summary>Golden once something was won.</summary>
    static Panel Plate(ClassicMode mode, Vector2 at, float scale = 1)
    {
        var score = new Label("Score" + mode.Kind) { Height = Look.Heading * scale };
        return new Panel { At = at, Size = new(190 * scale, 110 * scale), Corner = 55 * scale, Children = { score } }.Follows(it =>
        {
            var best = Best(mode);
            score.Text = $"{best}";
            (it.Colour, score.Colour) = best > 0 ? (Look.Gold, Look.DarkText) : (Look.Field, Look.SoftText);
        });
    }

    /// <summary>Games that were won before there were boards count too.</summary>
    static long Best(ClassicMode mode) =>
        Math.Max(Leaderboard.Scores(mode.Board).FirstOrDefault(), mode.WinsKey is { } key ? Settings.GetInt(key) : Medals.Gold);
}
