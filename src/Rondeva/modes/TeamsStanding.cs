using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Modes;

/// <summary>A plate for each team still racing, with its marbles that are through. The leading team climbs to the top.</summary>
sealed class TeamsStanding(TeamsCommand driver) : Component
{
    const float Row = 132;

    /// <summary>Of the wall, so that no marble rolls behind a plate.</summary>
    const float Width = 76;

    readonly Panel[] plates = [.. Enumerable.Range(1, Mode.TeamCount).Select(Plate)];

    /// <summary>Equals keep their places, so that the plates don't dance.</summary>
    int[] order = [.. Enumerable.Range(1, Mode.TeamCount)];

    static Panel Plate(int team) => new()
    {
        Size = new(Width, Row - 16), Corner = 28, Colour = TeamColours.Of(team), TakesPointer = false,
        Children = { new Label("ScoreText" + team) { Height = Look.Body, Width = Width - 8, Colour = TeamColours.TextOn(team) } },
    };

    public override void Created() => Node.Children.AddRange(plates);

    public override void Frame()
    {
        order = [.. order.OrderByDescending(driver.Through)];
        var place = 0;
        foreach (var team in order)
        {
            var plate = plates[team - 1];
            plate.Shown = driver.Field.Any(slot => slot.Team == team);
            if (!plate.Shown)
                continue;
            ((Label)plate.Children[0]).Text = $"{driver.Through(team)}";
            var wanted = new Vector2(-680, 1180 - Row * place++);
            plate.At = plate.At == default ? wanted : Vector2.Lerp(plate.At, wanted, Math.Min(1, Clock.RealDelta * 8));
        }
    }
}
