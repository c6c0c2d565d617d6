using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>A picture file in graphics memory.</summary>
sealed class Sheet(string path)
{
    Texture2D texture;
    bool tried;

    /// <summary>0 for a file that can't be read as a picture.</summary>
    public uint Id
    {
        get
        {
            if (!tried)
                Load();
            return texture.Id;
        }
    }

    public float Width => texture.Width;
    public float Height => texture.Height;

    void Load()
    {
        tried = true;
        var image = Raylib.LoadImage(path);
        if (image.Width == 0)
            return;
        Clear(ref image);
        texture = Raylib.LoadTextureFromImage(image);
        Raylib.UnloadImage(image);
        Raylib.GenTextureMipmaps(ref texture);
        Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
    }

    // Colour and cover are multiplied once, here: otherwise smaller copies of a picture get dark edges.
    static void Clear(ref Raylib_cs.Image image)
    {
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        Raylib.ImageAlphaPremultiply(ref image);
    }

    public void Unload()
    {
        if (texture.Id != 0)
            Raylib.UnloadTexture(texture);
        (texture, tried) = (default, false);
    }
}
