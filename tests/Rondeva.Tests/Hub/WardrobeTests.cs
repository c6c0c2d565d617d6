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
    [InlineData(2.9999993f, true, new[] { 5 }, 0)]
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

    [Fact]
    public void A_marble_keeps_its_trail_whatever_it_wears()
    {
        var skins = Dress(2);
        skins.Trail(new(1, 2, 3));

        skins.Pick(ItemOf(212));

        Assert.Equal(new Colour(1, 2, 3), Mode.Elimination.LineUp![2].Trail);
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

    static Item ItemOf(int skin) => Catalogue.Families.SelectMany(shelf => Enumerable.Range(shelf.FirstPage, shelf.PageCount).SelectMany(shelf.OnPage)).First(item => item.Number == skin);

    /// <summary>Opens the wardrobe for a marble of the Elimination line-up, which wears skin 17.</summary>
    static MainSkins Dress(int place)
    {
        Mode.Elimination.LineUp![place].Skin = 17;
        var skins = new MainSkins();
        skins.Open(Mode.Elimination.LineUp[place]);
        return skins;
    }
}
