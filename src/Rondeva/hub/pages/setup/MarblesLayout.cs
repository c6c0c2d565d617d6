using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>Where the marbles of a mode's line-up stand.</summary>
/// <param name="mode">Whose line-up.</param>
/// <param name="area">What the page has for them.</param>
/// <param name="pick">What a press on one does.</param>
/// <param name="name">Of each.</param>
sealed class MarblesLayout(Mode mode, Area area, Action<Slot> pick, string name = "MarbleID")
{
    /// <summary>What a marble takes of its cell.</summary>
    const float Part = 0.88f;

    public Panel Field(Slot[] slots)
    {
        const float edge = 40;
        var panel = new Panel { At = area.At, Size = area.Size };
        panel.Children.AddRange(Named(slots, Area.Between(area.Size.Y / 2 - 1.5f * edge, edge - area.Size.Y / 2, area.Size.X - 2 * edge)));
        return panel;
    }

    /// <summary>As large as they fit, with their names while those can be read.</summary>
    public IEnumerable<Marble> Named(Slot[] slots, Area room)
    {
        // A name takes up to two lines. Smaller marbles have none.
        const float name = 96, least = 220;
        var largest = room.Size.X > Kit.Width ? 860 : 760;
        var cells = Crowd.Cells(slots.Length, room, name, largest).ToArray();
        var hasNames = cells[0].Size.X >= least;
        foreach (var (slot, cell) in slots.Zip(hasNames ? cells : Crowd.Cells(slots.Length, room, 0, largest)))
        {
            var wide = cell.Size.X;
            var marble = New(slot, cell.At, wide * Part);
            if (hasNames)
                marble.Children.Add(new Label
                {
                    At = new(0, -(wide + name) / 2), Height = Math.Clamp(wide * 0.11f, Look.Small, 64), Width = wide, Wraps = true, MostLines = 2,
                }.Follows(it => it.Text = Looks.NameOf(slot.Skin)));
            yield return marble;
        }
    }

    /// <summary>Teams stand under each other, in a wide window also beside each other.</summary>
    public IEnumerable<Control> Teams(int page, int onPage)
    {
        var rows = area.Size.X < area.Size.Y ? onPage : onPage <= 3 ? 1 : onPage <= 8 ? 2 : 3;
        return Enumerable.Range(1, mode.TeamCount!).Skip((page - 1) * onPage)
            .Zip(area.Cells(onPage, (onPage + rows - 1) / rows, 20), (team, cell) => Team(team, NameField(team, Math.Min(720, cell.Size.X - 80)), cell));
    }

    static TextField NameField(int team, float wide) =>
        new TextField("OnTeamNameChanged") { Size = new(wide, 100), Changed = { name => TeamData.Rename(team, name) } }.Reads(() => TeamData.NameOf(team));

    /// <summary>Two teams that are small enough to be seen at once.</summary>
    public static bool IsDuel(Mode mode) => mode.TeamCount?.Value == 2 && mode.Marbles <= 20;

    public IEnumerable<Control> Duel() => FaceToFace(team => NameField(team, 560));

    /// <summary>The two football teams.</summary>
    public IEnumerable<Control> Sides() =>
        FaceToFace(side => new Label { Width = 560, Size = new(560, 130) }.Follows(it => it.Text = Settings.GetText($"football{side}name")));

    IEnumerable<Control> FaceToFace(Func<int, Control> name) => area.Cells(2, 2).Select((cell, i) => Team(i + 1, name(i + 1), cell));

    /// <summary>A team's name above its marbles.</summary>
    Panel Team(int team, Control name, Area cell)
    {
        const float edge = 20, largest = 600;
        var size = cell.Size;
        var head = name.Size.Y + 30;
        name.At = new(0, (size.Y - head) / 2 - 4);
        var panel = new Panel { At = cell.At, Size = size, Children = { name } };
        var marbles = mode.LineUp!.Team(team).Take(mode.Marbles).ToArray();
        var cells = Crowd.Cells(marbles.Length, Area.Between(size.Y / 2 - head, edge - size.Y / 2, size.X - 2 * edge), 0, largest);
        panel.Children.AddRange(marbles.Zip(cells, (slot, place) => New(slot, place.At, place.Size.X * Part)));
        return panel;
    }

    /// <summary>Eight groups of four countries.</summary>
    public static IEnumerable<Control> Nations(Area area)
    {
        const int size = Rondeva.Nations.GroupSize;
        var groups = Rondeva.Nations.All.Length / size;
        return area.Cells(groups, area.Size.X < 1.3f * area.Size.Y ? 2 : 4).Select((cell, group) =>
        {
            var panel = new Panel
            {
                At = cell.At, Size = cell.Size,
                Children = { new Label("", $"GROUP {(char)('A' + group)}") { At = new(0, cell.Size.Y / 2 - 40), Height = Look.Small, Colour = Look.SoftText } },
            };
            var places = new Area(new(0, -30), cell.Size - new Vector2(48, 84)).Cells(size, cell.Size.X > 1.6f * cell.Size.Y ? size : size / 2, 12);
            panel.Children.AddRange(places.Select((place, position) => Nation(group * size + position + 1, place)));
            return panel;
        });
    }

    static Marble Nation(int nation, Area area)
    {
        const float name = 58;
        var skin = Rondeva.Nations.All[nation - 1];
        var (at, size) = (area.At + new Vector2(0, name / 2), Math.Min(area.Size.X, area.Size.Y - name) * 0.94f);
        return new Marble("MarbleID", () => Rondeva.Nations.Choose(nation))
        {
            At = at, Size = new(size), Children =
            {
                new Label("", Looks.NameOf(skin)) { At = new(0, -size / 2 - name / 2), Width = area.Size.X, Height = Look.Small },
                new Image("MarblesWorldCupSelected", "pointer") { At = new(0, size / 2 + 5), Size = new(70) }
                    .Follows(it => it.Shown = Rondeva.Nations.Own == nation),
            },
        }.Follows(it =>
        {
            it.Wear(skin);
            it.Ring = Rondeva.Nations.Own == nation ? Look.Gold : null;
        });
    }

    public Marble New(Slot slot, Vector2 at, float size)
    {
        var marble = new Marble(name, () => pick(slot)) { At = at, Size = new(size), Ring = slot.IsOwn ? Look.Gold : null }.Follows(it => it.Wear(slot));
        // Which one of the player's team it is, is chosen before each race.
        if (slot == mode.Own && mode.Entrants != Entrants.Teams)
            marble.Children.Add(Arrow("arrowMyMarble", size));
        return marble;
    }

    /// <summary>Points at the player's choice, as it does in the race.</summary>
    static Image Arrow(string name, float marble)
    {
        var size = Math.Min(marble * 0.42f, 140);
        return new(name, "pointer") { At = new(0, marble / 2 + size * 0.14f), Size = new(size) };
    }
}
