using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>A box for each of up to four teams, on the walls beside the track and in the order of their start places: which marbles it still has, and how many are through.</summary>
sealed class TeamBoxes(TeamsCommand race)
{
    const float Width = 66, Cell = 64, Head = 72;

    /// <summary>Below the buttons on the right, and as far down on the left.</summary>
    const float Top = 460, Gap = 30;

    IReadOnlyList<Racer> drawn = [];

    public void Fill(Group boxes)
    {
        boxes.Shown = race.Controls.View is View.Race or View.Finish;
        if (drawn == race.Field)
            return;
        drawn = race.Field;
        boxes.Children.Clear();
        var corner = Scenes.Current.CanvasSize / 2 - new Vector2(40, Top);
        var full = Head + Cell * race.Setup.Marbles + Gap;
        for (var team = 1; team <= race.Setup.Teams; team++)
            if (drawn.Any(racer => racer.Team == team))
                boxes.Children.Add(Box(team, new(team is 1 or 4 ? -corner.X : corner.X, corner.Y - (team <= 2 ? 0 : full))));
    }

    Panel Box(int team, Vector2 top)
    {
        Racer[] left = [.. drawn.Where(racer => racer.Team == team).OrderBy(racer => racer.Number)];
        var height = Head + Cell * left.Length + 8;
        var box = new Panel("Team" + team) { At = top - new Vector2(0, height / 2), Size = new(Width, height), Corner = 28, TakesPointer = false };
        box.Mark(team == 1 && !race.IsWatched, team: TeamColours.Of(team));
        box.Children.Add(new Label("ScoreText" + team)
        {
            At = new(0, height / 2 - Head / 2), Height = Look.Body, Width = Width - 12, Colour = TeamColours.TextOn(team),
        }.Follows(it => it.Text = $"{race.ThroughOf(team)}"));
        box.Children.Add(new Image("", "crown") { At = new(0, height / 2 + 22), Size = new(76) }
            .Follows(it => it.Shown = race.ThroughOf(team) > 0 && race.ThroughOf(team) == Enumerable.Range(1, race.Setup.Teams).Max(race.ThroughOf)));
        foreach (var (place, racer) in left.Index())
            box.Children.Add(new Marble($"Team{team}Skin") { At = new(0, height / 2 - Head - Cell * (place + 0.5f)), Size = new(Cell - 10), TakesPointer = false }.Wearing(racer)
                .Follows(it => it.Ring = race.LastPlaceOf(racer) > 0 ? Colour.White : null));
        return box;
    }
}
