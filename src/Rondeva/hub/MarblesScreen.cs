using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Hub;

/// <summary>Shows the marbles of the current mode on as many pages as they need.</summary>
sealed class MarblesScreen(MainMenu menu) : Component
{
    const int PageSize = 60;

    (Mode, int Marbles, int Teams, int Page, Area) drawn;

    /// <summary>The open page, from 1.</summary>
    public int Current { get; private set; } = 1;

    /// <summary>A broad window shows all at once.</summary>
    public int Last => Scene.IsBroad ? 1 : menu.Mode.TeamCount is { } teams
        ? MarblesLayout.IsDuel(menu.Mode) ? 1 : teams < 5 ? 2 : teams < 10 ? 3 : 4
        : (menu.Mode.Marbles + PageSize - 1) / PageSize;

    /// <summary>Between the amounts and the buttons below, or on two open pages above both. Nations have neither.</summary>
    Area Room => menu.IsNation ? Spread.On(Scene) ?? Spread.Across(Scene, 1088, -1200)
        : Spread.On(Scene)?.Above(MarblesPage.Tools) ?? Spread.Across(Scene, 795, Last > 1 ? -785 : -925);

    int OnPage => (menu.Mode.TeamCount! + Last - 1) / Last;

    public void Turn(int page) => Current = Math.Clamp(page, 1, Last);

    /// <summary>Another number of marbles or teams may need another number of pages.</summary>
    public override void LateFrame()
    {
        Turn(Current);
        var wanted = (menu.Mode, menu.Mode.Marbles.Value, menu.Mode.TeamCount?.Value ?? 1, Current, Room);
        if (wanted == drawn)
            return;
        drawn = wanted;
        MarblesDisplay();
    }

    void MarblesDisplay()
    {
        var mode = menu.Mode;
        var layout = new MarblesLayout(mode, Room, menu.MarbleID);
        Node.Name = mode.Entrants == Entrants.Marbles ? "MarblesIndividual" : "Marbles" + mode.Scene;
        Node.Children.Clear();
        Node.Children.AddRange(mode.Entrants switch
        {
            Entrants.Nations => MarblesLayout.Nations(Room),
            Entrants.Teams when MarblesLayout.IsDuel(mode) => layout.Duel(),
            Entrants.Teams => layout.Teams(Current, OnPage),
            Entrants.Sides => layout.Sides(),
            _ => [layout.Field([.. mode.LineUp!.Slots.Take(mode.Marbles).Skip((Current - 1) * PageSize).Take(Last > 1 ? PageSize : mode.Marbles)])],
        });
    }
}
