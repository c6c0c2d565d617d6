using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Hub.Pages;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>Who races, and the way into the race.</summary>
static class RosterPage
{
    const float Top = 1060;
    const float Bottom = -560;

    public static Group Build(ClassicMenu menu) => new("ClassicRoster")
    {
        Children =
        {
            Pieces.Header("Marbles", "ClassicRosterBack", menu.Back),
            new Group { Parts = { new Roster(menu) } },
            new Button("ClassicRandom", "Shuffle", "icon_shuffle") { Size = new(640, 140), Pressed = { () => menu.Edition.Shuffle(menu.Mode.LineUp!) } }
                .Follows(it => it.At = new(menu.Edition.HasChoice ? -336 : 0, -840)),
            new Button("SwitchClick", icon: "icon_globe") { At = new(336, -840), Size = new(640, 140), Pressed = { () => Edition.CountryState.Value = (Edition.CountryState + 1) % 3 } }.Follows(it =>
            {
                it.Shown = menu.Edition.HasChoice;
                it.Text = menu.Edition.Drawn is [var family] ? Catalogue.Of(family).Title : "Both";
            }),
            new Button("ClassicSpectate", "Watch", "icon_eye") { At = new(-410, -1050), Size = new(492, 230), Pressed = { () => menu.Play(true) } },
            new Button("ClassicPlay", "PLAY", "icon_flag") { At = new(258, -1050), Size = new(796, 230), Colour = Look.Emerald, TextHeight = 110, Corner = 70, Pressed = { () => menu.Play(false) } },
        },
    };

    /// <summary>Drawn anew when another number of marbles or teams takes part.</summary>
    sealed class Roster(ClassicMenu menu) : Component
    {
        (ClassicMode, int, int) drawn;

        public override void LateFrame()
        {
            var wanted = (menu.Mode, menu.Mode.Fielded, menu.Mode.TeamCount?.Value ?? menu.Mode.Zombies?.Value ?? 0);
            if (menu.Face != Face.Roster || wanted == drawn)
                return;
            drawn = wanted;
            Node.Children.Clear();
            Node.Children.AddRange(menu.Mode.Kind switch
            {
                Kind.Teams => Grouped(menu.Mode.TeamCount!, team => menu.Mode.LineUp!.Team(team).Take(menu.Mode.Marbles)),
                Kind.Tournament => Grouped(menu.Mode.Marbles, group => menu.Mode.LineUp!.Slots.Skip(4 * (group - 1)).Take(4)),
                Kind.Zombie => Spread(menu.Mode.LineUp!.Slots.Take(menu.Mode.Fielded), Bottom + 260).Concat(Zombies()),
                Kind.Multiply when !menu.Edition.HasColours => Enumerable.Range(1, menu.Mode.Fielded).SelectMany(Painted),
                _ => Spread(menu.Mode.LineUp!.Slots.Take(menu.Mode.Fielded), Bottom),
            });
        }

        IEnumerable<Control> Spread(IEnumerable<Slot> slots, float bottom) => new MarblesLayout(menu.Mode, menu.Hub.MarbleID, "EnemyID").Spread(slots, Top, bottom);

        /// <summary>Those who belong together share a panel.</summary>
        IEnumerable<Control> Grouped(int count, Func<int, IEnumerable<Slot>> members)
        {
            var columns = count switch { 2 => 1, 4 or 3 => menu.Mode.Kind == Kind.Teams ? 1 : 2, 8 => 2, _ => 4 };
            var (wide, high) = (Pieces.Width / columns, (Top - Bottom) / ((count + columns - 1) / columns));
            for (var group = 0; group < count; group++)
            {
                var at = new System.Numerics.Vector2((group % columns - (columns - 1) / 2f) * wide, Top - (group / columns + 0.5f) * high);
                yield return new Panel { At = at, Size = new(wide - Look.Gap, high - Look.Gap) };
                foreach (var marble in new MarblesLayout(menu.Mode, menu.Hub.MarbleID, "EnemyID").Spread(members(group + 1), at.Y + high / 2 - 24, at.Y - high / 2 + 24, at.X, wide - 48))
                    yield return marble;
            }
        }

        IEnumerable<Control> Zombies() => Enumerable.Range(1, menu.Mode.Zombies!).Select(zombie =>
            new ZombieTile($"ZombiePickZombie{zombie}", () => menu.Choose(Face.Zombies, zombie), () => Classic.Zombies.Skin(zombie), () => 0) { At = new((zombie - (menu.Mode.Zombies! + 1) / 2f) * 260, Bottom + 100), Size = new(210) });

        /// <summary>A player above the colour of its tiles.</summary>
        IEnumerable<Control> Painted(int tile)
        {
            const float wide = Pieces.Width / 2, high = (Top - Bottom) / 2;
            var (x, top) = ((tile % 2 == 0 ? 0.5f : -0.5f) * wide, menu.Mode.Fielded == 2 ? Top - high / 2 : tile > 2 ? Top - high : Top);
            yield return new Panel { At = new(x, top - high / 2), Size = new(wide - Look.Gap, high - Look.Gap) };
            yield return new Button($"MultiplyTile{tile}", icon: "icon_paint") { At = new(x, top - high + 150), Size = new(wide - 140, 170), Pressed = { () => menu.Choose(Face.Tile, tile) } }.Follows(it => it.Colour = Tiles.Of(tile));
            foreach (var marble in new MarblesLayout(menu.Mode, menu.Hub.MarbleID, "EnemyID").Spread([menu.Mode.LineUp!.Slots[tile - 1]], top - 60, top - high + 250, x, wide))
                yield return marble;
        }
    }
}
