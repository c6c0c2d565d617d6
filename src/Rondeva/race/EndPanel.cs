using System.Globalization;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>The end of a race or of the game: the winner, the reward, and where to go from here.</summary>
public sealed class EndPanel : Component
{
    const float Width = 1180;
    const float Marble = 500;
    const float Crown = 140;

    readonly Panel card = new("EndCard") { Size = new(Width, 0), Corner = 72 };
    readonly Control[] rows;
    readonly Label text = new("winText") { Height = 96, Width = Width - 140 };
    readonly Label note = new("noteText") { Height = 96, Width = Width - 140 };
    readonly Group winner;
    readonly Image glow = new("", "ui_glow") { At = new(0, -Crown / 2), Size = new(1100), Tint = Look.Gold.Fade(0.5f) };
    readonly Portrait skin = new("FinishSkin") { Size = new(Marble) };
    readonly Portrait[] mates = [.. Enumerable.Range(0, 4).Select(Mate)];
    readonly Image crown = new("", "crown") { At = new(0, Marble / 2 + 5), Size = new(230) };
    readonly Label reward = new("emeraldText") { Height = Look.Heading, Width = Width - 340, At = new(70, 40) };
    readonly Label balance = new("BalanceText") { Height = Look.Body, Colour = Look.SoftText, At = new(70, -60) };
    Ending ending = new("");
    float counted;

    EndPanel(IEnumerable<Button> buttons)
    {
        winner = new("Winner") { Children = { glow, mates[2], mates[3], mates[0], mates[1], skin, crown } };
        rows =
        [
            text,
            note,
            winner,
            new Group("Reward")
            {
                Size = new(Width, 190),
                Children = { new Image("emeraldIcon", "emerald") { At = new(-350, 0), Size = new(150) }, reward, balance },
            },
            .. buttons,
        ];
        // The glow lies behind the texts.
        card.Children.AddRange([winner, .. rows.Where(row => row != winner)]);
    }

    /// <summary>By turns on the left and on the right, and smaller further out.</summary>
    static Portrait Mate(int place) => new() { At = new((place % 2 * 2 - 1) * (place < 2 ? 290 : 450), place < 2 ? -140 : -180), Size = new(place < 2 ? 300 : 200) };

    /// <summary>The buttons stand below each other in this order; an ending names those that are seen.</summary>
    public static Group New(RaceControls controls, params Button[] buttons)
    {
        var panel = new EndPanel(buttons);
        return new Group("FinishUI")
        {
            Parts = { panel },
            Children = { new Shade(), new Confetti().Follows(paper => paper.Shown = panel.ending is { Winner: not null, Note: "" }), panel.card },
        }.Follows(all => all.Shown = controls.View == View.End);
    }

    public void Show(Ending shown)
    {
        ending = shown;
        text.Text = shown.Text;
        note.Text = shown.Note;
        foreach (var label in new[] { text, note })
            label.Size = new(Width, 118 * label.Text.Split('\n').Length);
        skin.Wear(shown.Winner);
        var isCrowned = crown.Shown = glow.Shown = shown.Note == "";
        winner.Size = new(Marble, isCrowned ? Marble + Crown : Marble);
        skin.At = new(0, isCrowned ? -Crown / 2 : 0);
        for (var i = 0; i < mates.Length; i++)
        {
            mates[i].Shown = i < shown.Mates.Count;
            if (mates[i].Shown)
                mates[i].Wearing(shown.Mates[i]);
        }
        Tell();
        Arrange();
        // Only the winner jumps: buttons stand still, so that a quick press doesn't miss them.
        card.StopMotions();
        card.Animate(0.5f, part => (card.Cover, skin.Scale) = (Math.Min(1, part * 3), new(0.3f + 0.7f * Motions.Spring(part))), true);
        counted = MainMenu.gemsCount - shown.Reward;
    }

    /// <summary>The balance goes up in front of the player's eyes.</summary>
    public override void Frame()
    {
        counted = Math.Min(MainMenu.gemsCount, counted + ending.Reward * Clock.RealDelta);
        balance.Text = "Balance: " + Number(counted);
    }

    /// <summary>The reward has grown.</summary>
    public void Raise(float more)
    {
        ending = ending with { Reward = ending.Reward + more };
        Tell();
        reward.Animate(0.5f, part => reward.Scale = new(1 + 0.3f * (1 - part)), true);
    }

    /// <summary>Takes a button away.</summary>
    public void Withdraw(string button)
    {
        ending = ending with { Buttons = [.. ending.Buttons.Where(name => name != button)] };
        Arrange();
    }

    void Tell() => reward.Text = $"You got {Number(ending.Reward)} {(ending.Reward == 1 ? "emerald" : "emeralds")}";

    static string Number(float emeralds) => emeralds.ToString("F2", CultureInfo.InvariantCulture);

    void Arrange()
    {
        foreach (var row in rows)
            row.Shown = row.Name switch
            {
                "Winner" => ending.Winner is not null,
                "winText" => ending.Text != "",
                "noteText" => ending.Note != "",
                "Reward" => ending.Reward > 0,
                _ => ending.Buttons.Contains(row.Name),
            };
        card.Stack(rows.Where(row => row.Shown));
    }
}
