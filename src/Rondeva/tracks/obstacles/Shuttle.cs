using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Drives a hinge or a rail from one end to the other and back. Every round has a speed of its own, so that nobody learns its beat.</summary>
public sealed class Shuttle(float slowest, float fastest) : Component
{
    /// <summary>A motor presses against its limit without ever quite reaching it.</summary>
    const float Near = 0.02f;

    Mount mount = null!;
    bool isComingBack;
    float speed;
    float waited;

    /// <summary>How fast it comes back, as a part of the speed on the way out.</summary>
    public float Return { get; init; } = 1;

    /// <summary>Seconds at the far end.</summary>
    public float Wait { get; init; }

    public override void Started()
    {
        mount = Node.Get<Mount>()!;
        Set(false);
    }

    public override void Step()
    {
        var near = Near * (mount.Limits.Forth - mount.Limits.Back);
        if (isComingBack)
        {
            if (mount.Travelled <= mount.Limits.Back + near)
                Set(false);
        }
        else if (mount.Travelled >= mount.Limits.Forth - near && (waited += Clock.StepLength) >= Wait)
            Set(true);
    }

    void Set(bool back)
    {
        (isComingBack, waited) = (back, 0);
        if (!back)
            speed = Chance.Float(slowest, fastest);
        mount.Speed = back ? -speed * Return : speed;
    }
}
