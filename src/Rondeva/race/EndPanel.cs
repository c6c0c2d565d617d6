using System.Globalization;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Race;

/// <summary>The end of a race or of the game: the winner, the reward, and where to go from here.</summary>
public sealed class EndPanel : Component
{
    const float Width = 1180;
    const float Face = 500;
    const float Crown = 140;

    /// <summary>Sizes of the buttons: the one thing to do next, and the others.</summary>
    public static readonly System.Numerics.Vector2 FirstWay = new(900, 176), Way = new(900, 150);

    readonly Panel card = new("EndCard") { Size = new(Width, 0), Corner = 72 };
    readonly Label text = new("winText") { Height = 96, Width = Width - 140 };
    readonly Group result = new("Result");
    readonly Label note = new("noteText") { Height = 64, Width = Width - 140, Colour = Look.SoftText };
    readonly Marble loser = new("LoserSkin") { At = new(-270, 0), Size = new(150) };
    readonly Group winner = new("Winner");
    readonly Image glow = new("", "ui_glow") { Size = new(1100), Tint = Look.Gold.Fade(0.5f) };
    readonly Marble skin = new("FinishSkin") { Size = new(Face) };
    readonly Marble[] mates = [.. Enumerable.Range(0, 4).Select(Mate)];
    readonly Image crown = new("", "crown") { Size = new(230) };
    readonly Label name = new("FinishName") { Height = Look.Heading, Width = Width - 140, Size = new(Width, 90) };
    readonly Group pay = new("Reward") { Size = new(Width, 190) };
    readonly Label reward = new("emeraldText") { Height = Look.Heading, Width = Width - 340, At = new(70, 40) };
    readonly Label balance = new("BalanceText") { Height = Look.Body, Colour = Look.SoftText, At = new(70, -60) };
    Ending ending = new("");
    float counted;

    EndPanel()
    {
        winner.Children.AddRange([glow, mates[2], mates[3], mates[0], mates[1], skin, crown]);
        pay.Children.AddRange([new Image("emeraldIcon", "emerald") { At = new(-350, 0), Size = new(150) }, reward, balance]);
        result.Children.AddRange([loser, note]);
        // The glow lies behind the texts.
        card.Children.AddRange([winner, text, name, result, pay]);
    }

    /// <summary>By turns on the left and on the right, and smaller further out.</summary>
    static Marble Mate(int place) => new() { At = new((place % 2 * 2 - 1) * (place < 2 ? 290 : 450), place < 2 ? -100 : -140), Size = new(place < 2 ? 300 : 200) };

    public static Group New(RaceControls controls)
    {
        var panel = new EndPanel();
        return new Group("FinishUI")
        {
            Parts = { panel },
            Children = { new Shade(), new Confetti().Follows(paper => paper.Shown = panel.ending.IsMerry), panel.card },
        }.Follows(all => all.Shown = controls.View == View.End);
    }

    public void Show(Ending shown)
    {
        foreach (var way in ending.Ways)
            way.Remove();
        ending = shown;
        card.Children.AddRange(ending.Ways);
        text.Text = shown.Text;
        note.Text = shown.Note;
        text.Size = new(Width, High(text));
        loser.Wear(shown.Loser);
        note.At = new(shown.Loser is null ? 0 : 70, 0);
        result.Size = new(Width, shown.Loser is null ? High(note) : loser.Size.Y);
        var face = shown.Winner ?? shown.Face;
        skin.Wear(face);
        name.Text = shown.WinnerName ?? face?.Name ?? "";
        var height = Face + (shown.Winner is null ? 0 : Crown);
        winner.Size = new(Width, height);
        skin.At = glow.At = new(0, (Face - height) / 2);
        crown.At = skin.At + new System.Numerics.Vector2(0, Face / 2 + 5);
        crown.Shown = glow.Shown = shown.Winner is not null;
        for (var i = 0; i < mates.Length; i++)
            mates[i].Wear(shown.Mates.ElementAtOrDefault(i));
        Tell();
        Arrange();
        // Only the winner jumps: buttons stand still, so that a quick press doesn't miss them.
        card.StopMotions();
        card.Animate(0.5f, part => (card.Cover, skin.Scale) = (Math.Min(1, part * 3), new(0.3f + 0.7f * Motions.Spring(part))), true);
        counted = Player.gemsCount - shown.Reward;
    }

    static float High(Label label) => label.Height * 1.23f * label.Text.Split('\n').Length;

    /// <summary>The balance goes up in front of the player's eyes.</summary>
    public override void Frame()
    {
        counted = Math.Min(Player.gemsCount, counted + ending.Reward * Clock.RealDelta);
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
        foreach (var way in ending.Ways.Where(way => way.Name == button))
            way.Remove();
        ending = ending with { Ways = [.. ending.Ways.Where(way => way.Name != button)] };
        Arrange();
    }

    void Tell() => reward.Text = $"You got {Number(ending.Reward)} {(ending.Reward == 1 ? "emerald" : "emeralds")}";

    static string Number(float emeralds) => emeralds.ToString("F2", CultureInfo.InvariantCulture);

    /// <summary>All in one column, or on a lying screen with the marble beside it.</summary>
    void Arrange()
    {
        (text.Shown, name.Shown, result.Shown, winner.Shown, pay.Shown) = (text.Text != "", name.Text != "", note.Text != "", (ending.Winner ?? ending.Face) is not null, ending.Reward > 0 || ending.TellsReward);
        var rows = new Control[] { text, winner, name, result, pay }.Where(row => row.Shown).Concat(ending.Ways);
        if (!Scene.Lying || !winner.Shown)
        {
            card.Size = card.Size with { X = Width };
            card.Stack(rows);
            return;
        }
        card.Stack(rows.Where(row => row != winner), Width / 2 - 60);
        card.Size = new(2 * Width - 120, Math.Max(card.Size.Y, winner.Size.Y + 160));
        winner.At = new(60 - Width / 2, 0);
    }
}
