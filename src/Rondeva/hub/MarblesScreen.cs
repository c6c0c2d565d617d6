using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Shows the marbles of the current mode on as many pages as they need.</summary>
sealed class MarblesScreen(MainMenu menu)
{
    const int PageSize = 60;

    Scene Scene => menu.Scene;

    /// <summary>The open page, from 1. Another number of marbles or teams may need fewer.</summary>
    public int Current { get => Math.Clamp(field, 1, Last); set; } = 1;

    /// <summary>A broad window shows all at once.</summary>
    public int Last => Scene.IsBroad ? 1 : menu.Mode.TeamCount is { } teams
        ? MarblesLayout.IsDuel(menu.Mode) ? 1 : teams < 5 ? 2 : teams < 10 ? 3 : 4
        : (menu.Mode.Marbles + PageSize - 1) / PageSize;

    /// <summary>Between the amounts and the buttons below, or on two open pages above both. Nations have neither.</summary>
    Area Room => menu.IsNation ? Spread.On(Scene) ?? Spread.Across(Scene, 1088, -1200)
        : Spread.On(Scene)?.Above(MarblesPage.Tools) ?? Spread.Across(Scene, 795, Last > 1 ? -785 : -925);

    int OnPage => (menu.Mode.TeamCount! + Last - 1) / Last;

    public Group Build() => new Group().Fills(_ => (menu.Mode, menu.Mode.Marbles.Value, menu.Mode.TeamCount?.Value, Current, Room), MarblesDisplay);

    void MarblesDisplay(Group marbles)
    {
        var mode = menu.Mode;
        var layout = new MarblesLayout(mode, Room, menu.MarbleID);
        marbles.Name = mode.Entrants == Entrants.Marbles ? "MarblesIndividual" : "Marbles" + mode.Scene;
        marbles.Children.AddRange(mode.Entrants switch
        {
            Entrants.Nations => MarblesLayout.Nations(Room),
            Entrants.Teams when MarblesLayout.IsDuel(mode) => layout.Duel(),
            Entrants.Teams => layout.Teams(Current, OnPage),
            Entrants.Sides => layout.Sides(),
            _ => [layout.Field([.. mode.LineUp!.Slots.Take(mode.Marbles).Skip((Current - 1) * PageSize).Take(Last > 1 ? PageSize : mode.Marbles)])],
        });
    }
}
