using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>Somebody on the score bar.</summary>
public sealed record Scorer(string Name, Func<int> Score)
{
    /// <summary>Shown above the number.</summary>
    public Racer? Face { get; init; }

    /// <summary>Of a team.</summary>
    public Colour? Colour { get; init; }

    /// <summary>So many points win. Told where nothing else on the screen does.</summary>
    public int? Target { get; init; }

    /// <summary>Is the player's, and stands out.</summary>
    public bool IsOwn { get; init; }

    /// <summary>Whoever is out leaves the bar.</summary>
    public Func<bool> IsIn { get; init; } = () => true;

    /// <summary>Has just scored.</summary>
    public Func<bool> IsShining { get; init; } = () => false;
}

/// <summary>A plate for everybody who scores, beside the track where no marble rolls. The leader climbs to the top.</summary>
public sealed class ScoreBar : Component
{
    /// <summary>Less than the wall, so that no marble rolls behind a plate. Faces are as wide as the wall itself.</summary>
    const float Width = 76, Face = 80;

    readonly (Scorer Scorer, Panel Plate, Label Number)[] plates;

    /// <summary>Equals keep their places, so that the plates don't dance.</summary>
    int[] order;

    public ScoreBar(IEnumerable<Scorer> scorers)
    {
        plates = [.. scorers.Select(Plate)];
        order = [.. Enumerable.Range(0, plates.Length)];
    }

    static (Scorer, Panel, Label) Plate(Scorer scorer)
    {
        var number = new Label(scorer.Name) { At = new(0, scorer.Face is null ? 0 : -33), Height = Look.Body, Width = Width - 26 };
        var plate = new Panel { Size = new(Width, scorer.Face is null ? 116 : 136), Corner = 28, TakesPointer = false, Children = { number } };
        plate.Mark(scorer.IsOwn, team: scorer.Colour);
        if (scorer.Face is { } face)
            plate.Children.Add(new Marble { At = new(0, 41), Size = new(Face) }.Wearing(face));
        return (scorer, plate, number);
    }

    /// <summary>While plates change places, the player's passes in front of the others.</summary>
    public override void Created() => Node.Children.AddRange(plates.OrderBy(plate => plate.Scorer.IsOwn).Select(plate => plate.Plate));

    public override void Frame()
    {
        order = [.. order.OrderByDescending(place => plates[place].Scorer.Score())];
        var corner = Scene.CanvasSize / 2 - new Vector2(40, 50);
        var y = corner.Y;
        foreach (var (scorer, plate, number) in order.Select(place => plates[place]))
        {
            plate.Shown = scorer.IsIn();
            if (!plate.Shown)
                continue;
            number.Text = scorer.Target is { } target ? $"{scorer.Score()}/{target}" : $"{scorer.Score()}";
            number.Colour = scorer.IsShining() ? Look.Gold : Look.TextOn(plate.Colour ?? Look.Panel);
            var wanted = new Vector2(-corner.X, y - plate.Size.Y / 2);
            plate.At = plate.At == default ? wanted : Vector2.Lerp(plate.At, wanted, Math.Min(1, Clock.RealDelta * 8));
            // Heads stand out of their plates.
            y -= plate.Size.Y + (scorer.Face is null ? 16 : 36);
        }
    }
}
