namespace Rondeva.Engine;

/// <summary>A picture on the canvas. Without one it draws nothing.</summary>
public sealed class Image(string name = "", string? picture = null) : Control(name)
{
    public Picture? Picture { get; set; } = picture is null ? null : Pictures.Find(picture);

    public Colour Tint { get; set; } = Colour.White;

    /// <summary>The part that is seen, from the left, 0..1.</summary>
    public float Fill { get; set; } = 1;

    /// <summary>Seen through a round hole that touches its edges.</summary>
    public bool IsRound { get; set; }

    public override void Draw(Painter painter)
    {
        if (Picture is null || Fill <= 0)
            return;
        var size = Size * WorldScale;
        if (IsRound)
        {
            painter.Disc(Picture, Position, size, Rotation, Tint);
            return;
        }
        painter.Part(Picture, default, new(Fill, 1), Position - new System.Numerics.Vector2(size.X * (1 - Fill) / 2, 0), size with { X = size.X * Fill }, Rotation, Tint);
    }
}
