using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>Is seen for some seconds of real time, also while the race stands still.</summary>
public abstract class Moment(float seconds) : Visual
{
    /// <summary>How much of it has passed, from 0 to 1.</summary>
    protected float Part { get; private set; }

    public override void Created() => Node.Animate(seconds, now => Part = now, true, Node.Remove);

    public void Show(Vector2 at = default) => Scenes.Current.World.Children.Add(new Node { At = at, Parts = { this } });
}
