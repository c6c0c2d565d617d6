using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The best scores kept on this machine, board by board. All editions share them.</summary>
static class ScoresPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicScores") { Children = { Pieces.Header("Best scores", "ClassicScoresBack", menu.Back) } };
        var rows = Edition.All[0].Modes.Select(Row).ToArray();
        Columns.Under(1050, rows);
        page.Children.AddRange(rows);
        return page;
    }

    static Panel Row(ClassicMode mode) => new()
    {
        Size = new(Pieces.Width, 190),
        Children =
        {
            mode.Kind == Kind.Levels ? new Marble { At = new(-540, 0), Size = new(150) }.Wearing(new(0, Medals.Skin(3), Looks.NoEyes, default)) : new Image("", mode.Picture) { At = new(-540, 0), Size = new(160) },
            new Label("", mode.Name) { At = new(-420, 0), Width = 560, Align = Align.Left },
            new Label("", mode.WinsKey is null ? "gold medals" : "games won") { At = new(400, 0), Height = Look.Small, Colour = Look.SoftText, Align = Align.Right },
            new Label("Score" + mode.Kind) { At = new(592, 0), Height = Look.Heading, Colour = Look.Gold, Align = Align.Right }.Follows(it => it.Text = $"{Best(mode)}"),
        },
    };

    /// <summary>Games that were won before there were boards count too.</summary>
    static long Best(ClassicMode mode) => Math.Max(Leaderboard.Scores(mode.Board).FirstOrDefault(), mode.WinsKey is { } key ? Settings.GetInt(key) : Medals.Gold);
}
