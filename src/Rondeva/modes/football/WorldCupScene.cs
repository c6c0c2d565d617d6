using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

public static class WorldCupScene
{
    const float RowHeight = 176;

    public static void Build(Scene scene, Setup setup)
    {
        var match = new WorldCupCommand(setup);
        Scoreboard.Build(scene, match, Tables(match));
    }

    /// <summary>The group and the tree of the last sixteen, one at a time.</summary>
    static Group Tables(WorldCupCommand match)
    {
        var group = new Group("TableGroup");
        for (var row = 0; row < Nations.GroupSize; row++)
            group.Children.Add(Row(match, row));
        // It fills the card: title and button stand where it is empty.
        static Racer RacerOf(int nation) => new(nation, Nations.All[nation], Looks.NoEyes, Colour.White);
        var tree = new Bracket(() => match.Cup.PlayOff, RacerOf) { Size = new(2220, 1290) };
        return new Group("TableUI")
        {
            Children =
            {
                new Shade(),
                new Panel("TableCard") { Corner = 72 }.Follows(it => it.Size = match.IsTreeOpen ? new(2400, 1360) : new(1340, 1160)),
                new Label { Height = Look.Title }.Follows(it =>
                {
                    it.Text = match.IsTreeOpen ? "Play-offs" : $"Group {match.Cup.Group}";
                    it.At = new(0, match.IsTreeOpen ? 590 : 470);
                }),
                group.Follows(it => it.Shown = !match.IsTreeOpen),
                new Group("TablePlayOff") { Children = { tree } }.Follows(it => it.Shown = match.IsTreeOpen),
                new Button("BackButton", "Back", "icon_back") { IsWayOut = true, Size = new(760, 150), Pressed = { match.BackClick } }
                    .Follows(it => it.At = new(0, match.IsTreeOpen ? -560 : -460)),
            },
        }.Follows(it => it.Shown = match.Controls.View == View.Info);
    }

    static Panel Row(WorldCupCommand match, int row)
    {
        var marble = new Marble("groupmarblesObjects") { At = new(-420, 0), Size = new(134) };
        var name = new Label { At = new(-320, 0), Width = 520, Align = Align.Left };
        var score = new Label("groupScoreList") { At = new(520, 0), Align = Align.Right };
        // The first two go on.
        var place = new Label("", $"{row + 1}") { At = new(-530, 0), Colour = row < 2 ? Look.Gold : Look.SoftText };
        return new Panel
        {
            At = new(0, 300 - row * RowHeight), Size = new(1180, RowHeight - 16), Corner = 44, HasShadow = false, TakesPointer = false,
            Children = { place, marble, name, score },
        }.Follows(it =>
        {
            var (nation, points) = match.Cup.Table[row];
            marble.Wear(Nations.All[nation]);
            (name.Text, score.Text) = (Looks.NameOf(Nations.All[nation]), $"{points} pts.");
            it.Mark(nation == match.Cup.Own, Look.Field);
        });
    }
}
