using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>Reads the player's own pictures, which are often far larger than anything that shows them.</summary>
static class Photograph
{
    static readonly Lock reading = new();

    /// <summary>The size that is kept of it, in whole pixels.</summary>
    public static Vector2 Fit(Vector2 size, int longest)
    {
        var part = Math.Min(1, longest / Math.Max(1, Math.Max(size.X, size.Y)));
        return new(Math.Max(1, MathF.Floor(size.X * part)), Math.Max(1, MathF.Floor(size.Y * part)));
    }

    /// <summary>Reads it upright. A large one takes hundreds of megabytes until it is shrunk: so one after the other. Without a width there is none.</summary>
    public static Raylib_cs.Image Read(string path, int longest)
    {
        using var turn = reading.EnterScope();
        var photo = PictureFile.Load(path);
        if (photo.Width <= 0)
            return photo;
        if (Fit(new(photo.Width, photo.Height), longest) is var size && ((int)size.X < photo.Width || (int)size.Y < photo.Height))
            Raylib.ImageResize(ref photo, (int)size.X, (int)size.Y);
        var (isMirrored, quarters) = PictureHead.WayUp(path);
        if (isMirrored)
            Raylib.ImageFlipHorizontal(ref photo);
        for (; quarters > 0; quarters--)
            Raylib.ImageRotateCW(ref photo);
        return photo;
    }
}
