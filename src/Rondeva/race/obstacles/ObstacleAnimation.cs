using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Race;

/// <summary>
/// Moves, turns and scales an obstacle along its keys, round after round. It runs on physics steps, so that a race
/// takes the same course at any frame rate.
/// </summary>
public sealed class ObstacleAnimation : Component
{
    public List<PositionKeyframe> positionKeyframes = [];
    public List<RotationKeyframe> rotationKeyframes = [];
    public List<ScaleKeyframe> scaleKeyframes = [];

    /// <summary>The spinner of the pitch: every round after the first turns further or less far.</summary>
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
    }

    public override void Step()
    {
        // Before the rest: another size puts the body down anew, which would undo a move that is under way.
        if (size.Advance(scaleKeyframes, out var sizeFrom, out var sizeTo))
            Node.Scale = Vector2.Lerp(sizeFrom.scale, sizeTo.scale, size.Part);
        if (place.Advance(positionKeyframes, out var placeFrom, out var placeTo))
            MoveTo(Vector2.Lerp(placeFrom.position, placeTo.position, place.Part));
        if (Turn(turn, rotationKeyframes))
            TurnOn();
        if (startFootballRotation && Turn(football, footballRotationKeyframes))
        {
            var factor = Chance.Float(0.5f, 1.5f);
            for (var i = 0; i < originalFootballAngles.Length; i++)
                footballRotationKeyframes[i].angle = originalFootballAngles[i] * factor;
        }
        if (Turn(beat, beatRotationKeyframes) && beatRotationKeyframes.Count > 2)
        {
            beatRotationKeyframes[1].frame = Chance.Int(10, 41);
            beatRotationKeyframes[2].frame = 80;
        }
    }

    void MoveTo(Vector2 local)
    {
        var first = positionKeyframes[0].position;
        // Back to a start that lies elsewhere is a jump: sweeping there would throw every marble on the way.
        if (place.IsOver && Vector2.DistanceSquared(first, local) > 0.0001f)
            Node.At = first;
        else if (place.IsJump)
            Node.At = local;
        else
            Node.Body!.MoveTo(Node.Parent!.ToWorld(local));
    }

    /// <summary>True at the end of a round.</summary>
    bool Turn<T>(Round round, List<T> keys) where T : AngleKeyframe
    {
        if (!round.Advance(keys, out var from, out var to))
            return false;
        var wanted = from.angle + (to.angle - from.angle) * round.Part;
        // 360 and 0 are the same direction; only the way between them is long.
        Node.Body!.TurnTo(Node.Rotation + MathF.IEEERemainder(wanted - Node.Rotation, 360));
        return round.IsOver;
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

    /// <summary>Where a list of keys stands.</summary>
    sealed class Round
    {
        int index;
        float elapsed;

        public float Part { get; private set; }

        public bool IsOver { get; private set; }

        /// <summary>It has just come to two keys of the same moment, and stands at the second.</summary>
        public bool IsJump { get; private set; }

        public bool Advance<T>(List<T> keys, out T from, out T to) where T : Keyframe
        {
            from = to = null!;
            if (index >= keys.Count - 1)
                return false;
            (from, to) = (keys[index], keys[index + 1]);
            var length = (to.frame - from.frame) / 60f;
            elapsed += Clock.StepLength;
            // A hair's breadth early, or rounding would make some keys a step longer than others.
            var isReached = elapsed >= length - 0.0001f;
            Part = isReached ? 1 : elapsed / length;
            var reached = index + 1;
            IsJump = isReached && reached + 1 < keys.Count && keys[reached + 1].frame == keys[reached].frame;
            if (IsJump)
                to = keys[++reached];
            IsOver = isReached && reached + 1 == keys.Count;
            if (isReached)
                (index, elapsed) = (IsOver ? 0 : reached, 0);
            return true;
        }
    }
}
