using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Modes;

/// <summary>Shows the marbles that the player can take, waiting in the start gate, and how many each team has.</summary>
sealed class TeamsRoster(TeamsCommand race)
{
    const float Gap = 20;

    /// <summary>The gate's upper end.</summary>
    const float Top = 970;

    public Group Build() => new Group("Teams1MarblesList").Fills(it => (race.Field, race.CanPick, Spread.On(it.Scene!)), Fill);

    void Fill(Group page)
    {
        var (canPick, teams, open) = (race.CanPick, race.Setup.Teams, Spread.On(page.Scene!));
        var (columns, plates, around) = open is { } all ? OnOpenPages(all) : OnOne();
        // Who only watches sees the marbles of all.
        var seen = race.Field.Where(racer => racer.Team == 1 || !canPick).OrderBy(racer => racer.Number).ToArray();
        var (middle, gate) = (around.At, Math.Min(around.Size.X, around.Size.Y));
        page.Children.Add(new GateRing { At = middle, Size = new(gate) });
        List<Panel> numbers = [];
        foreach (var (racer, (at, room)) in seen.Zip(Crowd.Around(middle, gate / 2 - GateRing.Thick - 10, seen.Length)))
        {
            // The last one doesn't fill the gate.
            var cell = Math.Min(room, 0.68f * gate);
            // Each leans as it has come to rest.
            page.Children.Add(new Marble(racer.Team == 1 ? "TeamsID" : "", canPick ? () => race.TeamsID(racer) : null)
            {
                At = at, Size = new(cell * 0.9f), Angle = 16 * MathF.Sin(racer.Number * 2.4f), Ring = TeamColours.Of(racer.Team),
            }.Wearing(racer));
            if (canPick || race.LastPlaceOf(racer) > 0)
                numbers.Add(Number(racer, at - new Vector2(0, cell * 0.4f), cell));
        }
        // No neighbour covers them.
        page.Children.AddRange(numbers);
        var rows = (teams + columns - 1) / columns;
        page.Children.AddRange(plates.Cells(rows * columns, columns, Gap).Take(teams).Select((cell, i) => Team(i + 1, cell)));
    }

    /// <summary>The plates are below the gate. A few teams have larger ones.</summary>
    (int Columns, Area Plates, Area Gate) OnOne()
    {
        const int columns = 2;
        // Only who watches has a button below.
        var bottom = race.CanPick || race.IsOver ? -1190 : -1000;
        var top = bottom + (race.Setup.Teams + columns - 1) / columns * (race.Setup.Teams <= 4 ? 196 : 124);
        return (columns, Area.Between(top - Gap / 2, bottom + Gap / 2), Area.Between(Top, top + 40));
    }

    /// <summary>The gate has the left page, below the question.</summary>
    (int Columns, Area Plates, Area Gate) OnOpenPages(Area open)
    {
        const float question = 60;
        var columns = race.Setup.Teams > 6 ? 2 : 1;
        // Narrow ones that are as high have large letters, and no room for a name.
        var highest = 420 / columns;
        var body = open.Below(question);
        // Only who watches has a button below.
        var free = race.CanPick || race.IsOver ? body : body.Above(176);
        var high = Math.Min(free.Size.Y, (race.Setup.Teams + columns - 1) / columns * highest);
        return (columns, new(free.At with { X = Spread.Pitch }, new(Kit.Width, high)), Area.Between(body.Top, body.Bottom));
    }

    /// <summary>Something to choose by: at first a number like any other, then the last place, as who has just been fast may be so again.</summary>
    Panel Number(Racer racer, Vector2 at, float cell)
    {
        var place = race.LastPlaceOf(racer);
        // In a crowd it covers more of its marble, so that it can still be read.
        var text = Math.Max(cell * 0.2f, Math.Min(cell * 0.3f, Look.Small));
        return new()
        {
            At = at, Size = new(text * 2.5f, text * 1.3f), Corner = text * 0.65f, TakesPointer = false, Colour = Look.Button,
            Children =
            {
                new Label("", place > 0 ? $"#{place}" : $"{racer.Number}") { Height = text, Width = text * 2.1f, Colour = place is > 0 and <= 3 ? Look.Gold : Look.Text },
            },
        };
    }

    /// <summary>Its colour on the track, its name, and how many marbles it has left.</summary>
    Panel Team(int team, Area cell)
    {
        var left = race.Field.Count(racer => racer.Team == team);
        var (wide, high) = (cell.Size.X, cell.Size.Y);
        var (dot, text) = (high - Gap, (high + Gap) * 0.35f);
        var middle = (dot - wide) / 2 + 18;
        var plate = new Panel
        {
            At = cell.At, Size = cell.Size, HasShadow = false, TakesPointer = false,
            Cover = left > 0 ? 1 : 0.4f,
            Children =
            {
                new Image("", "ui_circle") { At = new(middle, 0), Size = new(dot), Tint = TeamColours.Of(team) },
                new Label("", $"{left}") { At = new(middle, 0), Height = text, Colour = TeamColours.TextOn(team) },
                // A long name takes two lines.
                new Label("", race.Setup.NameOf(team).Full)
                {
                    At = new(middle + dot / 2 + 28, 0), Width = wide - dot - 80, Height = text, Wraps = true, MostLines = 2, Align = Align.Left,
                },
            },
        };
        plate.Mark(team == 1 && !race.IsWatched);
        return plate;
    }
}
