using System.Numerics;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Online;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

/// <summary>The door to all editions, and all that they share.</summary>
static class EditionsPage
{
    public static Group Build(ClassicMenu menu)
    {
        var page = new Group("ClassicEditions")
        {
            Fold = -90,
            Children =
            {
                Kit.Header("Classic", "ClassicBack", menu.Back),
                new GoldRing { At = new(0, -495), Size = new(760) },
            },
        };
        page.Children.AddRange(Edition.All.Select((edition, i) => Card(menu, edition, i)));
        Control[] doors =
        [
            Door("ClassicTracks", "Tracks", "icon_road", () => menu.Go(ClassicPage.Tracks)),
            Door("ClassicTheme", "Theme", "icon_palette", menu.Hub.ThemeClick),
            Door("ClassicOnline", "Online", "icon_globe", () => Invite(menu.Hub)),
            Door("Leaderboard", "Best scores", "icon_ranking", () => menu.Go(ClassicPage.Scores)),
            Kit.OnOff("Trail", "ToggleClick", Player.isTrail),
        ];
        Columns.Beside(-1070, doors, 230, 18);
        page.Children.AddRange(doors);
        return page;
    }

    /// <summary>The same lobby, for rooms that race on the classic levels.</summary>
    static void Invite(MainMenu hub)
    {
        Launcher.IsClassic = true;
        hub.Enter(OnlineScene.Annex);
    }

    static Button Door(string name, string text, string icon, Action pressed) =>
        new(name, text, icon) { HasIconAbove = true, TextHeight = Look.Small, Pressed = { pressed } };

    /// <summary>The cards share the width. Behind the player's marble stand some others of the edition.</summary>
    static Panel Card(ClassicMenu menu, Edition edition, int index)
    {
        const float high = 1130;
        var pitch = (Kit.Width + Look.Gap) / Edition.All.Length;
        var wide = pitch - Look.Gap;
        var card = new Panel { At = new((index - (Edition.All.Length - 1) / 2f) * pitch, 1070 - high / 2), Size = new(wide, high) };
        card.Children.AddRange(Others(edition));
        card.Children.AddRange(
        [
            new Marble("Dress" + edition.Name, () => menu.Enter(edition)) { At = new(0, 25), Size = new(Math.Min(510, wide * 0.8f)), IsAlive = true }
                .Follows(it => it.Wear(edition.Own)),
            new Button(edition.Name, edition.Name)
            {
                At = new(0, -420), Size = new(wide - 64, 210), TextHeight = Look.Heading, Colour = Look.Emerald, Pressed = { () => menu.Enter(edition) },
            },
        ]);
        return card;
    }

    /// <summary>None looks like the player's own, whatever that wears.</summary>
    static IEnumerable<Marble> Others(Edition edition)
    {
        (Vector2 At, float Size)[] spots = [(new(0, 395), 230), (new(-195, 315), 250), (new(195, 315), 250)];
        int[] skins = [.. Looks.All.Where(skin => skin.Family == edition.Families[0]).Skip(16).Take(spots.Length + 1).Select(skin => skin.Number)];
        return spots.Select((spot, index) => new Marble { At = spot.At, Size = new(spot.Size) }
            .Follows(it => it.Wear(skins.Where(skin => skin != edition.Own.Skin).ElementAt(index))));
    }
}
