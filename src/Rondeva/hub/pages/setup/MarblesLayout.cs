using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>Where the marbles of a mode's line-up stand.</summary>
sealed class MarblesLayout(Mode mode, Action<Slot> pick, string name = "MarbleID")
{
    // Between the amounts above and the buttons below.
    const float Top = 795;
    const float Bottom = -785;

    /// <summary>Where no pages are turned, nothing stands between a panel and the buttons.</summary>
    const float Lowest = -925;

    /// <summary>What a marble takes of its cell.</summary>
    const float Part = 0.88f;

    /// <summary>Half of the marbles stand on each side of a fold.</summary>
    public bool IsFolded { get; init; }

    /// <summary>Where the fold is, with the buttons right below the marbles or the pages' numbers between them.</summary>
    public static float Fold(bool isOnly) => (Top + (isOnly ? Lowest : Bottom)) / 2;

    /// <summary>All on one panel, or on one for each half.</summary>
    public IEnumerable<Panel> Field(Slot[] slots, bool isOnly)
    {
        var (bottom, half) = (isOnly ? Lowest : Bottom, (slots.Length + 1) / 2);
        if (!IsFolded)
            return [Field(slots, Top, bottom)];
        var first = Field(slots[..half], Top, Fold(isOnly) + Look.Gap / 2);
        return [first, Field(slots[half..], Fold(isOnly) - Look.Gap / 2, bottom, ((Control)first.Children[0]).Size.X / Part)];
    }

    Panel Field(Slot[] slots, float top, float bottom, float largest = 760)
    {
        const float edge = 40;
        var panel = new Panel { At = new(0, (top + bottom) / 2), Size = new(Kit.Width, top - bottom) };
        panel.Children.AddRange(Named(slots, panel.Size.Y / 2 - 1.5f * edge, edge - panel.Size.Y / 2, Kit.Width - 2 * edge, largest));
        return panel;
    }

    /// <summary>As large as they fit, with their names while those can be read.</summary>
    public IEnumerable<Marble> Named(Slot[] slots, float top, float bottom, float wide, float largest = 760)
    {
        // A name takes up to two lines. Smaller marbles have none.
        const float name = 96, least = 200;
        var cells = Crowd.Cells(slots.Length, top, bottom, wide, name, largest).ToArray();
        var hasNames = cells[0].Wide >= least;
        foreach (var (slot, cell) in slots.Zip(hasNames ? cells : Crowd.Cells(slots.Length, top, bottom, wide, 0, largest)))
        {
            var marble = New(slot, cell.At, cell.Wide * Part);
            if (hasNames)
                marble.Children.Add(new Label
                {
                    At = new(0, -(cell.Wide + name) / 2), Height = Math.Clamp(cell.Wide * 0.11f, Look.Small, 64), Width = cell.Wide, Wraps = true,
                }.Follows(it => it.Text = Looks.NameOf(slot.Skin)));
            yield return marble;
        }
    }

    const float Between = 20;

    /// <summary>Between the teams on a page.</summary>
    public static float Fold(int onPage) => Top - onPage / 2 * (Top - Bottom + Between) / onPage + Between / 2;

    /// <summary>Teams stand under each other.</summary>
    public IEnumerable<Control> Teams(int page, int onPage)
    {
        const float gap = Between, pitch = Top - Bottom + gap;
        for (var i = 0; i < onPage && (page - 1) * onPage + i < mode.TeamCount!; i++)
        {
            var team = (page - 1) * onPage + i + 1;
            yield return Team(team, NameField(team, 720), new(0, Top - (i + 0.5f) * pitch / onPage + gap / 2), new(Kit.Width, pitch / onPage - gap));
        }
    }

    static TextField NameField(int team, float wide) =>
        new TextField("OnTeamNameChanged") { Size = new(wide, 100), Changed = { name => TeamData.Rename(team, name) } }.Reads(() => TeamData.NameOf(team));

    /// <summary>Two teams that are small enough to be seen at once.</summary>
    public static bool IsDuel(Mode mode) => mode.TeamCount?.Value == 2 && mode.Marbles <= 20;

    public IEnumerable<Control> Duel() => FaceToFace(team => NameField(team, 560));

    /// <summary>The two football teams.</summary>
    public IEnumerable<Control> Sides() =>
        FaceToFace(side => new Label { Width = 560, Size = new(560, 130) }.Follows(it => it.Text = Settings.GetText($"football{side}name")));

    IEnumerable<Control> FaceToFace(Func<int, Control> name) =>
        from team in new[] { 1, 2 }
        let aside = team == 1 ? -1 : 1
        select IsFolded ? Team(team, name(team), new(0, Fold(true) - aside * (Top - Lowest) / 4), new(Kit.Width, (Top - Lowest) / 2 - Look.Gap))
            : Team(team, name(team), new(aside * 336, Fold(true)), new(640, Top - Lowest));

    /// <summary>A team's name above its marbles.</summary>
    Panel Team(int team, Control name, Vector2 at, Vector2 size)
    {
        const float edge = 20, largest = 600;
        var head = name.Size.Y + 30;
        name.At = new(0, (size.Y - head) / 2 - 4);
        var panel = new Panel { At = at, Size = size, Children = { name } };
        var marbles = mode.LineUp!.Team(team).Take(mode.Marbles).ToArray();
        var cells = Crowd.Cells(marbles.Length, size.Y / 2 - head, edge - size.Y / 2, size.X - 2 * edge, 0, largest);
        panel.Children.AddRange(marbles.Zip(cells, (slot, cell) => New(slot, cell.At, cell.Wide * 0.88f)));
        return panel;
    }

    const float GroupHeight = 580;

    /// <summary>Above the first row of groups, and between the second and the third.</summary>
    public const float NationsTop = NationsFold + 2 * GroupHeight, NationsFold = -56;

    /// <summary>Eight groups of four countries.</summary>
    public static IEnumerable<Control> Nations()
    {
        for (var group = 0; group < Rondeva.Nations.All.Length / Rondeva.Nations.GroupSize; group++)
        {
            var panel = new Panel
            {
                At = new(group % 2 == 0 ? -336 : 336, 814 - group / 2 * GroupHeight), Size = new(640, GroupHeight - Look.Gap),
                Children = { new Label("", $"GROUP {(char)('A' + group)}") { At = new(0, 234), Height = Look.Small, Colour = Look.SoftText } },
            };
            for (var position = 0; position < Rondeva.Nations.GroupSize; position++)
                panel.Children.Add(Nation(group * Rondeva.Nations.GroupSize + position + 1, new(position % 2 * 300 - 150, 118 - position / 2 * 244)));
            yield return panel;
        }
    }

    static Marble Nation(int nation, Vector2 at)
    {
        var skin = Rondeva.Nations.All[nation - 1];
        return new Marble("MarbleID", () => Rondeva.Nations.Choose(nation))
        {
            At = at, Size = new(158), Children =
            {
                new Label("", Looks.NameOf(skin)) { At = new(0, -108), Width = 290, Height = Look.Small },
                new Image("MarblesWorldCupSelected", "pointer") { At = new(0, 84), Size = new(70) }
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
