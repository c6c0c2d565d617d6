using System.Numerics;
using Rondeva.Engine;

namespace Bench;

/// <summary>Hundreds of small things at once: shots that turn tiles, and are gone then. New ones follow at once.</summary>
sealed class TileField : Component
{
    const int Columns = 18;
    const int Rows = 14;
    const float Side = 0.7f;
    const int Shots = 500;

    static readonly Template shot = new("shot", () => new Node
    {
        Parts =
        {
            new Body(new Circle(0.125f)) { Kind = BodyKind.Dynamic, Falls = false, Flock = 1, Trigger = true },
            new Sprite { Picture = Pictures.Find("ui_circle"), Size = new(0.25f) },
        },
    });

    public static void Build(Scene scene)
    {
        scene.Lying = true;
        var field = new Node("field") { Parts = { new TileField() } };
        for (var i = 0; i < Columns * Rows; i++)
            field.Children.Add(new Node
            {
                At = new Vector2(i % Columns - Columns / 2, i / Columns - Rows / 2) * Side,
                Parts = { new Body(Polygon.Box(Side, Side)) { Trigger = true }, new Sprite { Picture = Pictures.Find("ui_round"), Size = new(0.66f) }, new Tile() },
            });
        scene.World.Children.Add(field);
    }

    public override void Step()
    {
        foreach (var shot in Scene.FindAll("shot(Clone)"))
            if (Math.Abs(shot.At.X) > Columns * Side / 2 || Math.Abs(shot.At.Y) > Rows * Side / 2)
                shot.Remove();
        for (var missing = Shots - Scene.FindAll("shot(Clone)").Count; missing > 0; missing--)
            Scenes.Copy(shot, new(Chance.Float(-6, 6), Chance.Float(-4.5f, 4.5f))).Body!.Velocity = 3 * Vector2.Normalize(new(Chance.Float(-1, 1), Chance.Float(0.1f, 1)));
    }

    sealed class Tile : Component
    {
        public override void Entered(Node other)
        {
            // Most fly over tiles of their own colour.
            if (Chance.Int(0, 10) > 0)
                return;
            Node.Get<Sprite>()!.Tint = Colour.Hex(Chance.Int(0, 1 << 24));
            other.Remove();
        }
    }
}
