using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>Tells its match about every goal, and who has touched it last.</summary>
sealed class Ball(FootballMatch match) : Component
{
    const float Wide = 0.5f;
    const float Mass = 0.02f;
    const float Fastest = 70;

    MarbleScript? last;

    public static Node New(FootballMatch match)
    {
        var ball = new Node("Ball")
        {
            Parts =
            {
                new Body(new Circle(Wide / 2)) { Kind = BodyKind.Dynamic, Mass = Mass, Bounce = 0.85f, Friction = 0.1f },
                new Ball(match),
                // Seen at a glance among marbles.
                new Sprite { Picture = Pictures.Find("ui_glow"), Size = new(Wide * 3), Tint = Colour.White.Fade(0.5f), Layer = 11 },
                new Sprite { Picture = Pictures.Find("football"), Size = new(Wide), Layer = 12 },
            },
        };
        if (match.Setup.HasTrails)
            ball.Parts.Add(new Trail { Colour = Colour.White, Width = Wide * 0.8f });
        return ball;
    }

    public override void Step()
    {
        var body = Node.Body!;
        var speed = body.Velocity.Length();
        if (speed > Fastest)
            body.Velocity *= Fastest / speed;
        if (Math.Abs(Node.At.X) >= FootballMatch.GoalLine)
            body.Push(new(MathF.CopySign(2, Node.At.X), 0));
        if (!FootballMatch.Contains(Node.At))
            Centre();
    }

    public void Centre()
    {
        Node.At = default;
        (Node.Body!.Velocity, Node.Body.Spin) = (default, 0);
    }

    public override void Touched(Node other)
    {
        if (other.Get<MarbleScript>() is { } marble)
            last = marble;
        else if (other.Name is "FinishLeft" or "FinishRight")
        {
            var at = Node.At;
            Centre();
            match.Score(other.Name == "FinishLeft", last, at);
            last = null;
        }
    }
}
