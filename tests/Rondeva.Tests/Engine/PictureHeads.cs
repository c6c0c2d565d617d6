using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Rondeva.Engine;

namespace Rondeva.Tests.Engine;

/// <summary>What the player brings is looked at before it is read: a file of a megabyte can hold a picture of gigabytes.</summary>
public sealed class PictureHeads
{
    const string Png = "89504E470D0A1A0A0000000D49484452";
    const string Jpeg = "FFD8 FFE1000A 457869660000FFC0 FFDB0004 0102 FFC2 0011 08 0BB8 0FA0 03 0000000000";

    /// <summary>A phone that was held upright says so, in one of two orders of bytes.</summary>
    const string Little = "FFD8 FFE10022 457869660000 49492A0008000000 0100 1201 0300 01000000 06000000 00000000 FFC2 0011 08 0BB8 0FA0 03";
    const string Big = "FFD8 FFE10022 457869660000 4D4D002A00000008 0001 0112 0003 00000001 00080000 00000000 FFC2 0011 08 0BB8 0FA0 03";

    [Theory]
    [InlineData(Little, 3000, 4000)]
    [InlineData(Big, 3000, 4000)]
    [InlineData(Png + "00000258 00000190 0802", 600, 400)]
    [InlineData(Jpeg, 4000, 3000)]
    [InlineData("FFD8 FFC0 0011 08 2340 2F00 03 00000000000000000000000000", 12032, 9024)]
    [InlineData(Png + "00004E20 00004E20 0802", 0, 0)]
    [InlineData(Png + "00000000 00000190 0802", 0, 0)]
    [InlineData("FFD8 FFE10002 FFE10002 FFE10002 FFE10002 FFE10002 FFE1", 0, 0)]
    [InlineData("FFD8", 0, 0)]
    [InlineData("", 0, 0)]
    public void Tell_the_size_or_that_there_is_no_picture(string bytes, int width, int height)
    {
        using var folder = new TempFolder();
        var file = Path.Combine(folder.Path, "picture");
        File.WriteAllBytes(file, Convert.FromHexString(bytes.Replace(" ", "")));

        Assert.Equal(width == 0 ? null : new Vector2(width, height), PictureHead.SizeOf(file));
    }

    /// <summary>Opening it would wait for ever, and all pictures after it as well.</summary>
    [Fact]
    public async Task A_pipe_is_no_picture()
    {
        if (!OperatingSystem.IsLinux())
            return;
        using var folder = new TempFolder();
        var (pipe, link) = (Path.Combine(folder.Path, "pipe.png"), Path.Combine(folder.Path, "link.png"));
        Process.Start("mkfifo", [pipe]).WaitForExit();
        File.CreateSymbolicLink(link, pipe);

        var looking = Task.Run(() => (PictureHead.SizeOf(pipe), PictureHead.SizeOf(link)));
        Assert.Equal((null, null), await looking.WaitAsync(TimeSpan.FromSeconds(10)));
    }

    /// <summary>Otherwise a marble that was just made would be a riddle until the next start.</summary>
    [Fact]
    public async Task What_a_virus_scanner_holds_for_a_moment_is_seen_afterwards()
    {
        using var folder = new TempFolder();
        var file = Path.Combine(folder.Path, "marble.png");
        new Pixels(250, 250).Save(file);

        // It may come before the size is known, and once more before the pixels are read.
        FileStream Held() => new(file, FileMode.Open, FileAccess.Read, FileShare.None);
        using (Held())
            Assert.Null(Pictures.FromFile(file));
        Assert.NotNull(Pictures.FromFile(file));
        Task<Raylib_cs.Image> reading;
        using (Held())
        {
            reading = Task.Run(() => Photograph.Read(file, 1024));
            await Task.Delay(100);
        }
        var pixels = await reading;
        Raylib.UnloadImage(pixels);
        Assert.Equal(250, pixels.Width);
    }

    [Theory]
    [InlineData(3000, 1400, 1024, 477)]
    [InlineData(3, 5000, 1, 1024)]
    [InlineData(600, 400, 600, 400)]
    public void A_large_one_is_shrunk_to_the_size_that_it_is_said_to_have(int width, int height, int kept, int high)
    {
        using var folder = new TempFolder();
        var file = Path.Combine(folder.Path, "photo.png");
        var drawn = Raylib.GenImageColor(width, height, Color.Red);
        Raylib.ExportImage(drawn, file);
        Raylib.UnloadImage(drawn);

        var photo = Photograph.Read(file, 1024);
        Raylib.UnloadImage(photo);

        Assert.Equal((kept, high), (photo.Width, photo.Height));
        Assert.Equal(new Vector2(kept, high), Photograph.Fit(new(width, height), 1024));
    }
}
