using System.Numerics;
using Rondeva.Engine;
using Rondeva.Tracks;

namespace Rondeva.Race;

/// <summary>A marble that races by itself: boosts push it, checkpoints are remembered, and no marble goes faster than it may.</summary>
public sealed class MarbleScript(Racer racer) : Component
{
    /// <summary>From side to side, on a track.</summary>
    public const float Width = 0.25f;

    /// <summary>The player's own stays in sight in a crowd.</summary>
    const int Layer = 10, OwnLayer = Layer + 2;

    /// <summary>The height at which the marble comes back if it gets lost.</summary>
    public Vector2 lastCheckpointPosition = new(0, 0.5f);
    public float maxspeed;

    float lifted;

    public Racer Racer => racer;

    /// <summary>Its number in the line-up, from 1, which is also in its name.</summary>
    public int Number => racer.Number;

    /// <summary>As which one it has come through in this race. 0 while it still rolls.</summary>
    public int Place
    {
        get;
        set
        {
            field = value;
            // Finishers lie in a heap: asleep, it costs nothing.
            Node.Body!.Sleeps = value > 0;
        }
    }

    static float BaseCap => Contest.Current?.SpeedCap ?? 7;

    /// <summary>Ready to roll. The player's own listens to swipes.</summary>
    public static Node New(Racer racer, bool isOwn = false, bool hasTrail = true, Physique? physique = null)
    {
        var (width, mass, bounce, friction, drag) = physique ?? new();
        var marble = Dressed(racer, isOwn ? OwnLayer : Layer, hasTrail, width, new Body(new Circle(width / 2))
        {
            Kind = BodyKind.Dynamic, Friction = friction, Bounce = bounce, Drag = drag, Mass = mass, SeesGhosts = true, Sleeps = false,
        });
        marble.Parts.Add(new MarbleScript(racer));
        if (isOwn)
        {
            marble.Parts.Add(new MoveOnSwipe());
            marble.Children.Add(new Node("PointPlayer") { Parts = { new PlayerPointer(width) { Layer = OwnLayer + 2 } } });
        }
        return marble;
    }

    /// <summary>One that is steered from elsewhere: it passes through everything but the player's own marble.</summary>
    public static Node NewGhost(Racer racer, bool hasTrail)
    {
        var (width, mass, bounce, friction, _) = new Physique();
        return Dressed(racer, Layer, hasTrail, width, new Body(new Circle(width / 2))
        {
            Kind = BodyKind.Dynamic, Friction = friction, Bounce = bounce, Mass = mass, IsGhost = true, Falls = false,
        });
    }

    static Node Dressed(Racer racer, int layer, bool hasTrail, float width, Body body)
    {
        var marble = new Node("Marble" + racer.Number)
        {
            Tag = "Marble",
            Parts = { body, new Sprite { Picture = Looks.PictureOf(racer.Skin) ?? Pictures.Find("marble_question"), Size = new(width), Layer = layer } },
        };
        if (hasTrail)
            marble.Parts.Add(new Trail { Colour = racer.Trail, Width = width * 0.7f });
        if (Looks.EyesOf(racer.Eyes) is { } picture)
            marble.Parts.Add(new Sprite { Picture = picture, Size = new(width), Layer = layer + 1 });
        else
            AddRim(marble, Looks.TrailOf(racer.Skin), width);
        return marble;
    }

    /// <summary>Where something of that colour would melt into the ground, a thin rim shows how far the marble reaches.</summary>
    public static void AddRim(Node marble, Colour colour, float width)
    {
        if (colour.EdgeOn(Scenes.Current.Camera.Ground) is { } rim)
            marble.Parts.Add(new Sprite { Picture = Pictures.Find("ui_circle"), Size = new(width + 0.04f), Tint = rim, Layer = Layer - 2 });
    }

    public override void Started() => maxspeed = BaseCap;

    public override void Step()
    {
        if (lifted > 0)
            lifted -= Clock.StepLength;
        else
            maxspeed = BaseCap;
        var body = Node.Body!;
        var speed = body.Velocity.Length();
        if (speed > maxspeed)
            body.Velocity *= maxspeed / speed;
    }

    public override void Frame() => Contest.Current?.Watch(this);

    public override void Touched(Node other)
    {
        if (other.Tag == "VelocityEnter")
            Boost(other);
        Contest.Current?.Touched(this, other);
    }

    public override void Touching(Node other)
    {
        if (other.Tag == "VelocityStay")
            Boost(other);
    }

    public override void Entered(Node other)
    {
        if (other.Tag == "Checkpoint")
            lastCheckpointPosition = other.Position;
    }

    void Boost(Node obstacle)
    {
        if (obstacle.Get<ObstacleVelocity>() is not { } boost)
            return;
        Node.Body!.Push(boost.Push);
        if (boost.Fast > 0)
            (maxspeed, lifted) = (Contest.Current?.LiftedCap ?? BaseCap, boost.Fast);
    }

    /// <summary>Puts a lost marble back into the middle of the track.</summary>
    public void Return(float height)
    {
        Node.At = new(Chance.Float(-0.5f, 0.5f), height);
        Node.Body!.Velocity = default;
    }
}
