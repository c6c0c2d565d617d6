using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>What can be set for a mode: a few numbers to pick from, each under its title.</summary>
static class OptionsPage
{
    const int InRow = 6;
    const float Edge = 64;

    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicOptions")
        {
            Children =
            {
                Pieces.Header(() => menu.Mode.Name, "ClassicOptionsBack", menu.Back),
                new Label { At = new(0, 1020), Width = Pieces.Width, OnGround = true }.Follows(it => it.Text = menu.Mode.Aim),
                new Button("ClassicSelect", "MARBLES", "icon_marble") { At = new(0, -1000), Size = new(800, 230), Colour = Look.Emerald, TextHeight = 100, Corner = 70, Pressed = { () => menu.Go(Face.Roster) } },
            },
        };
        foreach (var mode in Edition.All.SelectMany(edition => edition.Modes))
        {
            var rows = new Group().Follows(it => it.Shown = menu.Mode == mode);
            rows.Children.AddRange(mode.Choices.Select(Chips));
            rows.Children.AddRange(mode.Toggles.Select(Switched));
            Columns.Under(910, rows.Children.Cast<Control>());
            page.Children.Add(rows);
        }
        return page;
    }

    static Panel Chips(Choice choice)
    {
        var height = 130 + (choice.Values.Length + InRow - 1) / InRow * 150;
        var panel = new Panel { Size = new(Pieces.Width, height), Children = { new Label("", choice.Title) { At = new(Edge - Pieces.Width / 2, height / 2f - 66), Align = Align.Left } } };
        panel.Children.AddRange(choice.Values.Select((value, place) => new Button($"{choice.Option.Key}{value}", $"{value}{choice.Unit}")
        {
            At = new((place % InRow - (InRow - 1) / 2f) * 202, height / 2f - 196 - place / InRow * 150), Size = new(186, 128), Pressed = { () => choice.Option.Value = value },
        }.Follows(it => it.IsSelected = choice.Option == value)));
        return panel;
    }

    static Panel Switched(Toggle toggle) => new()
    {
        Size = new(Pieces.Width, 180),
        Children =
        {
            new Label("", toggle.Title) { At = new(Edge - Pieces.Width / 2, 0), Width = 960, Align = Align.Left },
            new Switch(toggle.Option.Key) { At = new(Pieces.Width / 2 - Edge - 100, 0), Pressed = { toggle.On == 2 ? toggle.Option.Flip : toggle.Option.FlipFlag } }
                .Follows(it => it.IsOn = toggle.Option == toggle.On),
        },
    };
}
