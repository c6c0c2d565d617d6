using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>Drives a hinge or a rail from one end to the other and back. Every round has a speed of its own, so that nobody learns its beat.</summary>
public sealed class Shuttle(float slowest, float fastest) : Component
{
    /// <summary>A motor presses against its limit without ever quite reaching it.</summary>
    const float Near = 0.02f;

    Mount mount = null!;
    float far;
    bool isComingBack;
    float speed;
    float waited;

    /// <summary>How fast it comes back, as a part of the speed on the way out.</summary>
    public float Return { get; init; } = 1;

    /// <summary>Seconds at the far end.</summary>
    public float Wait { get; init; }

    /// <summary>Parts of one thing draw alike, so that they stay together.</summary>
    public Random Luck { get; init; } = Chance.Apart();

    public override void Started()
    {
        mount = Node.Get<Mount>()!;
        far = mount.Limits.Back < 0 ? mount.Limits.Back : mount.Limits.Forth;
        Set(false);
    }

    public override void Step()
    {
        var way = mount.Travelled / far;
        if (isComingBack)
        {
            if (way <= Near)
                Set(false);
        }
        else if (way >= 1 - Near && (waited += Clock.StepLength) >= Wait)
            Set(true);
    }

    /// <summary>Where it was told to wait, it sets out when it is let go.</summary>
    public void Brake(bool still) => (Enabled, mount.Speed) = (!still, still ? 0 : speed);

    void Set(bool back)
    {
        (isComingBack, waited) = (back, 0);
        if (!back)
            speed = (slowest + (fastest - slowest) * Luck.NextSingle()) * MathF.Sign(far);
        mount.Speed = back ? -speed * Return : speed;
    }
}
