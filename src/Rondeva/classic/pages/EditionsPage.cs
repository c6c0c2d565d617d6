using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Online;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The door to all editions, and all that they share.</summary>
static class EditionsPage
{
    /// <summary>Of a card. All its marbles are there, and above them it would be empty.</summary>
    const float Highest = 1360;

    public static Group Build(ClassicMenu menu)
    {
        Panel[] cards = [.. Edition.All.Select(edition => Card(menu, edition))];
        Control[] doors =
        [
            Door("ClassicTracks", "Tracks", "icon_road", () => menu.Go(ClassicPage.Tracks)),
            Door("ClassicTheme", "Theme", "icon_palette", menu.Hub.ThemeClick),
            Door("ClassicOnline", "Online", "icon_globe", () => Invite(menu.Hub)),
            Door("Leaderboard", "Best scores", "icon_ranking", () => menu.Go(ClassicPage.Scores)),
            Kit.OnOff("Trail", "ToggleClick", Player.isTrail),
        ];
        // In a wide window they have a page of their own.
        var shared = new Group
        {
            Children = { new GoldRing { At = new(0, -495), Size = new(760) }.WhenOpen(open => new(0, open.At.Y + 131), new(1000)) },
        }.WhenOpen(_ => new(Spread.Pitch, 0));
        shared.Children.AddRange(doors);
        var page = new Group("ClassicEditions") { Children = { Kit.Header("Classic", "ClassicBack", menu.Back), shared } };
        page.Children.AddRange(cards);
        return page.Follows(it =>
        {
            var open = Spread.On(it.Scene!);
            var room = Area.Between(open?.Top ?? 1070, open?.Bottom ?? -60);
            foreach (var (card, cell) in cards.Zip((room with { Size = new(room.Size.X, Math.Min(room.Size.Y, Highest)) }).Cells(cards.Length, cards.Length)))
                (card.At, card.Size) = (cell.At, cell.Size);
            Columns.Beside((open?.Bottom ?? -1185) + 115, doors, 230, 18);
        });
    }

    /// <summary>The same lobby, for rooms that race on the classic levels.</summary>
    static void Invite(MainMenu hub)
    {
        Launcher.IsClassic = true;
        hub.Enter(OnlineScene.Annex);
    }

    static Button Door(string name, string text, string icon, Action pressed) =>
        new(name, text, icon) { HasIconAbove = true, TextHeight = Look.Small, Pressed = { pressed } };

    /// <summary>Behind the player's marble stand some others of the edition.</summary>
    static Panel Card(ClassicMenu menu, Edition edition)
    {
        const float high = 210;
        var own = new Marble("Dress" + edition.Name, () => menu.Enter(edition)) { IsAlive = true }.Follows(it => it.Wear(edition.Own));
        var enter = new Button(edition.Name, edition.Name) { TextHeight = Look.Heading, Colour = Look.Emerald, Pressed = { () => menu.Enter(edition) } };
        var others = Others(edition);
        var card = new Panel();
        card.Children.AddRange([.. others, own, enter]);
        return card.Follows(it =>
        {
            var (wide, low) = (it.Size.X - 64, -it.Size.Y / 2);
            (enter.At, enter.Size) = (new(0, low + 40 + high / 2), new(wide, high));
            own.Size = new(Math.Min(510, 0.86f * wide));
            own.At = new(0, low + high + 110 + own.Size.Y / 2);
            foreach (var (marble, (at, size)) in others.Zip(spots))
            {
                (marble.At, marble.Size) = (own.At + at * own.Size, size * own.Size);
                marble.Shown = marble.At.Y + marble.Size.Y / 2 < -low;
            }
        });
    }

    /// <summary>Above the player's marble, measured in that. A low card has no room for the first rows.</summary>
    static readonly (Vector2 At, float Size)[] spots =
    [
        (new(0, 1.24f), 0.38f),
        (new(-0.2f, 1), 0.42f), (new(0.2f, 1), 0.42f),
        (new(0, 0.73f), 0.45f), (new(-0.35f, 0.57f), 0.47f), (new(0.35f, 0.57f), 0.47f),
    ];

    /// <summary>None looks like the player's own, whatever that wears.</summary>
    static Marble[] Others(Edition edition)
    {
        int[] skins = [.. Looks.All.Where(skin => skin.Family == edition.Families[0]).Skip(13).Take(spots.Length + 1).Select(skin => skin.Number)];
        return [.. spots.Select((_, index) => new Marble().Follows(it => it.Wear(skins.Where(skin => skin != edition.Own.Skin).ElementAt(index))))];
    }
}
