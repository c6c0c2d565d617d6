namespace Rondeva.Engine;

/// <summary>Moves something from 0 to 1 over some time.</summary>
public sealed class Motion(Node node, float seconds, Action<float> apply, bool real, Action? then)
{
    float passed;

    internal Node Node => node;
    internal bool IsOver { get; private set; }

    internal void Frame()
    {
        if (!node.Exists())
        {
            IsOver = true;
            return;
        }
        passed += real ? Clock.RealDelta : Clock.Delta;
        var part = seconds <= 0 ? 1 : Math.Min(1, passed / seconds);
        apply(part);
        if (part < 1)
            return;
        IsOver = true;
        then?.Invoke();
    }
}

public static class Motions
{
    /// <summary>Calls with 0..1 over the given time. Real time goes on while the game is paused.</summary>
    public static void Animate(this Node node, float seconds, Action<float> apply, bool real = false, Action? then = null)
    {
        if (node.Scene is { } scene)
            scene.Motions.Add(new Motion(node, seconds, apply, real, then));
        else
        {
            apply(1);
            then?.Invoke();
        }
    }

    public static void StopMotions(this Node node) => node.Scene?.Motions.RemoveAll(motion => motion.Node == node);

    /// <summary>Runs past the goal a little and settles: for things that pop up.</summary>
    public static float Spring(float part) => 1 + 2.2f * MathF.Pow(part - 1, 3) + 1.2f * MathF.Pow(part - 1, 2);

    /// <summary>Swings between -1 and 1 as long as the program runs.</summary>
    public static float Wave(float speed, float start = 0) => MathF.Sin((float)(Clock.RealNow % 1000) * speed + start);

    public static float Smooth(float part) => part * part * (3 - 2 * part);
}
