using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Modes;

/// <summary>Shows the marbles that the player can take, waiting in the start gate, and how many each team has.</summary>
sealed class TeamsRoster(TeamsCommand race)
{
    const int Columns = 2;
    const float Cell = 666;

    /// <summary>The gate's upper end.</summary>
    const float Top = 970;

    IReadOnlyList<Racer> drawn = [];
    bool canPick;

    /// <summary>Between the gate and the teams.</summary>
    public float Fold { get; private set; }

    /// <summary>A few teams have larger plates.</summary>
    float RowHeight => race.Setup.Teams <= 4 ? 196 : 124;

    public void Fill(Group page)
    {
        if (drawn == race.Field && canPick == race.CanPick)
            return;
        (drawn, canPick) = (race.Field, race.CanPick);
        page.Children.Clear();
        // Only who watches has a button below.
        var bottom = canPick || race.IsOver ? -1190 : -1000;
        var rows = (race.Setup.Teams + Columns - 1) / Columns;
        // Who only watches sees the marbles of all.
        var seen = drawn.Where(racer => racer.Team == 1 || !canPick).OrderBy(racer => racer.Number).ToArray();
        var low = bottom + rows * RowHeight + 40;
        Fold = low - 20;
        var (middle, gate) = (new Vector2(0, (Top + low) / 2), Math.Min(Kit.Width, Top - low));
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
        for (var i = 0; i < race.Setup.Teams; i++)
        {
            var plate = Team(i + 1);
            plate.At = new((i % Columns - 0.5f) * Cell, bottom + (rows - i / Columns - 0.5f) * RowHeight);
            page.Children.Add(plate);
        }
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
    Panel Team(int team)
    {
        var left = drawn.Count(racer => racer.Team == team);
        var (dot, text) = (RowHeight - 40, RowHeight * 0.35f);
        var middle = -Cell / 2 + dot / 2 + 28;
        var name = race.Setup.NameOf(team).Full;
        var plate = new Panel
        {
            Size = new(Cell - 20, RowHeight - 20), HasShadow = false, TakesPointer = false,
            Cover = left > 0 ? 1 : 0.4f,
            Children =
            {
                new Image("", "ui_circle") { At = new(middle, 0), Size = new(dot), Tint = TeamColours.Of(team) },
                new Label("", $"{left}") { At = new(middle, 0), Height = text, Colour = TeamColours.TextOn(team) },
                // A long name takes two lines.
                new Label("", name)
                {
                    At = new(middle + dot / 2 + 28, 0), Width = Cell - dot - 100, Height = name.Length > 16 ? Math.Min(text * 0.9f, Look.Body) : text,
                    Wraps = true, Align = Align.Left,
                },
            },
        };
        plate.Mark(team == 1 && !race.IsWatched);
        return plate;
    }
}
