namespace Rondeva.Bake;

/// <summary>The file in which Windows looks for a program's icon: the same picture in several sizes.</summary>
static class Icon
{
    static readonly int[] sizes = [256, 128, 64, 32, 16];

    public static void Save(Picture picture, string path)
    {
        byte[][] pictures = [.. sizes.Select(size => Png.Encode(picture.Shrink(picture.Width / size)))];
        using var file = new BinaryWriter(File.Create(path));
        foreach (var word in new[] { 0, 1, sizes.Length })
            file.Write((ushort)word);
        var at = 6 + 16 * sizes.Length;
        foreach (var (size, data) in sizes.Zip(pictures))
        {
            // 0 stands for 256.
            file.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            file.Write(data.Length);
            file.Write(at);
            at += data.Length;
        }
        foreach (var data in pictures)
            file.Write(data);
    }
}
