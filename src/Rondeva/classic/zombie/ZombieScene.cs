using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Zombie;

public static class ZombieScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var race = new ZombieCommand(setup);
        var left = scene.CanvasSize / 2 * new Vector2(-1, 1) + new Vector2(130, -170);
        // Beside a track, the mana bar has its place below the counter.
        RaceScreen.Build(scene, race, RaceScreen.AtTop(RaceScreen.OffTrack(new(1560, -140), left, Warning(race, left))));
    }

    /// <summary>Counts down to the zombies, and then those whom they have caught. Beside the gate it hides no marble.</summary>
    /// <param name="left">Its left end.</param>
    static Panel Warning(ZombieCommand race, Vector2 left)
    {
        var face = new Image("", "zombie1") { At = new(-92, 0), Size = new(72) };
        var text = new Label("ZombieText") { At = new(38, 0), Width = 170, Height = Look.Small };
        return new Panel("ZombieUI")
        {
            At = left + new Vector2(135, 0), Size = new(270, 84), Corner = 42, TakesPointer = false,
            Children = { face, text },
        }.Follows(it =>
        {
            it.Shown = race.Controls.View is View.Race or View.Finish;
            text.Text = race.Delay > 0 ? $"in {MathF.Ceiling(race.Delay)} s" : $"{race.Infected} caught";
            it.Colour = race.Delay > 3 ? Look.Field : new Colour(52, 110, 40);
            // The last three seconds beat.
            it.Scale = new(race.Delay is > 0 and <= 3 ? 1.15f - 0.15f * (1 - race.Delay % 1) : 1);
        });
    }
}
