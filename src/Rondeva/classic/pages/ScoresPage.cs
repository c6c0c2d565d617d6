using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>A wall of trophies: the best scores kept on this machine. All editions share them.</summary>
static class ScoresPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicScores")
        {
            Fold = 30, Rows = 1080,
            Children =
            {
                Kit.Header("Best scores", "ClassicScoresBack", menu.Back),
                new Panel
                {
                    At = new(0, 870), Size = new(Kit.Width, 380), Corner = 72,
                    Children =
                    {
                        new Marble { At = new(-440, 0), Size = new(300) }.Wearing(new(0, Medals.Skin(3), Looks.NoEyes, default)),
                        new Label("", "Levels") { At = new(-230, 50), Height = Look.Heading, Align = Align.Left },
                        new Label("", "gold medals") { At = new(-230, -50), Colour = Look.SoftText, Align = Align.Left },
                        Plate(Edition.All[0][Kind.Levels], new(440, 0), 1.6f),
                    },
                },
                new Label("", "games won") { At = new(0, 590), OnGround = true },
            },
        };
        page.Children.AddRange(ModeTile.Grid(540, mode => new(mode) { Children = { Plate(mode, new(125, 170)) } }));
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
