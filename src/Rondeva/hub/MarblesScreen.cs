using Rondeva.Engine;
using Rondeva.Hub.Pages;

namespace Rondeva.Hub;

/// <summary>Shows the marbles of the current mode on as many pages as they need.</summary>
sealed class MarblesScreen(MainMenu menu) : Component
{
    const int PageSize = 60;

    (Mode, int Marbles, int Teams, int Page) drawn;

    /// <summary>The open page, from 1.</summary>
    public int Current { get; private set; } = 1;

    public int Last => menu.Mode.TeamCount is { } teams
        ? MarblesLayout.IsDuel(menu.Mode) ? 1 : teams < 5 ? 2 : teams < 10 ? 3 : 4
        : (menu.Mode.Marbles + PageSize - 1) / PageSize;

    public void Turn(int page) => Current = Math.Clamp(page, 1, Last);

    /// <summary>Another number of marbles or teams may need another number of pages.</summary>
    public override void LateFrame()
    {
        Turn(Current);
        var wanted = (menu.Mode, menu.Mode.Marbles.Value, menu.Mode.TeamCount?.Value ?? 1, Current);
        if (wanted == drawn)
            return;
        drawn = wanted;
        MarblesDisplay();
    }

    void MarblesDisplay()
    {
        var mode = menu.Mode;
        var layout = new MarblesLayout(mode, menu.MarbleID);
        Node.Name = mode.Entrants == Entrants.Marbles ? "MarblesIndividual" : "Marbles" + mode.Scene;
        Node.Children.Clear();
        Node.Children.AddRange(mode.Entrants switch
        {
            Entrants.Nations => MarblesLayout.Nations(),
            Entrants.Teams when Last == 1 => layout.Duel(),
            Entrants.Teams => layout.Teams(Current, (mode.TeamCount! + Last - 1) / Last),
            Entrants.Sides => layout.Sides(),
            _ => [layout.Field(mode.LineUp!.Slots.Take(mode.Marbles).Skip((Current - 1) * PageSize).Take(PageSize), Last == 1)],
        });
    }
}
