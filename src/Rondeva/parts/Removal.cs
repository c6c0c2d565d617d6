using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Parts;

/// <summary>Asks before something is thrown away.</summary>
public sealed class Removal
{
    readonly Label question = new("RemoveText") { Height = Look.Heading, Size = new(900, 110), Width = 960 };
    readonly Label result = new("RemoveResult") { Height = Look.Small, Size = new(900, 60), Width = 980, Colour = Look.SoftText };
    readonly Sight sight = new() { Size = new(900, 620) };
    Action? remove;

    public Removal()
    {
        var card = new Panel("RemoveCard") { Size = new(1100, 0), Corner = 72 };
        Control[] rows =
        [
            sight, question, result,
            new Button("RemoveClick", "Throw it away", "icon_trash")
            {
                Size = new(900, 150), Colour = Look.Danger, Pressed = { () => remove?.Invoke(), () => remove = null },
            },
            new Button("KeepClick", "Keep it", "icon_back") { IsWayOut = true, Size = new(900, 150), Pressed = { Keep } },
        ];
        card.Children.AddRange(rows);
        card.Follows(it =>
        {
            it.Stack(rows.Where(row => row != result || result.Text != ""));
        });
        Card = new Group("RemoveUI") { Children = { new Shade(), card } }.Follows(it => it.Shown = remove is not null);
    }

    public Group Card { get; }

    /// <param name="text">The question.</param>
    /// <param name="after">What else will change.</param>
    /// <param name="show">Draws what it is about, round a place and so high.</param>
    /// <param name="then">Throws it away.</param>
    public void Ask(string text, string after, Action<Painter, Vector2, float> show, Action then) =>
        (question.Text, result.Text, sight.Show, remove) = (text, after, show, then);

    /// <summary>Nothing is thrown away.</summary>
    public void Keep() => remove = null;

    sealed class Sight : Control
    {
        public Action<Painter, Vector2, float>? Show { get; set; }

        public override void Draw(Painter painter) => Show?.Invoke(painter, Position, Size.Y * WorldScale.Y);
    }
}
