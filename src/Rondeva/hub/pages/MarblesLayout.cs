using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>Where the marbles of a line-up stand.</summary>
static class MarblesLayout
{
    // Between the amounts above and the buttons below.
    const float Top = 790;
    const float Bottom = -770;

    const float NameHeight = 150;

    /// <summary>Teams stand under each other.</summary>
    public static IEnumerable<Control> Teams(int page, int onPage, Action<Slot> pick)
    {
        const float height = Top - Bottom;
        for (var place = 0; place < onPage && (page - 1) * onPage + place < Mode.TeamCount; place++)
        {
            var team = (page - 1) * onPage + place + 1;
            var top = Top - place * height / onPage;
            yield return new TextField("OnTeamNameChanged") { At = new(0, top - 60), Size = new(720, 112), Changed = { name => TeamData.Rename(team, name) } }.Reads(() => TeamData.NameOf(team));
            foreach (var marble in Spread([.. Mode.Teams.LineUp!.Team(team).Take(Mode.Teams.Marbles)], pick, top - NameHeight, top - height / onPage + Look.Gap))
                yield return marble;
        }
    }

    /// <summary>The two football teams face each other.</summary>
    public static IEnumerable<Control> Sides(Action<Slot> pick)
    {
        foreach (var (team, x) in new[] { (1, -336), (2, 336) })
        {
            yield return new Label { At = new(x, Top - 60), Width = 620, OnGround = true }.Follows(it => it.Text = Settings.GetText($"football{team}name"));
            foreach (var marble in Spread([.. Mode.Football.LineUp!.Team(team).Take(Mode.Football.Marbles)], pick, Top - NameHeight, Bottom, x, 620))
                yield return marble;
        }
    }

    /// <summary>Eight groups of four countries.</summary>
    public static IEnumerable<Control> Nations()
    {
        const float height = 540;
        for (var group = 0; group < Hub.Nations.All.Length / Hub.Nations.GroupSize; group++)
        {
            var panel = new Panel
            {
                At = new(group % 2 == 0 ? -336 : 336, 820 - group / 2 * height), Size = new(640, height - Look.Gap),
                Children = { new Label("", $"GROUP {(char)('A' + group)}") { At = new(0, 205), Height = Look.Small, Colour = Look.SoftText } },
            };
            for (var position = 0; position < Hub.Nations.GroupSize; position++)
                panel.Children.Add(Nation(group * Hub.Nations.GroupSize + position + 1, new(position % 2 * 300 - 150, 105 - position / 2 * 212)));
            yield return panel;
        }
    }

    static Marble Nation(int place, Vector2 at)
    {
        var skin = Hub.Nations.All[place - 1];
        return new Marble("MarbleID", () => Hub.Nations.Choose(place))
        {
            At = at, Size = new(132), Children = { new Label("", Looks.Find(skin)!.Name) { At = new(0, -96), Width = 280, Height = Look.Small }, Arrow("MarblesWorldCupSelected", 108).Follows(it => it.Shown = Hub.Nations.Place == place) },
        }.Follows(it =>
        {
            it.Wear(skin);
            it.Ring = Hub.Nations.Place == place ? Look.Gold : null;
        });
    }

    /// <summary>As large as they fit, row by row.</summary>
    public static IEnumerable<Marble> Spread(Slot[] slots, Action<Slot>? pick, float top = Top, float bottom = Bottom, float x = 0, float width = Pieces.Width)
    {
        var height = top - bottom;
        float Cell(int columns) => Math.Min(width / columns, height / Rows(columns));
        int Rows(int columns) => (slots.Length + columns - 1) / columns;

        var columns = Enumerable.Range(1, slots.Length).MaxBy(Cell);
        var cell = Math.Min(300, Cell(columns));
        top -= (height - Rows(columns) * cell) / 2;
        return slots.Select((slot, place) =>
        {
            var inRow = Math.Min(columns, slots.Length - place / columns * columns);
            var marble = new Marble("MarbleID", pick is null ? null : () => pick(slot))
            {
                At = new(x + (place % columns - (inRow - 1) / 2f) * cell, top - (place / columns + 0.5f) * cell), Size = new(cell * 0.86f), Ring = slot.IsOwn ? Look.Gold : null,
            }.Follows(it => it.Wear(slot.Skin, slot.Eyes));
            // Which one of the player's team it is, is chosen before each race.
            if (slot == MainMenu.Own && MainMenu.Mode != Mode.Teams)
                marble.Children.Add(Arrow("arrowMyMarble", marble.Size.Y));
            return marble;
        });
    }

    /// <summary>Points at the player's choice, as it does in the race.</summary>
    static Image Arrow(string name, float marble) => new(name, "pointer") { At = new(0, marble * 0.56f), Size = new(marble * 0.42f) };
}
