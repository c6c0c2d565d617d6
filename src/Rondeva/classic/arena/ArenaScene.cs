using System.Numerics;
using Rondeva.Engine;
using Rondeva.Modes;
using Rondeva.Race;
using Rondeva.Tracks;

namespace Rondeva.Classic.Arena;

public static class ArenaScene
{
    const float Thick = 0.28f;
    const float Ceiling = 5;

    /// <summary>Its number among the hues of the tracks.</summary>
    const int Hue = 2;

    /// <summary>Those that the player can switch on.</summary>
    internal static readonly Prize[] Specials = [Prize.Add, Prize.Triple, Prize.FreeRelease];

    public static void Build(Scene scene, Setup setup)
    {
        var game = new MultiplyOrRelease(setup, [.. setup.Specials.Select(special => Specials[special])]);
        var plan = ArenaPlan.For(setup.Field.Count);
        scene.Lying = true;
        scene.Camera.Reach = 5.8f;
        scene.Camera.Put(new(0, 0.2f));
        // Above the field stands the crown.
        RaceScreen.Build(scene, game, new Vector2(0, -676));
        var wall = scene.Camera.Background = TrackColours.Stands(Hue, setup.Theme);
        scene.Camera.Ground = Hollows.Dark;
        scene.World.Children.Add(new("Columns")
        {
            Parts = { Columns(plan), new Hollows(plan, game.Gunners, wall) { Layer = -3 },
                new Stands(Seats(plan), wall, seat => Supporter(game, plan, seat)) { Layer = -2 } },
        });
        scene.World.Children.Add(new("Shares") { At = new(0, plan.Half.Y + 0.27f), Parts = { new Shares(game.Gunners, 2 * plan.Half.X) } });
        foreach (var (gunner, seat) in game.Gunners.Zip(plan.Seats))
            scene.World.Children.Add(new Node { At = new(seat.Targets.X, (seat.Targets.Y + seat.Top) / 2), Parts = { new Counter(gunner) { Layer = -1 } } });
    }

    /// <summary>Walls, ceilings and floors. They stay when a player is out, as the marble goes on falling.</summary>
    static Body Columns(ArenaPlan plan)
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
        return new([.. walls]);
    }

    /// <summary>Above and below the field, and outside of the columns.</summary>
    static Vector2[] Seats(ArenaPlan plan) =>
    [
        .. Stands.Below(new(-16.3f, Stands.Far), new(16.3f, Stands.Far), 5.25f),
        .. Stands.Below(new(-16.3f, -5.6f), new(16.3f, -5.6f), -Stands.Far),
        .. Stands.Below(new(-6.4f, -plan.Half.Y - 0.1f), new(6.5f, -plan.Half.Y - 0.1f), -5.8f),
        .. Stands.Below(new(-16.25f, 5.2f), new(-9.7f, 5.2f), -5.8f),
        .. Stands.Below(new(9.8f, 5.2f), new(16.35f, 5.2f), -5.8f),
    ];

    /// <summary>Everybody cheers whoever plays closest by.</summary>
    static (Colour, double) Supporter(MultiplyOrRelease game, ArenaPlan plan, Vector2 seat)
    {
        var gunner = game.Gunners[plan.SeatAt(seat)];
        return (gunner.Colour, gunner.CheeredAt);
    }
}
