using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>Marbles that roll behind the menu, down one slope after the other and around again. In a wide window the same goes on at both sides.</summary>
static class Backdrop
{
    const int Marbles = 14, Slopes = 6;

    /// <summary>From one slope down to the next, which leans the other way.</summary>
    const float Apart = 2;

    /// <summary>Out of sight: from here a marble comes in again above, as if it had rolled on.</summary>
    const float Lowest = -6.7f;

    /// <summary>Where it is seen again, and how many slopes further on each marble is there: nobody sees them roll in step.</summary>
    static readonly (float Away, int Ahead)[] sides = [(-12.2f, 4), (-6.1f, 1), (6.1f, 3), (12.2f, 5)];

    public static Node Build()
    {
        var backdrop = new Node("Backdrop");
        for (var slope = 0; slope < Slopes; slope++)
            backdrop.Children.Add(Slope(slope));
        foreach (var side in new[] { -1, 1 })
            backdrop.Children.Add(new Node { At = new(side * 3.35f, 0), Parts = { new Body(Polygon.Box(1, 16)) } });
        for (var marble = 0; marble < Marbles; marble++)
            backdrop.Children.Add(Roller(marble));
        return backdrop;
    }

    static Node Slope(int index)
    {
        var side = index % 2 == 0 ? -1 : 1;
        var (up, along) = MathF.SinCos(side * 7 * MathF.PI / 180);
        return new()
        {
            At = new(side * 0.75f, 3.6f - index * Apart), Angle = side * 7,
            Parts =
            {
                new Body(Polygon.Box(4.6f, 0.16f)) { Friction = 0.6f },
                new Form([.. sides.Select(side => side.Away).Append(0).Select(away => Polygon.Box(4.6f, 0.16f, new(away * along, -away * up)))]) { Layer = -2 },
                new Tinted(),
            },
        };
    }

    static Node Roller(int index)
    {
        Skin[] all = [.. Looks.All];
        var own = Chance.Int(0, all.Length);
        var skin = all[own];
        var roller = new Node("Roller")
        {
            At = new(Chance.Float(-2, 2), 5.5f - index * 0.75f),
            Parts =
            {
                new Body(new Circle(0.24f)) { Kind = BodyKind.Dynamic, Friction = 0.5f, Bounce = 0.3f },
                new Trail { Colour = skin.Trail.Fade(0.5f), Width = 0.3f },
                new Sprite { Picture = Looks.PictureOf(skin.Number), Size = new(0.48f) },
                new Again(),
            },
        };
        // They follow from the one in the middle, so that chance goes on as it does without them.
        foreach (var (side, (away, ahead)) in sides.Index())
            roller.Parts.Add(new Double(Looks.PictureOf(all[(own + 97 * (side + 1)) % all.Length].Number), away, ahead));
        return roller;
    }

    /// <summary>Rolls along at the side, as another marble.</summary>
    sealed class Double(Picture? picture, float away, int ahead) : Visual
    {
        public override void Draw(Painter painter)
        {
            var (at, angle) = Pose;
            // Slopes lean to both sides in turn.
            var turned = ahead % 2 == 0 ? 1 : -1;
            at = new(turned * at.X + away, at.Y - ahead * Apart);
            if (at.Y < Lowest)
                at.Y += Slopes * Apart;
            if (picture is not null && painter.Sees(at, 0.3f))
                painter.Draw(picture, at, new(0.48f), turned * angle);
        }
    }

    /// <summary>Takes the obstacle colour of the theme, held back so that everything before it reads.</summary>
    sealed class Tinted : Component
    {
        public override void Frame() => Node.Get<Form>()!.Colour = Theme.Current.Ground.Mix(Theme.Current.Obstacles, 0.16f);
    }

    /// <summary>What has rolled out below comes in again above.</summary>
    sealed class Again : Component
    {
        public override void Step()
        {
            if (Node.At.Y < Lowest)
                Node.At += new Vector2(0, Slopes * Apart);
        }
    }
}
