using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Modes;

/// <summary>Where marbles shoot at the keeper: the gate that they start from, and the two walls that stand around it.</summary>
public sealed record BeatArena(Gate Gate, float LeftWall, float Ceiling)
{
    /// <summary>Its number among the hues of the tracks.</summary>
    const int Hue = 4;

    const float GoalLine = 8.1f;

    /// <summary>As high as makes a good game with so large a keeper.</summary>
    const float Crossbar = 2.25f;

    /// <summary>Behind the net, and below it.</summary>
    const float Back = 9.6f, Floor = -1.75f;

    public static readonly BeatArena Standard = new(new Gate(new(-7, 2.1f), 1.68f, 0.07f), -8.75f, 4.2f) { Return = 3, Reach = 5.4f };

    /// <summary>A larger gate further up, which needs more of the view.</summary>
    public static readonly BeatArena Classic = new(new Gate(new(-7.5f, 3.1f), 1.6f, 0.15f), -9.3f, 4.9f)
    {
        Return = 3.1f, Reach = 5.6f, Straight = 1.25f, Across = new(0.75f, 0.6f),
    };

    /// <summary>Half the height that the camera shows: the whole goal is seen, down to the net.</summary>
    public required float Reach { get; init; }

    /// <summary>What the camera looks at.</summary>
    public Vector2 Middle => new(0.45f, Ceiling + 0.75f - Reach);

    /// <summary>The height at which a marble comes back for its next shot.</summary>
    public float Return { get; init; }

    // From the gate's middle to the starts beside it, and to those between them.
    float Straight { get; init; } = 1.4f;
    Vector2 Across { get; init; } = new(0.95f);

    public StartGrid Grid => new(
        from start in new Vector2[] { new(0, Straight), new(0, -Straight), new(Straight, 0), new(-Straight, 0), Across, -Across, Across * new Vector2(1, -1),
            Across * new Vector2(-1, 1) }
        select Gate.Centre + start);

    public Vector2 WayBack => new(Chance.Float(-8.25f, -6.75f), Return);

    /// <summary>A marble out here was squeezed through something.</summary>
    public bool Contains(Vector2 at) => at.X > LeftWall && at.X < 9.2f && at.Y > -5.2f && at.Y < Ceiling;

    /// <summary>Puts it into the world.</summary>
    /// <param name="supporter">Of the stands from left to right, 0..1: the colour there, and when there was reason to cheer.</param>
    public void Stand(Theme theme, Func<float, (Colour, double)> supporter)
    {
        var arena = Scenes.Copy(TrackLibrary.Load("pitches/beat.txt")!);
        arena.Children.Add(new Node("Walls")
        {
            Parts =
            {
                new Body(new Polygon(
                    new(LeftWall, -9), new(LeftWall, Ceiling), new(GoalLine, Ceiling), new(GoalLine, Crossbar), new(Back, Crossbar), new(Back, -9),
                    new(20, -9), new(20, 20), new(-20, 20), new(-20, -9))) { Bounce = 0.3f },
                new Form(Around(((Polygon)arena.Find("BeatVelocityRight")!.Get<Form>()!.Shapes[0]).Points)),
                new ObstacleColors(),
            },
        });
        arena.Children.Add(new Node { At = new(GoalLine + 0.75f, 0.25f), Parts = { new Net(new(1.5f, 4), () => Look.Calm) { Layer = -2 } } });
        arena.Children.Add(new Node { At = new(-0.7f, 0), Parts = { new Turf(theme, new(17.6f, 11)) { Layer = -5 } } });
        // The player may have mixed a red ground.
        arena.Children.Add(new Node
        {
            At = new(1.6f, -4.7f), Parts = { new Thorns(6.5f, theme.IsPure ? Look.Danger.Darker(0.7f) : Look.Danger) { Layer = -1 } },
        });
        Scenes.Current.Camera.Ground = theme.Turf;
        ObstacleColors.TintAll(arena, TrackColours.Pitch(Hue, theme), theme.IsPure);
        var wall = Scenes.Current.Camera.Background = TrackColours.Stands(Hue, theme);
        foreach (var name in new[] { "Walls", "BeatVelocityRight", "BeatVelocityLeft" })
            Stands.Under(arena.Find(name)!, wall);
        arena.Children.Add(new Node { Parts = { new Stands(Seats, wall, seat => supporter(Math.Clamp((seat.X + 9.8f) / 20.4f, 0, 0.99f))) { Layer = 1 } } });
        arena.Find("Keeper")!.Parts.Add(new Sprite { Picture = Pictures.Find("keeper"), Size = new(1.3f), Layer = 2 });
        arena.Find("Defender")!.Parts.Add(new Defenders { Layer = 2 });
        arena.Find("BeatVelocityRight")!.Parts.Add(new RollOn(1));
        arena.Find("BeatVelocityLeft")!.Parts.Add(new RollOn(-1));
    }

    /// <summary>Walls, terraces and the net's floor in one piece: edges between them would run through the people.</summary>
    Polygon Around(Vector2[] terraces) => new(
    [
        Vector2.Lerp(terraces[0], terraces[1], (LeftWall - terraces[0].X) / (terraces[1].X - terraces[0].X)),
        new(LeftWall, Ceiling), new(GoalLine, Ceiling), new(GoalLine, Crossbar), new(Back, Crossbar), new(Back, Floor), new(GoalLine, Floor), new(GoalLine, -9),
        new(20, -9), new(20, 20), new(-20, 20), new(-20, -9), .. terraces[1..^1].Reverse(),
    ]);

    /// <summary>Below the ramp, the terrace and the thorns, above the ceiling, and on both sides of the goal. Only a very wide window shows the last ones.</summary>
    Vector2[] Seats =>
    [
        .. Stands.Below(new(-9.6f, 0.83f), new(-4.8f, -0.48f), -Stands.Far),
        .. Stands.Below(new(-4.5f, -2.81f), new(1.3f, -3.62f), -Stands.Far),
        .. Stands.Below(new(1.8f, -6), new(8, -6), -Stands.Far),
        .. Stands.Below(new(-9.6f, Ceiling + 6.4f), new(10.4f, Ceiling + 6.4f), Ceiling + 0.12f),
        .. Stands.Below(new(GoalLine + 0.25f, Ceiling + 0.4f), new(10.4f, Ceiling + 0.4f), Crossbar + 0.25f),
        .. Stands.Below(new(GoalLine + 0.25f, -2.1f), new(10.4f, -2.1f), -Stands.Far),
        .. Stands.Below(new(-16, Ceiling + 6.4f), new(-9.85f, Ceiling + 6.4f), -Stands.Far),
        .. Stands.Below(new(10.6f, Ceiling + 6.4f), new(16, Ceiling + 6.4f), -Stands.Far),
    ];

    /// <summary>Whoever comes to rest on it rolls on.</summary>
    sealed class RollOn(int way) : Component
    {
        const float Still = 0.1f;

        public override void Touching(Node other)
        {
            if (other.Tag == "Marble" && Math.Abs(other.Body!.Velocity.X) < Still)
                other.Body.Push(new(way * 0.1f, 0));
        }
    }
}
