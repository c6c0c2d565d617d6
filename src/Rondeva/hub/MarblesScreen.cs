using Rondeva.Engine;
using Rondeva.Hub.Pages;

namespace Rondeva.Hub;

/// <summary>Shows the marbles of the current mode on as many pages as they need.</summary>
sealed class MarblesScreen(MainMenu menu) : Component
{
    const int PageSize = 60;

    (Mode, int Marbles, int Teams, int Page) drawn;

    public int Page { get; private set; } = 1;

    public int LastPage => MainMenu.Mode == Mode.Teams ? TeamPages : (MainMenu.Mode.Marbles + PageSize - 1) / PageSize;

    static int TeamPages => Mode.TeamCount < 5 ? 2 : Mode.TeamCount < 10 ? 3 : 4;

    public void Turn(int page) => Page = Math.Clamp(page, 1, LastPage);

    /// <summary>Another number of marbles or teams may need another number of pages.</summary>
    public override void LateFrame()
    {
        Turn(Page);
        var wanted = (MainMenu.Mode, MainMenu.Mode.Marbles.Value, Mode.TeamCount.Value, Page);
        if (wanted == drawn)
            return;
        drawn = wanted;
        MarblesDisplay();
    }

    void MarblesDisplay()
    {
        var mode = MainMenu.Mode;
        Node.Name = mode == Mode.Teams || mode == Mode.Football || mode == Mode.WorldCup ? "Marbles" + mode.Scene : "MarblesIndividual";
        Node.Children.Clear();
        Node.Children.AddRange(mode == Mode.WorldCup ? MarblesLayout.Nations()
            : mode == Mode.Teams ? MarblesLayout.Teams(Page, (Mode.TeamCount + LastPage - 1) / LastPage, MarbleID)
            : mode == Mode.Football ? MarblesLayout.Sides(MarbleID)
            : MarblesLayout.Spread([.. mode.LineUp!.Slots.Take(mode.Marbles).Skip((Page - 1) * PageSize).Take(PageSize)], MarbleID));
    }

    /// <summary>Takes a marble to the wardrobe.</summary>
    public void MarbleID(Slot slot)
    {
        var mode = Mode.All.First(mode => mode.LineUp?.Slots.Contains(slot) == true).Index;
        (MainSkins.pickedmarbleid, MainSkins.pickedmode) = (LineUp.NumberOf(mode, slot), mode);
        menu.PickMarble();
        menu.Skins.Open();
    }
}
