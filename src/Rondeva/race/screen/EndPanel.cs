using System.Globalization;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Race;

/// <summary>The end of a race or of the game: a marble on a card, what it has won, and where to go from here.</summary>
public sealed class EndPanel : Component
{
    const float Width = 1180;

    /// <summary>So far the marble reaches into the card that it stands on.</summary>
    const float Sunk = 130;

    /// <summary>Seconds until the emeralds of a win arrive.</summary>
    const float Flight = 0.8f;

    /// <summary>Sizes of the buttons: the one thing to do next, and the others.</summary>
    public static readonly Vector2 FirstWay = new(900, 176), Way = new(900, 150);

    readonly Shade shade = new();
    readonly Rays rays = new();
    readonly Panel card = new("EndCard") { Corner = 72 };
    readonly Headline text = new() { IsRaised = true };
    readonly Label note = new("noteText") { Height = 88 };
    readonly Marble loser = new("LoserSkin") { Size = new(150) };
    readonly Result result;
    readonly Podium winner = new();
    readonly Group foot = new() { Size = new(Width, Sunk - 60) };
    readonly Label name = new("FinishName") { Height = Look.Heading, Width = Width - 140, Size = new(Width, 90) };
    readonly Pips points = new() { Size = new(Width, 120) };
    readonly Group pay = new("Reward") { Size = new(Width, 190) };
    readonly Image emerald = new("emeraldIcon", "emerald") { At = new(-350, 0), Size = new(170) };
    readonly Label reward = new("emeraldText") { Height = Look.Heading, Width = Width - 340, At = new(70, 40) };
    readonly Label balance = new("BalanceText") { Height = Look.Body, Colour = Look.SoftText, At = new(70, -60) };
    readonly Purchase payout = new();
    Ending ending = new("");
    (bool IsWide, bool HasScores) room;
    double since, paid = double.NegativeInfinity;

    EndPanel()
    {
        pay.Children.AddRange([emerald, reward, balance]);
        result = new(loser, note);
        card.Children.AddRange([winner, text, name, result, points, pay, payout]);
    }

    public static Group New(RaceControls controls)
    {
        var panel = new EndPanel();
        return new Group("FinishUI")
        {
            Parts = { panel },
            Children = { panel.shade, panel.rays, new Confetti().Follows(paper => paper.Shown = panel.ending.IsMerry), panel.card },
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
        points.Show(shown.Points, shown.IsGood || shown.IsMerry);
        loser.Wear(shown.Loser);
        result.Size = new(Width, shown.Loser is null ? note.Height * 1.23f * note.Text.Split('\n').Length : loser.Size.Y);
        name.Text = shown.WinnerName ?? (shown.Winner ?? shown.Face)?.Name ?? "";
        winner.Show(shown, Width);
        // Somebody else's win shines too, but from afar.
        rays.Shown = shown.IsMerry || shown.IsGood || shown.Winner is not null;
        rays.Colour = shown.IsMerry ? Look.Gold : shown.IsGood ? Look.Emerald : Look.Gold.Fade(0.3f);
        shade.Colour = shown.IsMerry ? new(58, 26, 84, 238) : new(10, 9, 20, 205);
        card.Frame = shown.IsMerry ? Look.Gold : null;
        Tell();
        Arrange();
        // Only the winner jumps: buttons stand still, so that a quick press doesn't miss them.
        card.StopMotions();
        card.Animate(0.5f, part => (card.Cover, winner.Marble.Scale) = (Math.Min(1, part * 3), new(0.3f + 0.7f * Motions.Spring(part))), true);
        since = Clock.RealNow;
        if (shown.Reward > 0)
            Pay();
        Frame();
    }

    void Pay()
    {
        payout.Begin(5, winner.Marble, emerald);
        paid = Clock.RealNow;
    }

    public override void Frame()
    {
        if (room != Room)
            Arrange();
        var time = (float)(Clock.RealNow - since);
        winner.Move(time);
        // It pops up with the emeralds in it, so that it never tells less than there is.
        var landed = (float)(Clock.RealNow - paid) - Flight;
        (balance.Text, balance.Shown) = ("Balance: " + Number(Player.gemsCount), landed > 0);
        balance.Scale = new(Motions.Spring(Math.Clamp(landed * 3, 0, 1)));
        rays.At = winner.Marble.Position;
    }

    /// <summary>The reward has grown.</summary>
    public void Raise(float more)
    {
        ending = ending with { Reward = ending.Reward + more };
        Tell();
        Pay();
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

    /// <summary>Whether there is room beside the card, and scores stand in it.</summary>
    (bool, bool) Room => (Scene.Lying || Scene.HasTwoPages, Scene.Find<ScoreBar>() is { IsBeside: true });

    /// <summary>The marble stands on the card, below the headline. On a wide screen it has the left half for itself.</summary>
    void Arrange()
    {
        room = Room;
        var isWide = room.IsWide;
        points.Shown = ending.Points.Of > 1;
        (text.Shown, name.Shown, result.Shown) = (text.Text != "", name.Text != "", note.Text != "");
        pay.Shown = ending.Reward > 0 || ending.TellsReward;
        var isBeside = isWide && winner.Shown;
        foot.Shown = winner.Shown && !isBeside;
        text.Width = isWide ? Width - 120 : 1340;
        text.Height = !isWide ? 136 : text.Count > 2 ? 84 : 110;
        text.Size = new(Width, text.Height * 1.18f * text.Count);
        var rows = new Control[] { name, points, result, pay }.Where(row => row.Shown).Concat(ending.Ways);
        card.Size = new(Width, 0);
        card.Stack(isWide && text.Shown ? rows.Prepend(text) : foot.Shown ? rows.Prepend(foot) : rows);
        if (isBeside)
        {
            (card.At, winner.At) = (new(room.HasScores ? 690 : 620, 0), new(room.HasScores ? -1090 : -1250, 0));
            return;
        }
        winner.At = new(0, card.Size.Y / 2 - Sunk + winner.Size.Y / 2);
        var top = winner.Shown ? winner.At.Y + winner.Size.Y / 2 : card.Size.Y / 2;
        if (!isWide && text.Shown)
        {
            text.At = new(0, top + Look.Gap + text.Size.Y / 2);
            top += Look.Gap + text.Size.Y;
        }
        card.At = new(0, (card.Size.Y / 2 - top) / 2);
    }

    /// <summary>A long line, such as one with a long name, becomes two.</summary>
    sealed class Headline() : Label("winText")
    {
        const int Longest = 26;

        protected override string Lines => string.Join('\n', Text.Split('\n').Select(Halved));

        public int Count => Lines.Count(letter => letter == '\n') + 1;

        static string Halved(string line)
        {
            if (line.Length <= Longest || !line.Contains(' ', StringComparison.Ordinal))
                return line;
            var gap = Enumerable.Range(0, line.Length).Where(i => line[i] == ' ').MinBy(i => Math.Abs(2 * i - line.Length));
            return $"{line[..gap]}\n{line[(gap + 1)..]}";
        }
    }

    /// <summary>The marble and what is said about it stand in the middle together.</summary>
    sealed class Result : Control
    {
        const float Gap = 44;

        readonly Marble marble;
        readonly Label text;

        public Result(Marble marble, Label text) : base("Result")
        {
            (this.marble, this.text) = (marble, text);
            Children.AddRange([marble, text]);
        }

        public override void Draw(Painter painter)
        {
            var taken = marble.IsWorn ? marble.Size.X + Gap : 0;
            text.Width = Size.X - 140 - taken;
            var wide = Math.Min(text.Width, text.Text.Split('\n').Max(line => painter.Measure(line, text.Height)));
            (marble.At, text.At) = (new(-(wide + Gap) / 2, 0), new(taken / 2, 0));
        }
    }

    /// <summary>A cup for every point that wins, and those that are there in gold. The newest one pops up.</summary>
    sealed class Pips : Control
    {
        const float Pitch = 140;

        (int Have, int Of) points;
        double since;
        bool isNew;

        public void Show((int Have, int Of) shown, bool hasScored) => (points, isNew, since) = (shown, hasScored, Clock.RealNow);

        public override void Draw(Painter painter)
        {
            var pop = Motions.Spring(Math.Clamp((float)(Clock.RealNow - since - 0.5) * 2.5f, 0, 1));
            // Many stand closer, and are smaller.
            var pitch = Math.Min(Pitch, Size.X * 0.85f / points.Of);
            var size = new Vector2(0.83f * pitch);
            for (var i = 0; i < points.Of; i++)
            {
                var at = Position + new Vector2((i - (points.Of - 1) / 2f) * pitch, 0);
                painter.Draw("icon_trophy", at, size, 0, Look.Field);
                if (i < points.Have)
                    painter.Draw("icon_trophy", at, size * (isNew && i == points.Have - 1 ? pop : 1), 0, Look.Gold);
            }
        }
    }
}
