using Rondeva.Classic;
using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Tests.Hub;

public sealed class WardrobeTests : IDisposable
{
    readonly TempFolder folder = new();

    public WardrobeTests() => Settings.Open(folder.Path);

    public void Dispose() => folder.Dispose();

    [Theory]
    [InlineData(3.5f, true, new[] { 5 }, 0.5f)]
    [InlineData(5, true, new[] { 5 }, 2)]
    [InlineData(2.99897f, true, new[] { 5 }, 0)]
    [InlineData(2.99f, true, new int[0], 2.99f)]
    [InlineData(0, false, new int[0], 0)]
    public void Emeralds_are_spent_only_while_there_are_enough(float balance, bool isOwn, int[] bought, float left)
    {
        var skins = Dress(isOwn ? 1 : 2);
        Player.gemsCount = balance;

        // In one frame, as two quick presses may be.
        skins.Pick(ItemOf(5));
        skins.Pick(ItemOf(212));

        Assert.Equal(bought, Looks.Owned);
        Assert.InRange(Settings.GetFloat("gemsCount"), left, left + 0.001f);
        Assert.Equal(isOwn ? bought.FirstOrDefault(17) : 212, Mode.Elimination.LineUp![isOwn ? 1 : 2].Skin);
    }

    /// <summary>Also where it is just the one that belongs to another skin: Japan's is white.</summary>
    [Fact]
    public void A_trail_is_that_of_the_skin_until_the_player_picks_another()
    {
        const int brazil = 5, japan = 23;
        var (skins, slot) = (Dress(2), Mode.Elimination.LineUp![2]);

        skins.Pick(ItemOf(brazil));
        Assert.Equal((Looks.TrailOf(brazil), Looks.TrailOf(brazil)), (slot.Trail, skins.currenttrail));

        skins.Trail(Colour.White);
        foreach (var skin in new[] { japan, 212, brazil })
            skins.Pick(ItemOf(skin));
        Assert.Equal((Colour.White, Colour.White), (slot.Trail, skins.currenttrail));

        skins.Trail(null);
        Assert.Equal(Looks.TrailOf(brazil), slot.Trail);
    }

    /// <summary>They kept the trail of the first skin for good.</summary>
    [Theory]
    [InlineData("RGBA(255, 255, 255, 255)", 0, 155, 58)]
    [InlineData("RGBA(1, 2, 3, 255)", 1, 2, 3)]
    [InlineData("RGBA(60, 59, 110, 255)", 60, 59, 110)]
    public void Of_the_trails_of_earlier_games_those_stay_that_were_picked(string kept, byte red, byte green, byte blue)
    {
        var slot = Mode.Elimination.Own!;
        Settings.Set(slot.Key("marble"), 5);
        Settings.Set(slot.Key("trail"), kept);
        foreach (var owned in new[] { 5, 23 })
            Settings.Set(Looks.Find(owned)!.BoughtKey, 1);

        slot.MendTrail();

        Assert.Equal(new Colour(red, green, blue), slot.Trail);
    }

    [Theory]
    [InlineData(44, 44)]
    [InlineData(0, Looks.Plain)]
    public void The_players_marbles_start_in_an_owned_skin(int owned, int worn)
    {
        Settings.Set("finishedTutorial", 1);
        Mode.Battle.LineUp![1].Skin = 12;
        if (owned != 0)
            Settings.Set(Looks.Find(owned)!.BoughtKey, 1);

        Game.Begin(folder.Path, "MainMenu");
        for (var frame = 0; frame < 3; frame++)
            Game.Frame(0.02f);

        var own = Mode.All.SelectMany(mode => mode.LineUp?.Slots ?? []).Where(slot => slot.IsOwn).ToList();
        Assert.NotEmpty(own);
        Assert.All(own, slot => Assert.Equal(slot == Mode.Battle.LineUp[1] ? 12 : worn, slot.Skin));
        Assert.Equal([worn], Looks.Owned);
    }

    [Fact]
    public void The_classic_marble_of_a_newcomer_stays_the_players_own()
    {
        foreach (var edition in Edition.All)
        {
            Player.gemsCount = Catalogue.SkinPrice;
            var (skins, first) = (new MainSkins(), edition.Own.Skin);
            skins.Open(edition.Own);

            skins.Pick(ItemOf(first + 4));
            skins.Open(edition.Own);
            skins.Pick(ItemOf(first));

            Assert.Equal((0, first), (Player.gemsCount, edition.Own.Skin));
        }
    }

    static Item ItemOf(int skin) => Catalogue.Families.SelectMany(shelf => Enumerable.Range(shelf.FirstPage, shelf.PageCount).SelectMany(shelf.OnPage)).First(item => item.Number == skin);

    /// <summary>Opens the wardrobe for a marble of the Elimination line-up, which wears skin 17.</summary>
    static MainSkins Dress(int index)
    {
        Mode.Elimination.LineUp![index].Skin = 17;
        var skins = new MainSkins();
        skins.Open(Mode.Elimination.LineUp[index]);
        return skins;
    }
}
