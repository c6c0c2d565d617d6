using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Who races, and the way into the race.</summary>
static class RosterPage
{
    const float Top = 1080, Bottom = -735, Edge = 28, Title = 116, Zombie = 230;

    /// <summary>Above the zombies, where there are any.</summary>
    const float Lowest = Bottom + Zombie + Title + 2 * Edge + Look.Gap;

    public static Group Build(ClassicMenu menu) => new Group("ClassicRoster")
    {
        Children =
        {
            Kit.Header("Marbles", "ClassicRosterBack", menu.Back),
            new Group { Parts = { new Roster(menu) } },
            new Button("ClassicSpectate", "Watch", "icon_eye") { At = new(-410, -1050), Size = new(492, 230), Pressed = { () => menu.Play(true) } },
            new Button("ClassicPlay", "PLAY", "icon_flag")
            {
                At = new(258, -1050), Size = new(796, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => menu.Play(false) },
            },
        },
    }.Follows(it => it.Fold = (menu.Mode.Kind == Kind.Zombie ? Lowest : Bottom) - Look.Gap);

    /// <summary>Drawn anew when another number of marbles or teams takes part.</summary>
    sealed class Roster(ClassicMenu menu) : Component
    {
        (ClassicMode, int, int) drawn;

        ClassicMode Mode => menu.Mode;

        /// <summary>The player chooses what colour each one turns its tiles into.</summary>
        bool HasTiles => Mode.Kind == Kind.Multiply && !menu.Edition.HasColours;

        public override void LateFrame()
        {
            var wanted = (Mode, Mode.Fielded, Mode.TeamCount?.Value ?? Mode.Zombies?.Value ?? 0);
            if (menu.Page != ClassicPage.Roster || wanted == drawn)
                return;
            drawn = wanted;
            var field = Mode.LineUp!.Slots.Take(Mode.Fielded).ToArray();
            Node.Children.Clear();
            Node.Children.AddRange(Mode.Kind switch
            {
                Kind.Teams => Panels([.. Enumerable.Range(1, Mode.TeamCount!).Select(team => Mode.LineUp.Team(team).Take(Mode.Marbles).ToArray())],
                    i => i == 0 ? "Your team" : $"Team {i + 1}"),
                Kind.Tournament => Panels([.. field.Chunk(4)], i => $"Group {i + 1}"),
                Kind.Zombie => Panels([field], _ => "", Lowest).Append(Zombies()),
                Kind.Multiply when HasTiles => Panels([.. field.Chunk(1)], _ => "", Bottom, Tile),
                _ => Panels([field], _ => ""),
            });
            Node.Children.AddRange(Buttons());
        }

        /// <summary>Those who belong together share a panel.</summary>
        IEnumerable<Control> Panels(Slot[][] groups, Func<int, string> title, float bottom = Bottom, Func<int, Button>? beneath = null)
        {
            var columns = groups.Length switch { > 4 => 4, > 1 when Mode.Kind != Kind.Teams => 2, _ => 1 };
            var pitch = new Vector2((Kit.Width + Look.Gap) / columns, (Top - bottom + Look.Gap) / ((groups.Length + columns - 1) / columns));
            return groups.Select((marbles, i) => Panel(marbles, title(i), beneath?.Invoke(i + 1),
                new((i % columns - (columns - 1) / 2f) * pitch.X, Top - (i / columns + 0.5f) * pitch.Y + Look.Gap / 2), pitch - new Vector2(Look.Gap)));
        }

        /// <summary>The marbles take what a title and a button leave.</summary>
        Panel Panel(Slot[] marbles, string title, Button? button, Vector2 at, Vector2 size)
        {
            var panel = new Panel { At = at, Size = size };
            var (wide, high, low) = (size.X - 2 * Edge, size.Y / 2 - Edge, Edge - size.Y / 2);
            if (title != "")
                panel.Children.Add(Heading(title, high));
            if (button is not null)
            {
                (button.At, button.Size) = (new(0, low + 75), new(Math.Min(640, wide), 150));
                panel.Children.Add(button);
                low += 150 + Edge;
            }
            panel.Children.AddRange(new MarblesLayout(Mode, menu.Hub.MarbleID, "EnemyID").Named(marbles, high - (title == "" ? Edge : Title), low, wide));
            return panel;
        }

        static Label Heading(string text, float high) => new("", text) { At = new(0, high - 26), Height = Look.Small, Colour = Look.SoftText };

        Panel Zombies()
        {
            int count = Mode.Zombies!;
            var panel = new Panel
            {
                At = new(0, Bottom + (Zombie + Title) / 2 + Edge), Size = new(Kit.Width, Zombie + Title + 2 * Edge),
                Children = { Heading(count == 1 ? "The zombie" : "The zombies", (Zombie + Title) / 2) },
            };
            panel.Children.AddRange(Enumerable.Range(1, count).Select(zombie =>
                new ZombieTile($"ZombiePickZombie{zombie}", () => menu.Choose(ClassicPage.Zombies, zombie), () => Classic.Zombies.Skin(zombie), () => 0)
                {
                    At = new((zombie - (count + 1) / 2f) * (Zombie + 90), -Title / 2), Size = new(Zombie),
                }));
            return panel;
        }

        Button Tile(int tile) => new Button($"MultiplyTile{tile}", "Tiles", "icon_paint") { Pressed = { () => menu.Choose(ClassicPage.Tile, tile) } }
            .Follows(it => it.Colour = Tiles.Of(tile));

        /// <summary>What changes all opponents at once.</summary>
        IEnumerable<Control> Buttons()
        {
            List<Button> buttons = [new("ClassicRandom", "Shuffle", "icon_shuffle") { Pressed = { () => menu.Edition.Shuffle(Mode.LineUp!) } }];
            if (menu.Edition.HasChoice)
                buttons.Add(new Button("SwitchClick", icon: "icon_globe") { Pressed = { () => Edition.CountryState.Value = (Edition.CountryState + 1) % 3 } }
                    .Follows(it => it.Text = menu.Edition.Drawn is [var family] ? Catalogue.Of(family).Title.ToUpperInvariant() : "BOTH"));
            if (HasTiles)
                buttons.Add(new("ClassicRandomTiles", "Tiles", "icon_paint") { Pressed = { Tiles.Shuffle } });
            // One alone is no wider than one of two.
            Columns.Beside(-840, buttons, 140, width: buttons.Count == 1 ? 640 : Kit.Width);
            return buttons;
        }
    }
}
