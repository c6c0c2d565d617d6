using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Pictures on disk. What reads and draws them can't open every path on Windows, so it is only ever handed bytes.</summary>
static class PictureFile
{
    /// <summary>Without a width there is none.</summary>
    public static Raylib_cs.Image Load(string path)
    {
        try
        {
            return Patience.Try(() => File.ReadAllBytes(path)) is [var first, ..] bytes ? Raylib.LoadImageFromMemory(first == 0xFF ? ".jpg" : ".png", bytes) : default;
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            Log.Write($"Can't read {path}: {fault.Message}");
            return default;
        }
    }

    /// <summary>As a PNG file.</summary>
    public static unsafe void Save(Raylib_cs.Image image, string path)
    {
        var length = 0;
        fixed (byte* kind = ".png\0"u8)
        {
            var png = Raylib.ExportImageToMemory(image, (sbyte*)kind, &length);
            try
            {
                File.WriteAllBytes(path, new ReadOnlySpan<byte>(png, length));
            }
            finally
            {
                Raylib.MemFree(png);
            }
        }
    }
}
