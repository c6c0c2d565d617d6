using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Modes;

/// <summary>A plate for everybody who scores, side by side. They never change places. Whoever leads wears a crown, and whoever is out fades.</summary>
public static class ScoreRow
{
    const float Wide = 172;

    public static IEnumerable<Control> Of(IReadOnlyList<Scorer> scorers) => scorers.Select((scorer, i) =>
    {
        var number = new Label(scorer.Name) { At = new(38, 0), Width = 80 };
        var crown = new Image("", "crown") { At = new(-40, 40), Size = new(62) };
        var plate = new Panel
        {
            At = new((i - (scorers.Count - 1) / 2f) * (Wide + 12) - 40, PitchScreen.Top), Size = new(Wide, 92), Corner = 46, HasShadow = false,
            TakesPointer = false,
            Children = { new Marble { At = new(-40, 0), Size = new(74) }.Wearing(scorer.Face!()!), crown, number },
        };
        return plate.Follows(it =>
        {
            number.Text = $"{scorer.Score()}";
            crown.Shown = scorer.Score() > 0 && scorer.Score() == scorers.Max(other => other.Score());
            number.Colour = crown.Shown ? Look.Gold : null;
            it.Scale = new(crown.Shown ? 1.12f : 1);
            it.Cover = scorer.IsIn() ? 1 : 0.35f;
            it.Mark(scorer.IsOwn, Look.Field.Fade(0.9f), scorer.IsShining() ? Look.Gold.Darker(0.2f) : null);
        });
    });
}
