using System.Collections;

namespace Rondeva.Engine;

/// <summary>Sequences that go on over several frames, and values that change over time.</summary>
public sealed class Routines
{
    /// <summary>Yield this to go on after the frame has been drawn.</summary>
    public static readonly object EndOfFrame = new();

    readonly List<Routine> routines = [];
    readonly List<Motion> motions = [];

    internal void Add(Component owner, IEnumerator steps)
    {
        var routine = new Routine(owner, steps);
        routine.Go();
        if (!routine.IsOver)
            routines.Add(routine);
    }

    internal void Add(Motion motion) => motions.Add(motion);

    internal void StopMotions(Node node) => motions.RemoveAll(motion => motion.Node == node);

    internal void Frame()
    {
        for (int i = 0, count = routines.Count; i < count; i++)
            routines[i].Frame();
        routines.RemoveAll(routine => routine.IsOver);
        for (int i = 0, count = motions.Count; i < count && i < motions.Count; i++)
            motions[i].Frame();
        motions.RemoveAll(motion => motion.IsOver);
    }

    internal void AfterDrawing()
    {
        for (int i = 0, count = routines.Count; i < count; i++)
            routines[i].AfterDrawing();
        routines.RemoveAll(routine => routine.IsOver);
    }

    sealed class Routine(Component owner, IEnumerator steps)
    {
        readonly Stack<IEnumerator> stack = new([steps]);
        float wait;
        bool waitsForDrawing;

        public bool IsOver => stack.Count == 0 || !owner.Exists();

        public void Frame()
        {
            if (IsOver || waitsForDrawing || Clock.Scale == 0 && wait > 0)
                return;
            wait -= Clock.Delta;
            if (wait <= 0)
                Go();
        }

        public void AfterDrawing()
        {
            if (IsOver || !waitsForDrawing)
                return;
            waitsForDrawing = false;
            Go();
        }

        public void Go()
        {
            while (stack.TryPeek(out var top))
            {
                if (!top.MoveNext())
                {
                    stack.Pop();
                    continue;
                }
                if (top.Current is IEnumerator inner)
                {
                    stack.Push(inner);
                    continue;
                }
                wait = top.Current switch { float seconds => seconds, int seconds => seconds, double seconds => (float)seconds, _ => 0 };
                waitsForDrawing = top.Current == EndOfFrame;
                return;
            }
        }
    }
}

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
            scene.Routines.Add(new Motion(node, seconds, apply, real, then));
        else
        {
            apply(1);
            then?.Invoke();
        }
    }

    public static void StopMotions(this Node node) => node.Scene?.Routines.StopMotions(node);

    /// <summary>Runs past the goal a little and settles: for things that pop up.</summary>
    public static float Spring(float part) => 1 + 2.2f * MathF.Pow(part - 1, 3) + 1.2f * MathF.Pow(part - 1, 2);

    public static float Smooth(float part) => part * part * (3 - 2 * part);
}
