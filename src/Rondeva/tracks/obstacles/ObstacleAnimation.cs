using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Tracks;

/// <summary>
/// Moves, turns and scales an obstacle along its keys, round after round. It runs on physics steps, so that a race
/// takes the same course at any frame rate.
/// </summary>
public sealed class ObstacleAnimation : Component
{
    public List<PositionKeyframe> positionKeyframes = [];
    public List<RotationKeyframe> rotationKeyframes = [];
    public List<ScaleKeyframe> scaleKeyframes = [];

    /// <summary>The spinner of the pitch: every round turns further or less far.</summary>
    public List<FootballRotationKeyframe> footballRotationKeyframes = [];
    public bool startFootballRotation;

    /// <summary>The kicker of the Beat: every round after the first strikes at another moment.</summary>
    public List<BeatRotationKeyframe> beatRotationKeyframes = [];

    readonly Round place = new(), turn = new(), size = new(), football = new(), beat = new();
    float[] originalFootballAngles = [];

    public override void Started()
    {
        Node.Body!.Kind = BodyKind.Kinematic;
        if (positionKeyframes.Count > 0)
            Node.At = positionKeyframes[0].position;
        if (rotationKeyframes.Count > 0)
            Node.Rotation = rotationKeyframes[0].angle;
        if (scaleKeyframes.Count > 0)
            Node.Scale = scaleKeyframes[0].scale;
        originalFootballAngles = [.. footballRotationKeyframes.Select(key => key.angle)];
        if (originalFootballAngles.Length > 0)
            DrawFootballRound(originalFootballAngles[0]);
    }

    public override void Step()
    {
        // Before the rest: another size puts the body down anew, which would undo a move that is under way.
        if (size.Advance(scaleKeyframes))
            Node.Scale = Vector2.Lerp(scaleKeyframes[size.From].scale, scaleKeyframes[size.To].scale, size.Part);
        if (place.Advance(positionKeyframes))
            Move();
        Turn(turn, rotationKeyframes, TurnOn);
        if (startFootballRotation)
            Turn(football, footballRotationKeyframes, () => DrawFootballRound(footballRotationKeyframes[^1].angle));
        Turn(beat, beatRotationKeyframes, DrawBeatRound);
    }

    void Move()
    {
        var local = Vector2.Lerp(positionKeyframes[place.From].position, positionKeyframes[place.To].position, place.Part);
        // Sweeping along a jump would throw every marble on the way.
        if (place.HasJumped || place.IsNew && Vector2.DistanceSquared(positionKeyframes[0].position, positionKeyframes[^1].position) > 0.0001f)
            Node.At = local;
        else
            Node.Body!.MoveTo(Node.Parent!.ToWorld(local));
    }

    void Turn<T>(Round round, List<T> keys, Action begin) where T : AngleKeyframe
    {
        if (!round.Advance(keys))
            return;
        if (round.IsNew)
            begin();
        var wanted = float.Lerp(keys[round.From].angle, keys[round.To].angle, round.Part);
        // 360 and 0 are the same direction; only the way between them is long.
        Node.Body!.TurnTo(Node.Rotation + MathF.IEEERemainder(wanted - Node.Rotation, 360));
    }

    /// <summary>A round that ends in another direction than it began goes on from there with full turns.</summary>
    void TurnOn()
    {
        var (first, last) = (rotationKeyframes[0], rotationKeyframes[^1]);
        if (Math.Abs(first.angle % 360 - last.angle % 360) < 0.001f)
            return;
        first.angle = last.angle;
        last.angle += 360;
    }

    /// <summary>Begins where the round before has ended: on the way back it would throw marbles about.</summary>
    void DrawFootballRound(float start)
    {
        var factor = Chance.Float(0.5f, 1.5f);
        for (var i = 0; i < originalFootballAngles.Length; i++)
            footballRotationKeyframes[i].angle = start + (originalFootballAngles[i] - originalFootballAngles[0]) * factor;
    }

    void DrawBeatRound()
    {
        if (beatRotationKeyframes.Count > 2)
            (beatRotationKeyframes[1].frame, beatRotationKeyframes[2].frame) = (Chance.Int(10, 41), 80);
    }

    /// <summary>
    /// Where a list of keys stands. Time is counted in whole parts of 1/300 s, which steps and frames are made of, and
    /// what is left over at a key counts for the next: so the parts of a round stay together for as long as a race lasts.
    /// </summary>
    sealed class Round
    {
        const int InStep = 6;
        const int InFrame = 5;

        int passed;

        /// <summary>The keys before and after this moment, and how far it lies between them, 0..1.</summary>
        public int From { get; private set; }

        public int To => From + 1;

        public float Part { get; private set; }

        /// <summary>The last key was reached, and this is the first moment of another round.</summary>
        public bool IsNew { get; private set; }

        /// <summary>Two keys of the same moment were passed.</summary>
        public bool HasJumped { get; private set; }

        public bool Advance<T>(List<T> keys) where T : Keyframe
        {
            IsNew = HasJumped = false;
            var length = keys.Count < 2 ? 0 : At(keys, keys.Count - 1);
            if (length <= 0)
                return false;
            passed += InStep;
            if (passed >= length)
                (passed, From, IsNew) = (passed % length, 0, true);
            for (; From < keys.Count - 2 && passed >= At(keys, To); From++)
                HasJumped |= At(keys, From) == At(keys, To);
            Part = Math.Clamp((float)(passed - At(keys, From)) / Math.Max(1, At(keys, To) - At(keys, From)), 0, 1);
            return true;
        }

        static int At<T>(List<T> keys, int key) where T : Keyframe => (keys[key].frame - keys[0].frame) * InFrame;
    }
}
