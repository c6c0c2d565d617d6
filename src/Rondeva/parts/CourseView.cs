using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Parts;

/// <summary>A view into a race: part of a real course in the colours of a theme, and the player's marble on it.</summary>
public sealed class CourseView(string name = "") : Control(name)
{
    /// <summary>Each with the height that is in the middle, and where the marble lies.</summary>
    static readonly (int Track, float Middle, Vector2 Marble)[] views =
        [(12, -2.75f, new(-1.4f, -3.68f)), (19, -4.4f, new(-1.85f, -5.75f)), (11, -4.1f, new(-0.7f, -5.3f)), (8, -2.3f, new(-1.2f, -0.56f)),
            (15, -2.6f, new(-0.4f, -2.62f))];

    /// <summary>Seen of the course from side to side.</summary>
    const float Wide = 5;

    /// <summary>Larger than in a race, or it would be lost on a small tile.</summary>
    const float Ball = 0.78f;

    /// <summary>Seen above and below its middle, however low the tile: the marble itself, its hop, and what it lies on.</summary>
    const float Around = 0.75f;

    int drawn;
    Node course = new();
    Visual[] visuals = [];
    Slot? marble;

    /// <summary>The number of a theme.</summary>
    public int Theme { get; set; }

    /// <summary>How high the marble hops, 0..1.</summary>
    public float Hop { get; set; }

    public void Wear(Slot slot) => marble = slot;

    public override void Draw(Painter painter) => painter.Within(Position, Size, () =>
    {
        var (theme, (track, middle, at)) = (Rondeva.Theme.Of(Theme), views[(Theme - 1) % views.Length]);
        if (drawn != track)
            Build(track);
        var scale = Size.X / Wide;
        var reach = Math.Max(0, Size.Y / scale / 2 - Around);
        (course.At, course.Scale) = (Position - new Vector2(0, Math.Clamp(middle, at.Y - reach, at.Y + reach) * scale), new(scale));
        var light = TrackColours.Light(track, theme);
        Colour Lit(float part) => theme.Ground.Mix(light with { A = 255 }, part * light.A / 255);
        var (lit, dim) = (Lit(0.8f), Lit(Math.Min(0.8f, theme.LeastLight)));
        var (left, right) = (Position - new Vector2(Size.X / 2, 0), Position + new Vector2(Size.X / 2, 0));
        foreach (var edge in new Vector2[] { new(0, Size.Y / 2), new(0, -Size.Y / 2) })
            painter.Quad(left, right, right + edge, left + edge, lit, lit, dim, dim);
        var ground = TrackColours.Lit(track, theme);
        foreach (var form in visuals.OfType<Form>())
            (form.Unit, form.Colour) = (scale, form.Node.Get<ObstacleColors>()?.Of(TrackColours.Rails(track, theme), theme.IsPure) ?? form.Colour);
        foreach (var visual in visuals)
            if (visual is Edge edge)
                edge.Draw(painter, ground);
            else
                visual.Draw(painter);
        if (marble is { } slot)
            painter.Marble(slot.Skin, slot.SeenEyes, course.ToWorld(at + new Vector2(0, 0.3f * Hop)), Ball * scale);
    });

    void Build(int track)
    {
        (drawn, course) = (track, TrackLibrary.Load(track)?.Build() ?? new());
        visuals = [.. Visual.Of(course)];
    }
}
