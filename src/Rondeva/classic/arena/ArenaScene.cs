using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Classic.Arena;

public static class ArenaScene
{
    const float Thick = 0.28f;
    const float Ceiling = 5;

    static readonly Prize[] specials = [Prize.Add, Prize.Triple, Prize.FreeRelease];

    public static void Build(Scene scene, Setup setup)
    {
        var game = new MultiplyOrRelease(setup with { Field = PlayerColours.Distinct(setup.Field) }, [.. setup.Specials.Select(special => specials[special])]);
        var plan = ArenaPlan.For(setup.Field.Count);
        scene.Lying = true;
        scene.Camera.Reach = 5.8f;
        scene.Camera.Put(new(0, 0.2f));
        RaceScreen.Build(scene, game);
        scene.World.Children.Add(Columns(plan));
        scene.World.Children.Add(new("Shares") { At = new(0, plan.Half.Y + 0.27f), Parts = { new Shares(game.Gunners, 2 * plan.Half.X) } });
        foreach (var (gunner, seat) in game.Gunners.Zip(plan.Seats))
            scene.World.Children.Add(new Node { At = new(seat.Targets.X, (seat.Targets.Y + seat.Top) / 2), Parts = { new Counter(gunner) { Layer = -1 } } });
    }

    /// <summary>Walls, ceilings and floors. They stay when a player is out, as the marble goes on falling.</summary>
    static Node Columns(ArenaPlan plan)
    {
        List<Shape> walls = [];
        var bottom = plan.Seats.Min(seat => seat.Targets.Y) - ArenaPlan.Target - ArenaPlan.Floor;
        foreach (var x in plan.Seats.Select(seat => seat.Targets.X).Distinct())
        {
            foreach (var side in new[] { -1, 1 })
                walls.Add(Polygon.Box(Thick, Ceiling - bottom, new(x + side * (ArenaPlan.Column + Thick / 2), (Ceiling + bottom) / 2)));
            walls.Add(Polygon.Box(2 * (ArenaPlan.Column + Thick), Thick, new(x, Ceiling + Thick / 2)));
        }
        foreach (var seat in plan.Seats)
            walls.Add(Polygon.Box(2 * ArenaPlan.Column, ArenaPlan.Floor, seat.Targets - new Vector2(0, ArenaPlan.Target + ArenaPlan.Floor / 2)));
        return new("Columns") { Parts = { new Body([.. walls]), new Form { Rim = 0 }, new ObstacleColors { Dimmer = 0.5f } } };
    }
}
