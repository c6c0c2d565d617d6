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
            Children =
            {
                Pieces.Header("Classic", "ClassicBack", menu.Back),
                new GoldRing { At = new(0, -310), Size = new(400) },
                Door("ClassicTracks", "Tracks", "icon_road", -336, -650, () => menu.Go(Face.Tracks)),
                Door("ClassicTheme", "Theme", "icon_palette", 336, -650, menu.Hub.ThemeClick),
                Door("ClassicOnline", "Online", "icon_globe", 0, -1030, () => Invite(menu.Hub)),
                Door("Leaderboard", "Best scores", "icon_ranking", -336, -840, () => menu.Go(Face.Scores)),
                Door("ToggleClick", "", "icon_trail", 336, -840, Player.isTrail.Flip).Follows(it => it.Text = Player.isTrail.IsOn ? "TRAIL ON" : "TRAIL OFF"),
            },
        };
        page.Children.AddRange(Edition.All.Select((edition, place) => Card(menu, edition, place)));
        return page;
    }

    /// <summary>The same lobby, for rooms that race on the classic levels.</summary>
    static void Invite(MainMenu hub)
    {
        Launcher.IsClassic = true;
        hub.Enter(OnlineScene.Annex);
    }

    static Button Door(string name, string text, string icon, float x, float y, Action pressed) => new(name, text, icon) { At = new(x, y), Size = new(640, 160), Pressed = { pressed } };

    /// <summary>The cards share the width.</summary>
    static Panel Card(ClassicMenu menu, Edition edition, int place)
    {
        var pitch = (Pieces.Width + Look.Gap) / Edition.All.Length;
        var wide = pitch - Look.Gap;
        return new()
        {
            At = new((place - (Edition.All.Length - 1) / 2f) * pitch, 460), Size = new(wide, 1060),
            Children =
            {
                new Marble("Dress" + edition.Name, () => menu.Enter(edition)) { At = new(0, 130), Size = new(Math.Min(540, wide * 0.86f)), IsAlive = true }.Follows(it => it.Wear(edition.Own)),
                new Button(edition.Name, edition.Name) { At = new(0, -370), Size = new(wide - 80, 190), Colour = Look.Emerald, Pressed = { () => menu.Enter(edition) } },
            },
        };
    }
}
