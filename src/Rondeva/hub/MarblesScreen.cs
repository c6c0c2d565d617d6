using Rondeva.Engine;
using Rondeva.Hub.Pages;

namespace Rondeva.Hub;

/// <summary>Shows the marbles of the current mode on as many pages as they need.</summary>
sealed class MarblesScreen(MainMenu menu) : Component
{
    const int PageSize = 60;

    (Mode, int Marbles, int Teams, int Page, bool) drawn;

    /// <summary>The open page, from 1.</summary>
    public int Current { get; private set; } = 1;

    public int Last => menu.Mode.TeamCount is { } teams
        ? MarblesLayout.IsDuel(menu.Mode) ? 1 : teams < 5 ? 2 : teams < 10 ? 3 : 4
        : (menu.Mode.Marbles + PageSize - 1) / PageSize;

    /// <summary>Of the page.</summary>
    public float Fold => menu.IsNation ? MarblesLayout.NationsFold : menu.Mode.TeamCount is not null && Last > 1 ? MarblesLayout.Fold(OnPage) : MarblesLayout.Fold(Last == 1);

    int OnPage => (menu.Mode.TeamCount! + Last - 1) / Last;

    public void Turn(int page) => Current = Math.Clamp(page, 1, Last);

    /// <summary>Another number of marbles or teams may need another number of pages.</summary>
    public override void LateFrame()
    {
        Turn(Current);
        var wanted = (menu.Mode, menu.Mode.Marbles.Value, menu.Mode.TeamCount?.Value ?? 1, Current, Scene.HasTwoPages);
        if (wanted == drawn)
            return;
        drawn = wanted;
        MarblesDisplay();
    }

    void MarblesDisplay()
    {
        var mode = menu.Mode;
        var layout = new MarblesLayout(mode, menu.MarbleID) { IsFolded = Scene.HasTwoPages };
        Node.Name = mode.Entrants == Entrants.Marbles ? "MarblesIndividual" : "Marbles" + mode.Scene;
        Node.Children.Clear();
        Node.Children.AddRange(mode.Entrants switch
        {
            Entrants.Nations => MarblesLayout.Nations(),
            Entrants.Teams when Last == 1 => layout.Duel(),
            Entrants.Teams => layout.Teams(Current, OnPage),
            Entrants.Sides => layout.Sides(),
            _ => layout.Field([.. mode.LineUp!.Slots.Take(mode.Marbles).Skip((Current - 1) * PageSize).Take(PageSize)], Last == 1),
        });
    }
}
