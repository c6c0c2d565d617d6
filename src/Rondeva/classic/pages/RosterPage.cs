using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Who races, and the way into the race.</summary>
static class RosterPage
{
    const float Edge = 28, Title = 116;

    /// <summary>Height of the largest buttons.</summary>
    const float Foot = 230;

    public static Group Build(ClassicMenu menu) => new Group("ClassicRoster")
    {
        Children = { Kit.Header("Marbles", "ClassicRosterBack", menu.Back), new Roster(menu).Build() },
    };

    /// <summary>Drawn anew when another number of marbles or teams takes part.</summary>
    sealed class Roster(ClassicMenu menu)
    {
        Scene Scene => menu.Scene;

        /// <summary>For the marbles, above the buttons.</summary>
        Area Room => Spread.On(Scene)?.Above(Foot) ?? Spread.Across(Scene, 1080, -735);

        ClassicMode Mode => menu.Mode;

        /// <summary>The player chooses what colour each one turns its tiles into.</summary>
        bool HasTiles => Mode.Kind == Kind.Multiply && !menu.Edition.HasColours;

        public Group Build() => new Group().Fills(_ => (Mode, Mode.Fielded, Mode.TeamCount?.Value ?? Mode.Zombies?.Value, Room), Fill);

        void Fill(Group page)
        {
            var field = Mode.LineUp!.Slots.Take(Mode.Fielded).ToArray();
            page.Children.AddRange(Mode.Kind switch
            {
                Kind.Teams => Panels([.. Enumerable.Range(1, Mode.TeamCount!).Select(team => Mode.LineUp.Team(team).Take(Mode.Marbles).ToArray())],
                    i => i == 0 ? "Your team" : $"Team {i + 1}"),
                Kind.Tournament => Panels([.. field.Chunk(4)], i => $"Group {i + 1}"),
                Kind.Zombie => Against(field),
                Kind.Multiply when HasTiles => Panels([.. field.Chunk(1)], _ => "", Tile),
                _ => [Panel(Room, field, "")],
            });
            page.Children.AddRange(Buttons());
        }

        /// <summary>Those who belong together share a panel.</summary>
        IEnumerable<Control> Panels(Slot[][] groups, Func<int, string> title, Func<int, Button>? beneath = null)
        {
            var columns = Scene.HasTwoPages ? groups.Length switch { > 8 => 8, > 4 => 4, var few => few }
                : groups.Length switch { > 4 => 4, > 1 when Mode.Kind != Kind.Teams => 2, _ => 1 };
            return Room.Cells(groups.Length, columns).Select((cell, i) => Panel(cell, groups[i], title(i), beneath?.Invoke(i + 1)));
        }

        /// <summary>The zombies stand below the others, in a wide window beside them.</summary>
        IEnumerable<Control> Against(Slot[] field)
        {
            const float high = 230 + Title + 2 * Edge;
            Area[] sides = Scene.HasTwoPages ? [.. Room.Cells(2, 2)] : [Room.Above(high), Room.Below(Room.Size.Y - high - Look.Gap)];
            return [Panel(sides[0], field, ""), Zombies(sides[1])];
        }

        /// <summary>The marbles take what a title and a button leave.</summary>
        Panel Panel(Area area, Slot[] marbles, string title, Button? button = null)
        {
            var (panel, size) = (new Panel { At = area.At, Size = area.Size }, area.Size);
            var (wide, high, low) = (size.X - 2 * Edge, size.Y / 2 - Edge, Edge - size.Y / 2);
            if (title != "")
                panel.Children.Add(Heading(title, high));
            if (button is not null)
            {
                (button.At, button.Size) = (new(0, low + 75), new(Math.Min(640, wide), 150));
                panel.Children.Add(button);
                low += 150 + Edge;
            }
            panel.Children.AddRange(new MarblesLayout(Mode, area, menu.Hub.MarbleID, "EnemyID").Named(marbles, Area.Between(high - (title == "" ? Edge : Title), low, wide)));
            return panel;
        }

        static Label Heading(string text, float high) => new("", text) { At = new(0, high - 26), Height = Look.Small, Colour = Look.SoftText };

        Panel Zombies(Area area)
        {
            int count = Mode.Zombies!;
            var room = new Area(new(0, -Title / 2), area.Size - new Vector2(2 * Edge, Title + 2 * Edge));
            var panel = new Panel
            {
                At = area.At, Size = area.Size, Children = { Heading(count == 1 ? "The zombie" : "The zombies", area.Size.Y / 2 - Edge) },
            };
            panel.Children.AddRange(Enumerable.Range(1, count).Zip(Crowd.Cards(count, room, 1), (zombie, cell) =>
                new ZombieTile($"ZombiePickZombie{zombie}", () => menu.Choose(ClassicPage.Zombies, zombie), () => Classic.Zombies.Skin(zombie), () => 0)
                {
                    At = cell.At, Size = cell.Size,
                }));
            return panel;
        }

        Button Tile(int tile) => new Button($"MultiplyTile{tile}", "TILES", "icon_paint") { Pressed = { () => menu.Choose(ClassicPage.Tile, tile) } }
            .Follows(it => it.Colour = Tiles.Of(tile));

        /// <summary>What changes all opponents at once, and the ways into the race.</summary>
        IEnumerable<Control> Buttons()
        {
            List<Button> buttons = [new("ClassicRandom", "SHUFFLE", "icon_shuffle") { Pressed = { () => menu.Edition.Shuffle(Mode.LineUp!) } }];
            if (menu.Edition.HasChoice)
                buttons.Add(new Button("SwitchClick", icon: "icon_globe") { Pressed = { () => Edition.CountryState.Value = (Edition.CountryState + 1) % 3 } }
                    .Follows(it => it.Text = menu.Edition.Drawn is [var family] ? Catalogue.Of(family).Title.ToUpperInvariant() : "BOTH"));
            if (HasTiles)
                buttons.Add(new("ClassicRandomTiles", "TILES", "icon_paint") { Pressed = { Tiles.Shuffle } });
            var watch = new Button("ClassicSpectate", "WATCH", "icon_eye") { At = new(-410, -1050), Size = new(492, Foot), Pressed = { () => menu.Play(true) } };
            var play = new Button("ClassicPlay", "PLAY", "icon_flag")
            {
                At = new(258, -1050), Size = new(796, Foot), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => menu.Play(false) },
            };
            if (Spread.On(Scene) is not { } open)
            {
                // One alone is no wider than one of two.
                Columns.Beside(-840, buttons, 140, width: buttons.Count == 1 ? 640 : Kit.Width);
                return [.. buttons, watch, play];
            }
            buttons.Add(watch);
            Columns.Beside(open.Bottom + Foot / 2, buttons, Foot);
            foreach (var button in buttons)
                button.HasIconAbove = true;
            (play.At, play.Size) = (new(Spread.Pitch, open.Bottom + Foot / 2), new(Kit.Width, Foot));
            return [.. buttons, play];
        }
    }
}
