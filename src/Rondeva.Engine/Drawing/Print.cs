using System.Numerics;
using Raylib_cs;

namespace Rondeva.Engine;

/// <summary>A picture that the game paints itself: once, and from then on it is shown as cheaply as any other.</summary>
/// <param name="size">In pixels.</param>
public sealed class Print(Vector2 size)
{
    uint frame;

    internal uint Id { get; private set; }

    internal Vector2 Size { get; } = Vector2.Round(size);

    public bool IsPainted => Id != 0;

    /// <summary>Whatever is drawn from now on lands here.</summary>
    internal void Open()
    {
        if (!IsPainted)
            Create();
        Rlgl.EnableFramebuffer(frame);
        Rlgl.Viewport(0, 0, (int)Size.X, (int)Size.Y);
    }

    /// <summary>Whatever is drawn from now on is seen in the window.</summary>
    internal static void Close(Vector2 window)
    {
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)window.X, (int)window.Y);
    }

    unsafe void Create()
    {
        Id = Rlgl.LoadTexture(null, (int)Size.X, (int)Size.Y, PixelFormat.UncompressedR8G8B8A8, 1);
        foreach (var filter in new[] { Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_MAG_FILTER })
            Rlgl.TextureParameters(Id, filter, Rlgl.TEXTURE_FILTER_LINEAR);
        // A computer without a graphics card mirrors pictures slowly.
        foreach (var way in new[] { Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_T })
            Rlgl.TextureParameters(Id, way, Rlgl.TEXTURE_WRAP_CLAMP);
        frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(frame, Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
    }

    public void Unload()
    {
        if (!IsPainted)
            return;
        Rlgl.UnloadFramebuffer(frame);
        Rlgl.UnloadTexture(Id);
        Id = 0;
    }
}
