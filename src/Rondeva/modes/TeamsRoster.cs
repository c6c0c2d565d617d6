using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;

namespace Rondeva.Modes;

/// <summary>Shows the marbles that the player can take, and how many each team has.</summary>
sealed class TeamsRoster(TeamsCommand driver)
{
    const int Columns = 2;
    const float Cell = 666;
    const float RowHeight = 124;

    IReadOnlyList<Slot> drawn = [];
    bool canPick;

    public void Fill(Group page)
    {
        if (drawn == driver.Field && canPick == driver.CanPick)
            return;
        (drawn, canPick) = (driver.Field, driver.CanPick);
        page.Children.Clear();
        // Only who watches has a button below.
        var bottom = canPick || driver.IsOver ? -1190 : -1000;
        int teams = Mode.TeamCount;
        var rows = (teams + Columns - 1) / Columns;
        // Who only watches sees the marbles of all.
        var seen = drawn.Where(slot => slot.Team == 1 || !canPick).OrderBy(slot => slot.Flat).ToArray();
        foreach (var (slot, marble) in seen.Zip(MarblesLayout.Spread(seen, canPick ? driver.TeamsID : null, 960, bottom + rows * RowHeight + 60)))
        {
            marble.Name = slot.IsOwn ? "TeamsID" : "";
            // As it will be on the track, also when nobody has dressed it yet.
            marble.Follows(it => it.Wear(Race.Marbles.Valid(slot.Skin), slot.Eyes));
            marble.Ring = TeamColours.Of(slot.Team);
            page.Children.Add(marble);
        }
        for (var place = 0; place < teams; place++)
        {
            var plate = Team(place + 1);
            plate.At = new((place % Columns - 0.5f) * Cell, bottom + (rows - place / Columns - 0.5f) * RowHeight);
            page.Children.Add(plate);
        }
    }

    /// <summary>Its colour on the track, its name, and how many marbles it has left.</summary>
    Panel Team(int team)
    {
        var left = drawn.Count(slot => slot.Team == team);
        return new Panel
        {
            Size = new(Cell - 20, RowHeight - 20), HasShadow = false, TakesPointer = false,
            Cover = left > 0 ? 1 : 0.4f,
            Children =
            {
                new Image("", "ui_circle") { At = new(-Cell / 2 + 70, 0), Size = new(84), Tint = TeamColours.Of(team) },
                new Label("", $"{left}") { At = new(-Cell / 2 + 70, 0), Height = Look.Small, Colour = TeamColours.TextOn(team) },
                new Label("", TeamData.NameOf(team)) { At = new(-Cell / 2 + 140, 0), Width = Cell - 180, Height = Look.Small, Align = Align.Left },
            },
        };
    }
}
