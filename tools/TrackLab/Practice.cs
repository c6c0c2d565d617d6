using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.TrackLab;

/// <summary>Where a marble is and how it moves.</summary>
readonly record struct Motion(Vector2 At, Vector2 Velocity)
{
    public static Motion Of(Node marble) => new(marble.At, marble.Body!.Velocity);

    public float Unlike(Motion other) => 20 * Vector2.DistanceSquared(At, other.At) + 0.1f * Vector2.DistanceSquared(Velocity, other.Velocity);
}

/// <summary>What has been seen, to be asked for what was most like the present.</summary>
sealed class Memory<T>
{
    const int RowsAUnit = 4;

    readonly Dictionary<int, List<(Motion Motion, T Value)>> rows = [];

    static int Row(Motion motion) => (int)MathF.Floor(motion.At.Y * RowsAUnit);

    public void Add(Motion motion, T value)
    {
        if (!rows.TryGetValue(Row(motion), out var row))
            rows[Row(motion)] = row = [];
        row.Add((motion, value));
    }

    /// <summary>What was most like it, the likest first.</summary>
    public List<T> Like(Motion motion, int most)
    {
        const float tooFar = 2;
        List<(float Unlike, T Value)> likest = [];
        for (var near = Row(motion) - 1; near <= Row(motion) + 1; near++)
            foreach (var (known, value) in rows.GetValueOrDefault(near) ?? [])
            {
                var unlike = motion.Unlike(known);
                if (unlike >= (likest.Count == most ? likest[^1].Unlike : tooFar))
                    continue;
                if (likest.Count == most)
                    likest.RemoveAt(most - 1);
                likest.Insert(likest.FindLastIndex(other => other.Unlike <= unlike) + 1, (unlike, value));
            }
        return likest.ConvertAll(known => known.Value);
    }
}

/// <summary>
/// Learns where on a track a nudge pays. Families of marbles that pass through each other roll down it: one member goes
/// on by itself, the others are nudged in every direction, and a second later it shows who has gained.
/// </summary>
sealed class Practice
{
    public static readonly string[] Directions = ["Up", "UpRight", "Right", "DownRight", "Down", "DownLeft", "Left", "UpLeft"];

    const int Families = 24;
    const float Ahead = 1.2f, Longest = 60;

    readonly Memory<float> remaining = new();
    readonly Memory<float[]> gains = new();

    public Practice(int track, int races)
    {
        List<(Motion From, Motion?[] To)> tries = [];
        for (var race = 0; race < races; race++)
        {
            Field.Open([track], 0, 1000 + race);
            var families = Enumerable.Range(0, Families).Select(_ => new Family()).ToList();
            while (Field.Time < Longest && families.Exists(family => !family.IsOver))
            {
                Field.Step();
                foreach (var family in families.Where(family => !family.IsOver))
                    family.Step(remaining, tries);
            }
        }
        foreach (var (from, to) in tries)
        {
            float[] left = [.. to.Select(Remaining)];
            gains.Add(from, [.. left.Skip(1).Select(nudged => left[0] - nudged)]);
        }
    }

    /// <summary>Seconds to the finish; not a number where nobody has been.</summary>
    float Remaining(Motion? motion) => motion is null ? 0 : remaining.Like(motion.Value, 12).DefaultIfEmpty(float.NaN).Average();

    /// <summary>The best nudge here, and the seconds that it saves.</summary>
    public (string Direction, float Gain) Best(Node marble)
    {
        var known = gains.Like(Motion.Of(marble), 8);
        if (known.Count < 4)
            return ("", 0);
        return Directions.Select((direction, i) => (direction, known.Select(gain => gain[i]).Where(gain => !float.IsNaN(gain)).DefaultIfEmpty(0).Average())).MaxBy(choice => choice.Item2);
    }

    sealed class Family
    {
        readonly List<Node> members = [];
        readonly List<(float Time, Motion Motion)> way = [];
        Motion from;
        float next = Field.Time + Chance.Float(0.5f, 2);
        bool hasNudged;

        public bool IsOver { get; private set; }

        public Family()
        {
            var start = new Vector2(Chance.Float(-1, 1), Chance.Float(2, 4.2f));
            for (var i = 0; i <= Directions.Length; i++)
                members.Add(Field.Single(i + 1, start, isSteered: true));
        }

        public void Step(Memory<float> remaining, List<(Motion, Motion?[])> tries)
        {
            var leader = members[0];
            if (!leader.Exists())
            {
                foreach (var (time, motion) in way)
                    remaining.Add(motion, Field.Time - time);
                foreach (var member in members.Where(member => member.Exists()))
                    member.Remove();
                IsOver = true;
                return;
            }
            if (way.Count == 0 || Field.Time - way[^1].Time > 0.2f)
                way.Add((Field.Time, Motion.Of(leader)));
            if (Field.Time < next)
                return;
            if (hasNudged)
            {
                tries.Add((from, [.. members.Select(member => member.Exists() ? Motion.Of(member) : (Motion?)null)]));
                // Now and then it goes on from where a nudge has led, to know those places too.
                if (Chance.Int(0, 4) == 0 && members[Chance.Int(1, members.Count)] is var other && other.Exists())
                    Follow(leader, other);
                hasNudged = false;
                next = Field.Time + 0.1f;
                return;
            }
            from = Motion.Of(leader);
            for (var i = 1; i < members.Count; i++)
                if (members[i].Exists())
                {
                    Follow(members[i], leader);
                    var swipes = members[i].Get<MoveOnSwipe>()!;
                    swipes.manaAmount = MoveOnSwipe.manaMax;
                    swipes.Swiped(Directions[i - 1]);
                }
            hasNudged = true;
            next = Field.Time + Ahead;
        }

        static void Follow(Node marble, Node other)
        {
            marble.At = other.At;
            (marble.Body!.Velocity, marble.Body.Spin) = (other.Body!.Velocity, other.Body.Spin);
        }
    }
}
