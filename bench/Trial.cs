using System.Numerics;
using Rondeva.Engine;

namespace Bench;

/// <summary>Marbles with eyes and trails that roll down slopes between pegs and turning bars, and start again at the top.</summary>
static class Trial
{
    const float Top = 8, Bottom = -5;

    public static void Build(Scene scene, int marbles)
    {
        scene.World.Children.Add(new Node("Walls")
        {
            Parts = { new Body(Polygon.Box(0.3f, 60, new(-2.7f, 8)), Polygon.Box(0.3f, 60, new(2.7f, 8))), new Form { Colour = new(70, 76, 130) } },
        });
        for (var i = 0; i < 45; i++)
            scene.World.Children.Add(Obstacle(i));
        for (var i = 0; i < marbles; i++)
            scene.World.Children.Add(Marble(i));
    }

    static Node Obstacle(int i)
    {
        Vector2 at = new(-2 + i % 5 + i / 5 % 2 * 0.5f, 3.5f - i / 5 * 0.9f);
        if (i % 4 != 0)
            return new("Peg") { At = at, Parts = { new Body(new Circle(0.12f)), new Form { Colour = new(96, 104, 170) } } };
        return new("Bar") { At = at, Parts = { new Body(Polygon.Box(0.7f, 0.1f)) { Kind = BodyKind.Kinematic }, new Turner(), new Form { Colour = Look.Gold } } };
    }

    static Node Marble(int i) => new("Marble")
    {
        At = new(-2.3f + i % 18 * 0.27f, 5 + i / 18 * 0.27f),
        Parts =
        {
            new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic, Bounce = 0.3f },
            new Again(),
            new Trail { Colour = Colour.Hex(0x3C3B6E + i * 5000), Layer = 1 },
            new Sprite { Picture = Pictures.Find($"skin{1 + i % 312}"), Size = new(0.25f), Layer = 2 },
        },
        Children = { new Node("Eyes") { Parts = { new Sprite { Picture = Pictures.Find($"eyes{1 + i % 52}"), Size = new(0.25f), Layer = 3 } } } },
    };

    sealed class Turner : Component
    {
        public override void Step() => Node.Body!.TurnTo(Node.Rotation + 3);
    }

    sealed class Again : Component
    {
        public override void Step()
        {
            if (Node.Position.Y < Bottom)
                Node.Position = new(Node.Position.X, Top);
        }
    }
}
