namespace Rondeva.Engine;

/// <summary>A picture on the canvas. Without one it draws nothing.</summary>
public sealed class Image(string name = "", string? picture = null) : Control(name)
{
    string? shown = picture;
    Picture? picture = picture is null ? null : Pictures.Find(picture);

    public Picture? Picture
    {
        get => picture;
        set => (picture, shown) = (value, null);
    }

    /// <summary>Takes the picture of that name.</summary>
    public string? Shows
    {
        get => shown;
        set
        {
            if (shown != value)
                (picture, shown) = (value is null ? null : Pictures.Find(value), value);
        }
    }

    public Colour Tint { get; set; } = Colour.White;

    /// <summary>The part that is seen, from the left, 0..1.</summary>
    public float Fill { get; set; } = 1;

    /// <summary>Seen through a round hole that touches its edges.</summary>
    public bool IsRound { get; set; }

    public override void Draw(Painter painter)
    {
        if (picture is null || Fill <= 0)
            return;
        var size = Size * WorldScale;
        if (IsRound)
        {
            painter.Disc(picture, Position, size, Rotation, Tint);
            return;
        }
        painter.Part(picture, default, new(Fill, 1), Position - new System.Numerics.Vector2(size.X * (1 - Fill) / 2, 0), size with { X = size.X * Fill }, Rotation, Tint);
    }
}
