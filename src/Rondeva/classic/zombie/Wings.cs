using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Zombie;

/// <summary>Bat wings, on which a zombie hangs in the air while it waits. On the ground and on its way to a marble it has them folded.</summary>
sealed class Wings(Hunter zombie) : Visual
{
    /// <summary>From its middle to a tip, in radii of the marble: how far out, the upper edge, and the lower one, which hangs between three fingers.</summary>
    static readonly Vector3[] outline =
    [
        new(0.5f, 0.3f, -0.5f), new(0.95f, 0.75f, -0.35f), new(1.3f, 1.2f, -0.7f), new(1.4f, 1.55f, -0.6f), new(1.5f, 1.3f, -0.15f),
        new(1.85f, 1.25f, 0.05f), new(2.2f, 1.1f, -0.35f), new(2.35f, 1, 0.15f), new(2.6f, 0.75f, 0.35f), new(2.95f, 0.1f, 0.08f),
    ];

    /// <summary>How fast they open, and fold: slowly enough that a short dive doesn't make them tremble.</summary>
    const float Opening = 14, Folding = 5;

    static readonly Colour skin = new(142, 107, 200), finger = skin.Darker(0.25f);

    float spread, beaten;

    public override void Frame()
    {
        var (wanted, speed) = zombie.Hovers ? (1, Opening) : (0, Folding);
        spread += (wanted - spread) * Math.Min(1, Clock.Delta * speed);
        beaten += Clock.Delta * spread;
    }

    public override void Draw(Painter painter)
    {
        const float radius = MarbleScript.Width / 2;
        var at = Pose.Position;
        if (spread < 0.05f || !painter.Sees(at, 4 * radius))
            return;
        var beat = 0.25f * MathF.Sin(9 * beaten);
        Span<Section> sections = stackalloc Section[outline.Length];
        foreach (var side in new[] { -1, 1 })
        {
            foreach (var (i, edge) in outline.Index())
            {
                var across = edge.X * spread;
                sections[i] = new(at + new Vector2(side * across, (edge.Y + edge.Z) / 2 + beat * across) * radius, new Vector2(0, edge.Y - edge.Z) * radius / 2,
                    i % 3 == 0 ? finger : skin);
            }
            painter.Ribbon(sections);
        }
    }
}
