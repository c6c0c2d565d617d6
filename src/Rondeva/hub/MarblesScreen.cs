using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub.Pages;

namespace Rondeva.Hub;

/// <summary>Lays the marbles of the current mode out on as many pages as they need.</summary>
sealed class MarblesScreen(MainMenu menu) : Component
{
    const int PageSize = 60;

    // Between the amounts above and the buttons below.
    static readonly (float Top, float Bottom) room = (790, -770);

    (Mode, int Marbles, int Teams, int Page) drawn;

    public int Page { get; private set; } = 1;

    public int LastPage => MainMenu.Mode == Mode.Teams ? TeamPages(Mode.TeamCount) : MainMenu.Mode == Mode.Elimination ? (Mode.Elimination.Marbles + PageSize - 1) / PageSize : 1;

    static int TeamPages(int teams) => teams < 5 ? 2 : teams < 10 ? 3 : 4;

    public void Turn(int page) => Page = Math.Clamp(page, 1, LastPage);

    /// <summary>Fewer marbles may need fewer pages, and bigger teams may no longer fit.</summary>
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
        Node.Children.Clear();
        var mode = MainMenu.Mode;
        Node.Name = "Marbles" + (mode.Playlist is null && mode != Mode.Beat || mode == Mode.Teams ? mode.Scene : "Individual");
        if (mode == Mode.WorldCup)
            Groups();
        else if (mode == Mode.Teams)
            Teams();
        else if (mode == Mode.Football)
            Sides();
        else
            Spread(mode.LineUp!.Slots.Take(mode.Marbles).Skip((Page - 1) * PageSize).Take(PageSize), room.Top, room.Bottom);
    }

    /// <summary>Teams stand under each other, as many to a page as share them out evenly.</summary>
    void Teams()
    {
        const float nameHeight = 150;
        var perPage = (Mode.TeamCount + LastPage - 1) / LastPage;
        var height = (room.Top - room.Bottom) / perPage;
        for (var place = 0; place < perPage && (Page - 1) * perPage + place < Mode.TeamCount; place++)
        {
            var team = (Page - 1) * perPage + place + 1;
            var top = room.Top - place * height;
            Node.Children.Add(new TextField($"Team{team}Name") { At = new(0, top - 60), Size = new(720, 112), Text = TeamData.NameOf(team), Changed = { name => TeamData.Rename(team, name) } });
            Spread(Mode.Teams.LineUp!.Team(team).Take(Mode.Teams.Marbles), top - nameHeight, top - height + Look.Gap);
        }
    }

    void Sides()
    {
        for (var team = 1; team <= 2; team++)
        {
            var x = team == 1 ? -336 : 336;
            Node.Children.Add(new Label("", Settings.GetText($"football{team}name")) { At = new(x, room.Top - 60), Width = 620, OnGround = true });
            Spread(Mode.Football.LineUp!.Team(team).Take(Mode.Football.Marbles), room.Top - 150, room.Bottom, x, 620);
        }
    }

    void Groups()
    {
        const float height = 540;
        for (var group = 0; group < Nations.All.Length / Nations.GroupSize; group++)
        {
            Vector2 at = new(group % 2 == 0 ? -336 : 336, 820 - group / 2 * height);
            Node.Children.Add(new Panel { At = at, Size = new(640, height - Look.Gap) });
            Node.Children.Add(new Label("", $"GROUP {(char)('A' + group)}") { At = at + new Vector2(0, 205), Height = Look.Small, Colour = Look.SoftText });
            for (var position = 0; position < Nations.GroupSize; position++)
                Node.Children.Add(Nation(group * Nations.GroupSize + position + 1, at + new Vector2(position % 2 * 300 - 150, 90 - position / 2 * 215)));
        }
    }

    static Marble Nation(int place, Vector2 at)
    {
        var skin = Nations.All[place - 1];
        return new Marble("MarbleID", () => Nations.Choose(place))
        {
            At = at, Size = new(132),
            Children = { new Label("", Looks.Find(skin)!.Name) { At = new(0, -96), Width = 280, Height = Look.Small } },
        }.Follows(it =>
        {
            it.Wear(skin);
            it.Ring = Nations.Place == place ? Look.Gold : null;
        });
    }

    /// <summary>As large as they fit, row by row.</summary>
    void Spread(IEnumerable<Slot> places, float top, float bottom, float x = 0, float width = Pieces.Width)
    {
        var slots = places.ToList();
        var columns = Enumerable.Range(1, slots.Count).MaxBy(count => Cell(count, slots.Count, width, top - bottom));
        var cell = Math.Min(300, Cell(columns, slots.Count, width, top - bottom));
        for (var i = 0; i < slots.Count; i++)
        {
            var inRow = Math.Min(columns, slots.Count - i / columns * columns);
            Node.Children.Add(Place(slots[i], new(x + (i % columns - (inRow - 1) / 2f) * cell, top - (i / columns + 0.5f) * cell), cell));
        }
    }

    static float Cell(int columns, int count, float width, float height) => Math.Min(width / columns, height / ((count + columns - 1) / columns));

    Marble Place(Slot slot, Vector2 at, float cell) => new Marble("MarbleID", () => Pick(slot)) { At = at, Size = new(cell * 0.86f), Ring = slot.IsOwn ? Look.Gold : null }
        .Follows(it => it.Wear(slot.Skin, slot.Eyes));

    void Pick(Slot slot)
    {
        (MainSkins.pickedmarbleid, MainSkins.pickedmode) = (LineUp.NumberOf(MainMenu.modeIndex, slot), MainMenu.modeIndex);
        menu.PickMarble();
        menu.Skins.Open();
    }
}
