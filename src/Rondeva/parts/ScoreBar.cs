using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>Somebody on the score bar.</summary>
public sealed record Scorer(string Name, Func<int> Score)
{
    /// <summary>Shown above the number.</summary>
    public Func<Racer?>? Face { get; init; }

    /// <summary>Of a team, or a warning.</summary>
    public Func<Colour?>? Colour { get; init; }

    /// <summary>Stands on the plate instead of the score alone, and makes it larger.</summary>
    public Func<string>? Text { get; init; }

    /// <summary>Is the player's, and stands out.</summary>
    public bool IsOwn { get; init; }

    /// <summary>Whoever is out leaves the bar.</summary>
    public Func<bool> IsIn { get; init; } = () => true;

    /// <summary>Has just scored.</summary>
    public Func<bool> IsShining { get; init; } = () => false;
}

/// <summary>A plate for everybody who scores, beside the track where no marble rolls. The leader climbs to the top and wears a crown.</summary>
public sealed class ScoreBar : Component
{
    /// <summary>Less than the wall, so that no marble rolls behind a plate. Faces are as wide as the wall itself.</summary>
    const float Width = 76, Face = 80, Corner = 28;

    /// <summary>So much larger is the leader's plate. It reaches over the track, where marbles have passed.</summary>
    const float Grown = 1.75f;

    readonly (Scorer Scorer, Panel Plate, Marble Face, Label Number, Image Crown)[] plates;

    /// <summary>Equals keep their places, so that the plates don't dance, and the leader keeps the crown.</summary>
    int[] order;

    public ScoreBar(IEnumerable<Scorer> scorers)
    {
        plates = [.. scorers.Select(Plate)];
        order = [.. Enumerable.Range(0, plates.Length)];
    }

    static (Scorer, Panel, Marble, Label, Image) Plate(Scorer scorer)
    {
        var number = new Label(scorer.Name) { At = new(0, scorer.Face is null ? 0 : -33), Height = Look.Body, Width = Width - 26 };
        var plate = new Panel { Size = new(Width, scorer.Face is null ? 116 : 136), TakesPointer = false };
        var face = new Marble { At = new(0, 41), Size = new(Face) };
        var crown = new Image("", "crown") { At = new(0, scorer.Face is null ? 62 : 90), Size = new(54) };
        plate.Children.AddRange([number, face, crown]);
        return (scorer, plate, face, number, crown);
    }

    /// <summary>While plates change places, the player's passes in front of the others.</summary>
    public override void Created() => Node.Children.AddRange(plates.OrderBy(plate => plate.Scorer.IsOwn).Select(plate => plate.Plate));

    public override void Frame()
    {
        order = [.. order.OrderByDescending(place => plates[place].Scorer.Score())];
        var corner = Scene.CanvasSize / 2 - new Vector2(2, 50);
        var (y, isFirst) = (corner.Y, true);
        foreach (var (scorer, plate, face, number, crown) in order.Select(place => plates[place]))
        {
            plate.Shown = scorer.IsIn();
            if (!plate.Shown)
                continue;
            plate.Mark(scorer.IsOwn, team: scorer.Colour?.Invoke());
            face.Wear(scorer.Face?.Invoke());
            number.Text = scorer.Text?.Invoke() ?? $"{scorer.Score()}";
            number.Colour = scorer.IsShining() ? Look.Gold : Look.TextOn(plate.Colour ?? Look.Panel);
            crown.Shown = isFirst && scorer.Score() > 0;
            var size = crown.Shown || scorer.Text is not null ? Grown : 1;
            // The crown has its place above.
            y -= crown.Shown ? 50 : 0;
            var wanted = new Vector2(Width / 2 * size - corner.X, y - plate.Size.Y / 2 * size);
            var haste = plate.At == default ? 1 : Math.Min(1, Clock.RealDelta * 8);
            (plate.At, plate.Scale) = (Vector2.Lerp(plate.At, wanted, haste), Vector2.Lerp(plate.Scale, new(size), haste));
            plate.Corner = Corner * plate.Scale.X;
            // Heads stand out of their plates.
            y -= plate.Size.Y * size + (scorer.Face is null ? 16 : 36);
            isFirst = false;
        }
    }
}
