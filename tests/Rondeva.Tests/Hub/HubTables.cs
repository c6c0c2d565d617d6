using Rondeva.Engine;

namespace Rondeva.Tests.Hub;

public sealed class HubTables
{
    [Theory]
    [InlineData(1, 1, 1, "teams1marble1id", true)]
    [InlineData(60, 1, 60, "teams1marble60id", true)]
    [InlineData(61, 2, 1, "teams2marble1id", false)]
    [InlineData(121, 3, 1, "teams3marble1id", false)]
    [InlineData(266, 9, 1, "teams9marble1id", false)]
    [InlineData(309, 12, 10, "teams12marble10id", false)]
    public void A_place_in_the_teams_line_up_knows_its_team_and_key(int flat, int team, int number, string key, bool own)
    {
        var slot = Mode.Teams.LineUp![flat];

        Assert.Equal((team, number, key, own), (slot.Team, slot.Number, slot.Key("marble"), slot.IsOwn));
    }

    [Theory]
    [InlineData("RGBA(206, 17, 38, 255)", 206)]
    [InlineData("1,2,3,4", 1)]
    [InlineData("RGBA(1, 2, 3)", null)]
    [InlineData("RGBA(256, 0, 0, 255)", null)]
    [InlineData("", null)]
    public void A_stored_trail_is_read_or_refused(string text, int? red) => Assert.Equal(red, TrailText.Read(text)?.R);

    [Fact]
    public void Every_skin_has_the_key_that_says_it_is_bought()
    {
        Assert.Equal(462, Looks.All.Count);
        Assert.Equal(["skincountry1bought", "skinstate204bought", "skincolor401bought"], new[] { 1, 204, 401 }.Select(skin => Looks.Find(skin)!.BoughtKey));
        Assert.Equal(new Colour(155, 67, 155), Looks.TrailOf(550));
        Assert.Equal(Colour.White, Looks.TrailOf(620));
    }
}
