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
}
