using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>The rules of a mode, each in a row of its own.</summary>
static class RuleRows
{
    public const float Edge = 64;
    const int InRow = 6;

    const float Top = 1090;

    /// <summary>
    /// The mode's picture, what it is about, and its rules. The picture takes what the rules leave, and all of it stands in the middle.
    /// In a wide window the rules have the right page.
    /// </summary>
    /// <param name="mode">Whose rules.</param>
    /// <param name="bottom">So far down the page is free.</param>
    /// <param name="next">The way on, below all that.</param>
    /// <param name="more">Whatever stands beneath the rules.</param>
    public static Group Page(Mode mode, float bottom, Button? next, params Control[] more)
    {
        const float aim = 150, largest = 860, foot = 230;
        Control[] rules = [.. Rows([.. mode.Rules]), .. more];
        var picture = new Image("", mode.Picture);
        Control[] about =
        [
            picture,
            new Label("", mode.Aim) { Height = 64, Size = new(Kit.Width, aim - Look.Gap), Width = Kit.Width, OnGround = true },
        ];
        var page = new Group();
        page.Children.AddRange([.. about, .. rules]);
        if (next is not null)
            page.Children.Add(next);
        return page.Follows(_ =>
        {
            if (Spread.On(page.Scene!) is { } open)
            {
                next?.Size = new(Kit.Width, foot);
                var all = next is null ? rules : [.. rules, next];
                // The first ones stand below the picture where the right page has no room for all.
                var left = Enumerable.Range(0, all.Length + 1).First(count => High(all[count..]) - Look.Gap <= open.Size.Y);
                picture.Size = new(Math.Min(1000, open.Size.Y - aim - High(all[..left])));
                Centre([.. about, .. all[..left]], open.Top, open.Bottom, 0);
                Centre(all[left..], open.Top, open.Bottom, Spread.Pitch);
                return;
            }
            picture.Size = new(Math.Clamp(Top - bottom - aim - High(rules), 300, largest));
            Centre([.. about, .. rules], Top, bottom, 0);
            if (next is not null)
                (next.At, next.Size) = (new(0, bottom - 180), new(800, foot));
        });

        static float High(Control[] rows) => rows.Sum(row => row.Size.Y + Look.Gap);

        static void Centre(Control[] rows, float top, float bottom, float x) =>
            Columns.Under(top - Math.Max(0, top - bottom - High(rows) + Look.Gap) / 2, rows, x: x);
    }

    /// <summary>Two choices of few values share a row.</summary>
    static IEnumerable<Control> Rows(Rule[] rules)
    {
        const int few = 3;
        for (var i = 0; i < rules.Length; i++)
            if (rules[i] is Choice { Values.Length: <= few } left && rules.ElementAtOrDefault(i + 1) is Choice { Values.Length: <= few } right)
            {
                const float half = (Kit.Width - Look.Gap) / 2, away = (half + Look.Gap) / 2;
                var (first, second) = (Picked(left, half), Picked(right, half));
                (first.At, second.At) = (new(-away, 0), new(away, 0));
                yield return new Group { Size = new(Kit.Width, first.Size.Y), Children = { first, second } };
                i++;
            }
            else
                yield return Row(rules[i]);
    }

    static Control Row(Rule rule) => rule switch
    {
        Amount amount => Slid(amount),
        Choice choice => Picked(choice),
        Ways ways => Either(ways),
        _ => Switched(rule),
    };

    static Panel Slid(Amount rule) => new()
    {
        Size = new(Kit.Width, 300),
        Children =
        {
            new Label(rule.Name + "Text", rule.Title) { At = new(Edge - Kit.Width / 2, 70), Width = 960, Align = Align.Left },
            new Label(rule.Name + "Value") { At = new(Kit.Width / 2 - Edge, 70), Height = Look.Heading, Colour = Look.Gold, Align = Align.Right }
                .Follows(it => it.Text = rule.Shown),
            new Slider(rule.Name) { At = new(0, -60), Size = new(Kit.Width - Edge, 120), IsWhole = true, Changed = { value => rule.Option.Value = (int)value } }
                .Follows(it => it.SetSilently(rule.Option, rule.Option.Least, rule.Option.Most)),
        },
    };

    /// <summary>The values share the width, in as many lines as they need.</summary>
    static Panel Picked(Choice rule, float wide = Kit.Width)
    {
        const float gap = 18, high = 150;
        var lines = (rule.Values.Length + InRow - 1) / InRow;
        var columns = (rule.Values.Length + lines - 1) / lines;
        var pitch = (wide - Edge + gap) / columns;
        var height = 120 + lines * (high + gap) + 20;
        var panel = new Panel
        {
            Size = new(wide, height), Children = { new Label("", rule.Title) { At = new(Edge / 2 + 8 - wide / 2, height / 2f - 64), Align = Align.Left } },
        };
        panel.Children.AddRange(rule.Values.Select((value, i) => new Button($"{rule.Name}{value}", $"{value}{rule.Unit}")
        {
            At = new((i % columns - (columns - 1) / 2f) * pitch, height / 2f - 120 - high / 2 - i / columns * (high + gap)),
            Size = new(pitch - gap, high), TextHeight = 64, Pressed = { () => rule.Option.Value = value },
        }.Follows(it => it.IsSelected = rule.Option == value)));
        return panel;
    }

    /// <summary>What the way that holds means stands beneath.</summary>
    static Panel Either(Ways rule) => new()
    {
        Size = new(Kit.Width, 250),
        Children =
        {
            new Either(rule.Name, rule.On.Name, rule.Off.Name, () => rule.Option.IsOn, rule.Option.Flip) { At = new(0, 32), Size = new(Kit.Width - Edge, 120) },
            new Label { At = new(0, -76), Width = Kit.Width - Edge, Height = Look.Small, Colour = Look.SoftText }
                .Follows(it => it.Text = (rule.Option.IsOn ? rule.On : rule.Off).Meaning),
        },
    };

    static Panel Switched(Rule rule)
    {
        var (left, sign) = (Edge - Kit.Width / 2, rule.Sign?.Invoke());
        var panel = new Panel
        {
            Size = new(Kit.Width, 180),
            Children =
            {
                new Label("", rule.Title) { At = new(left + (sign is null ? 0 : 152), 0), Width = 960 - (sign is null ? 0 : 152), Align = Align.Left },
                new Switch(rule.Name) { At = new(Kit.Width / 2 - Edge - 100, 0), Pressed = { rule.Option.Flip } }.Follows(it => it.IsOn = rule.Option.IsOn),
            },
        };
        if (sign is not null)
        {
            (sign.At, sign.Size) = (new(left + 56, 0), new(112, 120));
            panel.Children.Add(sign);
        }
        return panel;
    }
}
