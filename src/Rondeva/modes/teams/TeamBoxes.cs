using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>
/// A box for each of up to four teams: which marbles it still has, and how many are through. They are on the walls beside
/// the track and in the order of their starts, or with their names beside the stage where a window has room.
/// </summary>
sealed class TeamBoxes(TeamsCommand race)
{
    /// <param name="Head">Height of the part with the score.</param>
    /// <param name="Cell">Room for a marble.</param>
    /// <param name="Across">Marbles in a row.</param>
    /// <param name="Score">Where it is from side to side, and how high.</param>
    /// <param name="Crown">From the middle of the upper edge. Where boxes stand close together it is beside them, so that it hides no marble.</param>
    sealed record Layout(float Width, float Head, float Cell, int Across, (float X, float Height) Score, Vector2 Crown)
    {
        public float HeightOf(int marbles) => Head + Cell * ((marbles + Across - 1) / Across) + 8;
    }

    static readonly Layout onWall = new(66, 72, 64, 1, (0, Look.Body), new(0, 22)),
        beside = new(ScoreBar.Wide, 124, 108, 6, (260, Look.Heading), new(-408, -62));

    /// <summary>Below the buttons on the right, and as far down on the left.</summary>
    const float Top = 460;

    const float Gap = 30;

    static Layout LayoutIn(Scene scene) => ScoreBar.HasRoom(scene) ? beside : onWall;

    public Group Build() => new Group("ScoreUI").Follows(it => it.Shown = race.Controls.View is View.Race or View.Finish)
        .Fills(it => (race.Field, LayoutIn(it.Scene!), it.Scene!.CanvasSize), Fill);

    void Fill(Group boxes)
    {
        var (scene, layout) = (boxes.Scene!, LayoutIn(boxes.Scene!));
        var corner = scene.CanvasSize / 2 - new Vector2(40, Top);
        var (full, top) = (onWall.HeightOf(race.Setup.Marbles) + Gap, scene.CanvasSize.Y / 2 - 50);
        for (var team = 1; team <= race.Setup.Teams; team++)
        {
            Racer[] left = [.. race.Field.Where(racer => racer.Team == team).OrderBy(racer => racer.Number)];
            if (left.Length == 0)
                continue;
            boxes.Children.Add(Box(team, left, layout, layout == onWall
                ? new(team is 1 or 4 ? -corner.X : corner.X, corner.Y - (team <= 2 ? 0 : full))
                : new(ScoreBar.Middle(scene), top)));
            top -= layout.HeightOf(left.Length) + Gap;
        }
    }

    Panel Box(int team, Racer[] left, Layout layout, Vector2 top)
    {
        var height = layout.HeightOf(left.Length);
        var (colour, middle) = (TeamColours.TextOn(team), (height - layout.Head) / 2);
        var box = new Panel("Team" + team) { At = top - new Vector2(0, height / 2), Size = new(layout.Width, height), Corner = 28, TakesPointer = false };
        box.Mark(team == 1 && !race.IsWatched, team: TeamColours.Of(team));
        if (layout == beside)
            box.Children.Add(new Label("", race.Setup.NameOf(team).Full) { At = new(-310, middle), Width = 470, Colour = colour, Align = Align.Left });
        box.Children.Add(new Label("ScoreText" + team)
        {
            At = new(layout.Score.X, middle), Height = layout.Score.Height, Width = layout.Width - 12, Colour = colour,
        }.Follows(it => it.Text = $"{race.ThroughOf(team)}"));
        box.Children.Add(new Image("", "crown") { At = layout.Crown + new Vector2(0, height / 2), Size = new(76) }
            .Follows(it => it.Shown = race.ThroughOf(team) > 0 && race.ThroughOf(team) == Enumerable.Range(1, race.Setup.Teams).Max(race.ThroughOf)));
        foreach (var (i, racer) in left.Index())
        {
            var at = new Vector2(i % layout.Across - (layout.Across - 1) / 2f, -i / layout.Across - 0.5f) * layout.Cell;
            box.Children.Add(new Marble($"Team{team}Skin")
            {
                At = at + new Vector2(0, height / 2 - layout.Head), Size = new(layout.Cell - 10), TakesPointer = false,
            }.Wearing(racer)
                .Follows(it => it.Ring = race.LastPlaceOf(racer) > 0 ? Colour.White : null));
        }
        return box;
    }
}
