using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Hub.Pages;
using Rondeva.Tracks;

namespace Rondeva.Tests.Hub;

public sealed class HubTables
{
    /// <summary>Whoever adds a mode, a marble or a track learns what is still missing.</summary>
    [Fact]
    public void Every_mode_has_a_scene_and_an_index_and_all_that_is_chosen_from_has_pictures()
    {
        Mode[] modes = [.. Mode.All, Mode.Online];
        ClassicMode[] classics = [.. Edition.All.SelectMany(edition => edition.Modes)];
        string[] pictures =
        [
            .. Mode.All.Concat(classics.Where(mode => mode.Kind != Kind.Levels)).Select(mode => mode.Picture),
            .. Looks.All.Select(skin => $"skin{skin.Number}"),
            .. TrackLibrary.All.Concat(TrackPool.Official).Select(TrackButton.PictureOf),
        ];

        Assert.Empty((string[])
        [
            .. from mode in modes.Concat(classics) where !Scenes.IsKnown(mode.Scene) select $"App.cs has no scene {mode.Scene}",
            .. from taken in modes.GroupBy(mode => mode.Index, mode => mode.Name) where taken.Count() > 1 select $"{string.Join(" and ", taken)} have the index {taken.Key}",
            .. from picture in pictures where Pictures.Find(picture) is null select $"there is no picture {picture}",
        ]);
    }

    /// <summary>Line-ups of earlier games must still be found.</summary>
    [Theory]
    [InlineData(0, 1, 1, "eliminationmarble1id", true)]
    [InlineData(0, 120, 1, "eliminationmarble120id", false)]
    [InlineData(1, 60, 1, "teams1marble60id", true)]
    [InlineData(1, 61, 2, "teams2marble1id", false)]
    [InlineData(1, 121, 3, "teams3marble1id", false)]
    [InlineData(1, 266, 9, "teams9marble1id", false)]
    [InlineData(1, 309, 12, "teams12marble10id", false)]
    [InlineData(6, 8, 1, "beatsmarble8id", false)]
    [InlineData(7, 11, 1, "football1marble11id", true)]
    [InlineData(7, 12, 2, "football2marble1id", false)]
    [InlineData(10, 1, 1, "multiplayermarbleid", true)]
    public void A_place_in_a_line_up_knows_its_team_and_its_key(int mode, int flat, int team, string key, bool isOwn)
    {
        var slot = Mode.All.Append(Mode.Online).First(one => one.Index == mode).LineUp![flat];

        Assert.Equal((team, key, isOwn), (slot.Team, slot.Key("marble"), slot.IsOwn));
    }

    [Theory]
    [InlineData("RGBA(206, 17, 38, 255)", 206)]
    [InlineData("1,2,3,4", 1)]
    [InlineData("RGBA(1, 2, 3)", null)]
    [InlineData("RGBA(256, 0, 0, 255)", null)]
    [InlineData("", null)]
    public void A_stored_trail_is_read_or_refused(string text, int? red) => Assert.Equal(red, TrailText.Read(text)?.R);

    [Fact]
    public void No_skin_goes_and_each_keeps_the_key_that_says_it_is_bought()
    {
        Assert.InRange(Looks.All.Count, 462, Looks.Customs.First);
        Assert.Equal(["skincountry1bought", "skinstate204bought", "skincolor401bought"], new[] { 1, 204, 401 }.Select(skin => Looks.Find(skin)!.BoughtKey));
    }
}
