using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>Puts single pieces of progress back, so that what happens only once can be seen again. Only there with RONDEVA_DEVELOPER=1.</summary>
static class DeveloperPage
{
    public static bool IsOn => Environment.GetEnvironmentVariable("RONDEVA_DEVELOPER") == "1";

    static readonly (string Name, Action Does)[] handlers =
    [
        ("Gems", () => Player.gemsCount += 5.5f),
        ("GiveMoney", () => Player.gemsCount += 10),
        ("GemsZero", () => Player.gemsCount = 0),
        ("TestLevel", () => Clear([.. Mode.All.Select(mode => mode.Playlist).OfType<Playlist>().Select(playlist => playlist.Amount.Key)])),
        ("TestExpansion", () => Clear("newexpansion120")),
        ("TrailsClick", () => Clear("newtrails")),
        ("TestTransferSkins", () => Clear("transfernew")),
        ("ResetSkins", () => Clear([.. Looks.All.Select(skin => skin.BoughtKey)])),
        ("TestFirstTime", () => Clear(["FirstTime", "finishedTutorial", .. new[] { Mode.Elimination, Mode.Battle }
            .SelectMany(mode => mode.LineUp!.Slots.Take(4)).Select(slot => slot.Key("marble"))])),
        ("TestReset", Settings.RemoveAll),
    ];

    public static Group Build()
    {
        var page = new Group("DeveloperUI");
        var all = handlers.Concat(MainMenu.Annexes.SelectMany(annex => annex.Handlers));
        page.Children.AddRange(all.Select((handler, i) => new Button(handler.Name, handler.Name)
        {
            At = new((i % 3 - 1) * 448, -742 - i / 3 * 116), Size = new(432, 112), TextHeight = Look.Small, Pressed = { handler.Does },
        }));
        return page;
    }

    static void Clear(params string[] keys)
    {
        foreach (var key in keys)
            Settings.Set(key, 0);
    }
}
