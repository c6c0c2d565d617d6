using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Zombie;

/// <summary>
/// Makes a marble a zombie. It runs after the last ones, but holds back behind a crowd, and the more so the more were
/// caught. So on every track, slow or quick, zombies get a part of the field, and never far ahead of the rest.
/// </summary>
public sealed class Hunter(ZombieCommand race, int skin) : Component
{
    /// <summary>What a step adds to its speed: to the way it rolls, and to the side on which the nearest one is.</summary>
    const float Haste = 0.8f, Turn = 0.1f;

    /// <summary>So slowly it sinks while it holds back.</summary>
    const float Patience = 0.5f;

    /// <summary>How far below it marbles count as near, before the first bite and after the last.</summary>
    const float Boldly = 1, Shyly = 5;

    const float Leap = 7;

    /// <summary>Steps since it last touched the ground, or went after a marble.</summary>
    int free;

    public int Skin => skin;

    /// <summary>It waits in the air: not only for the moment in which it bounces, or looks for another marble.</summary>
    public bool Hovers => free > 10;

    /// <summary>A bite throws both into the air, away from the others.</summary>
    public void Bite() => Node.Body!.Velocity = new(Node.Body.Velocity.X, Leap);

    public override void Step()
    {
        var way = Node.Body!.Velocity;
        free++;
        if (way.Y >= 0)
            return;
        if (Prey() is { } prey)
        {
            free = 0;
            Node.Body.Velocity += Vector2.Normalize(way) * Haste + new Vector2(Math.Clamp(prey.X - Node.At.X, -1, 1) * Turn, 0);
        }
        else if (way.Length() > Patience)
            Node.Body.Velocity *= 0.8f;
    }

    public override void Touching(Node other)
    {
        if (other.Get<MarbleScript>() is null)
            free = 0;
    }

    /// <summary>The nearest one. None while one was left behind, or in a crowd, of which it would catch about half.</summary>
    Vector2? Prey()
    {
        var reach = float.Lerp(Shyly, Boldly, race.Hunger);
        var (near, nearest) = (0, default(Vector2?));
        foreach (var runner in race.Runners)
        {
            if (!ZombieCommand.IsAlive(runner))
                continue;
            var at = runner.Node.At;
            if (at.Y > Node.At.Y + 1 || (at.Y > Node.At.Y - reach && ++near > 2 * race.Appetite))
                return null;
            if (nearest is not { } other || Vector2.DistanceSquared(at, Node.At) < Vector2.DistanceSquared(other, Node.At))
                nearest = at;
        }
        return nearest;
    }
}
