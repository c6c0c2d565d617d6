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
