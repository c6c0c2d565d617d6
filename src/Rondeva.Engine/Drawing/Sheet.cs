using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>A picture in graphics memory, read from its file when it is first needed.</summary>
sealed class Sheet(string path)
{
    Texture2D texture;
    bool tried;

    public Sheet(Raylib_cs.Image image) : this("") => Take(Raylib.ImageCopy(image));

    /// <summary>0 for a file that can't be read as a picture.</summary>
    public uint Id
    {
        get
        {
            if (!tried)
                Take(Raylib.LoadImage(path));
            return texture.Id;
        }
    }

    public float Width => texture.Width;
    public float Height => texture.Height;

    void Take(Raylib_cs.Image image)
    {
        tried = true;
        if (image.Width == 0)
            return;
        // Colour and cover are multiplied once, here: otherwise smaller copies of a picture get dark edges.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        Raylib.ImageAlphaPremultiply(ref image);
        texture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
    }

    public void Unload()
    {
        if (texture.Id != 0)
            Raylib.UnloadTexture(texture);
        (texture, tried) = (default, false);
    }
}
