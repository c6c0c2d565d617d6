using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>Makes marbles that are ready to roll.</summary>
public static class Marbles
{
    /// <summary>From side to side, on a track.</summary>
    public const float Width = 0.25f;

    const int Layer = 10;

    public static Node New(Slot slot, bool isOwn = false) => New(slot.Flat, slot.Skin, slot.Eyes, slot.Trail, isOwn);

    /// <summary>A line-up that was never filled still races.</summary>
    public static int Valid(int skin) => Looks.IsCustom(skin) || Looks.Find(skin) is not null ? skin : Looks.Plain;

    /// <summary>The player's own marble listens to swipes.</summary>
    public static Node New(int number, int skin, int eyes, Colour trail, bool isOwn = false, float width = Width)
    {
        skin = Valid(skin);
        var marble = new Node("Marble" + number)
        {
            Tag = "Marble",
            Parts =
            {
                new Body(new Circle(width / 2)) { Kind = BodyKind.Dynamic, Friction = 0.15f, Bounce = 0.25f },
                new MarbleScript { Number = number, Skin = skin, Eyes = eyes, Trail = trail },
                new Sprite { Picture = Looks.PictureOf(skin), Size = new(width), Layer = Layer },
            },
        };
        if (isOwn)
        {
            marble.Parts.Add(new MoveOnSwipe());
            marble.Children.Add(new Node("PointPlayer") { Parts = { new PlayerPointer { Layer = Layer + 2 } } });
        }
        if (MainMenu.isTrail == 2)
            marble.Parts.Add(new Trail { Colour = trail, Width = width * 0.7f, Layer = Layer - 1 });
        if (MainMenu.isEyes == 2 && Looks.EyesOf(eyes) is { } picture)
            marble.Parts.Add(new Sprite { Picture = picture, Size = new(width), Layer = Layer + 1 });
        return marble;
    }
}
