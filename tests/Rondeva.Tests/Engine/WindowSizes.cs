using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

public sealed class WindowSizes
{
    /// <summary>A game that can't open its window could never be mended from within.</summary>
    [Theory]
    [InlineData("1500 900 filled", 1500, true)]
    [InlineData("547 972 free\n", 547, false)]
    [InlineData("", null, false)]
    [InlineData("1500", null, false)]
    [InlineData("-5 900 free", null, false)]
    [InlineData("NaN 1e9 filled", null, false)]
    public void Only_a_sensible_size_is_taken_up_again(string file, int? wide, bool isFilled)
    {
        using var folder = new TempFolder();
        Assert.Null(KeptSize.Read());
        File.WriteAllText(Path.Combine(folder.Path, "window.txt"), file);
        Assert.Equal((wide, isFilled), ((int?)KeptSize.Read()?.Size.X, KeptSize.Read()?.IsFilled ?? false));

        KeptSize.Write(new Vector2(1280, 720), true);
        Assert.Equal((new Vector2(1280, 720), true), KeptSize.Read());
    }
}
