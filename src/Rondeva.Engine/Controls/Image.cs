namespace Rondeva.Engine;

/// <summary>A picture on the canvas. Without one it draws nothing.</summary>
public sealed class Image(string name = "", string? picture = null) : Control(name)
{
    public Picture? Picture { get; set; } = picture is null ? null : Pictures.Find(picture);

    public Colour Tint { get; set; } = Colour.White;

    public override void Draw(Painter painter)
    {
        if (Picture is not null)
            painter.Draw(Picture, Position, Size * WorldScale, Rotation, Tint);
    }
}
