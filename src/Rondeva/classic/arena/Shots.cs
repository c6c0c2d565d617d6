using System.Numerics;
using System.Runtime.InteropServices;
using Rondeva.Engine;

namespace Rondeva.Classic.Arena;

/// <summary>Everything that flies over the field.</summary>
sealed class Shots(TileField tiles) : Visual
{
    public const float Width = 0.25f;
    const float Speed = 2.5f;

    readonly List<Shot> flying = [];

    record struct Shot(Gunner Owner, Vector2 At, Vector2 Way);

    /// <summary>The place of the bonus, while there is one.</summary>
    public Bonus? Bonus { get; set; }

    public void Fire(Gunner owner, Cannon cannon)
    {
        flying.Add(new(owner, cannon.Node.At, cannon.Way));
        cannon.Kick();
    }

    public override void Step()
    {
        foreach (ref var shot in CollectionsMarshal.AsSpan(flying))
        {
            shot.At += shot.Way * Speed * Clock.StepLength;
            if (Bonus is { } bonus && bonus.IsHitAt(shot.At, Width / 2))
            {
                shot.Owner.HitBonus();
                bonus.Pick(shot.Owner);
                Bonus = null;
            }
        }
        flying.RemoveAll(shot => tiles.Stops(shot.Owner, shot.At));
    }

    public override void Draw(Painter painter)
    {
        var back = Speed * Clock.StepLength * (1 - Clock.Between);
        // All rims first, then the marbles that are alike, as each change between sheets takes time.
        foreach (var shot in flying)
            painter.Draw("ui_circle", shot.At - shot.Way * back, new(Width * 1.2f), 0, shot.Owner.Colour.Lighter(0.45f));
        foreach (var shot in flying.OrderBy(shot => shot.Owner.Racer.Skin))
            painter.Marble(shot.Owner.Racer.Skin, Looks.NoEyes, shot.At - shot.Way * back, Width);
        foreach (var shot in flying)
            shot.Owner.Mark(painter, shot.At - shot.Way * back, Width);
    }
}
