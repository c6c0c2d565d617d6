using System.Globalization;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The rules of each mode.</summary>
static class PropertiesPage
{
    const float Edge = 64;

    public static Group Build(MainMenu menu)
    {
        var page = new Group("PropertiesUI") { Children = { Pieces.Header("Rules", "PlayClick", menu.PlayClick) } };
        foreach (var mode in Mode.All.Append(Mode.Online))
        {
            var rows = new Group().Follows(it => it.Shown = menu.Mode == mode);
            rows.Children.AddRange(RowsOf(mode));
            Columns.Under(1060, rows.Children.Cast<Control>());
            page.Children.Add(rows);
        }
        return page;
    }

    static IEnumerable<Control> RowsOf(Mode mode)
    {
        yield return Amount("Slider1", mode.RuleTitle, mode.Rule, () => $"{mode.ShownRule}" + (mode.IsTimed ? " s" : ""));
        if (mode.LineUp is null)
            yield return Amount("Slider2", "AMOUNT OF MARBLES IN TEAM", mode.Marbles, () => $"{mode.Marbles}");
        if (mode.HasGate)
            yield return Amount("Slider3", "STARTING TIME", mode.StartingTime, () => (mode.StartingTime * 0.5f).ToString("0.0", CultureInfo.InvariantCulture) + " s");
        if (!mode.IsTimed)
        {
            yield return Choice("trackLoop", mode.Loop, 1, ("LOOP", "After the last level, the first one follows."), ("UNTIL", "The last level is played until the end."));
            yield return Choice("trackCheckpoint", mode.Checkpoint, 1, ("CHECKPOINT", "Lost marbles come back at their last checkpoint."), ("FROM START", "Lost marbles come back at the start."));
        }
        if (mode.HomeAway is { } home)
            yield return Choice("HomeAway", home, 2, ("HOME", "Your team plays at home."), ("AWAY", "Your team plays away."));
        if (mode.TwoTimes is { } halves)
            yield return Halves(mode.LineUp is null ? "WCTwoTimes" : "TwoTimes", halves);
        if (mode.Entrants == Entrants.Sides)
        {
            yield return Names("Team1", "Your team", 0);
            yield return Names("Team2", "The other team", 2);
        }
    }

    static Panel Halves(string name, Option option) =>
        Choice(name, option, 2, ("TWO SHORT HALVES", "The teams change sides after half of the time."), ("ONE LONG PERIOD", "Played in one go."));

    static Panel Amount(string name, string title, Option option, Func<string> shown) => new()
    {
        Size = new(Pieces.Width, 300),
        Children =
        {
            new Label(name + "Text", title) { At = new(Edge - Pieces.Width / 2, 70), Width = 960, Align = Align.Left },
            new Label(name + "Value") { At = new(Pieces.Width / 2 - Edge, 70), Height = Look.Heading, Colour = Look.Gold, Align = Align.Right }.Follows(it => it.Text = shown()),
            new Slider(name) { At = new(0, -60), Size = new(Pieces.Width - Edge, 120), IsWhole = true, Changed = { value => option.Value = (int)value } }
                .Follows(it => it.SetSilently(option, option.Least, option.Most)),
        },
    };

    /// <summary>Two ways, of which one holds. What that means stands beneath.</summary>
    static Panel Choice(string name, Option option, int on, (string Name, string Meaning) isOn, (string Name, string Meaning) isOff) => new()
    {
        Size = new(Pieces.Width, 250),
        Children =
        {
            new Either(name, isOn.Name, isOff.Name, () => option == on, on == 2 ? option.Flip : option.FlipFlag) { At = new(0, 32), Size = new(Pieces.Width - Edge, 120) },
            new Label { At = new(0, -76), Width = Pieces.Width - Edge, Height = Look.Small, Colour = Look.SoftText }.Follows(it => it.Text = option == on ? isOn.Meaning : isOff.Meaning),
        },
    };

    static Panel Names(string team, string title, int first) => new()
    {
        Size = new(Pieces.Width, 270),
        Children =
        {
            new Label(team + "NameText", title) { At = new(Edge - Pieces.Width / 2, 72), Height = Look.Small, Align = Align.Left },
            new Label(team + "ShortText", "On the score") { At = new(462, 72), Height = Look.Small },
            Name(team + "NameInput", first, new(-150, -38), 880, 20),
            Name(team + "ShortInput", first + 1, new(462, -38), 260, 3),
        },
    };

    /// <summary>An emptied field leaves the name that the team had at first.</summary>
    static TextField Name(string name, int index, Vector2 at, float width, int longest)
    {
        var (key, start) = TeamData.Football[index];
        return new TextField(name) { At = at, Size = new(width, 128), Longest = longest, Changed = { text => Settings.Set(key, text == "" ? start : text) } }
            .Reads(() => Settings.GetText(key));
    }
}
