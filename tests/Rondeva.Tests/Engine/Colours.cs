using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class Colours
{
    /// <summary>A button that is held down gets darker, and a black one can't.</summary>
    [Fact]
    public void Stay_within_their_range()
    {
        Assert.Equal(new(0, 121, 255), new Colour(0, 128, 255).Lighter(-0.05f));
        Assert.Equal(Colour.White, Colour.White.Darker(-0.05f));
    }

    [Theory]
    [InlineData(0xE6ECFF, 0xF2F2F5, true)]
    [InlineData(0x5AA8E6, 0x749FF4, true)]
    [InlineData(0xE6A064, 0xAE814E, true)]
    [InlineData(0x0A0A8C, 0x202142, true)]
    [InlineData(0x000000, 0x000000, true)]
    [InlineData(0xFFFFFF, 0xFFFFFF, true)]
    [InlineData(0xFF00FF, 0x1AFF1A, true)]
    [InlineData(0xF5AF70, 0x2B3A31, false)]
    [InlineData(0x14603C, 0xF2F2F5, false)]
    public void What_melts_into_the_ground_has_an_edge_that_is_seen(int colour, int ground, bool melts)
    {
        var (own, behind) = (Colour.Hex(colour), Colour.Hex(ground));

        var edge = own.EdgeOn(behind);

        Assert.Equal(melts, edge is not null);
        Assert.True((edge ?? own).ContrastTo(behind) >= 3);
    }
}
