using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Classic.Zombie;

public static class ZombieScene
{
    public static void Build(Scene scene, Setup setup)
    {
        var driver = new ZombieCommand(setup);
        RaceScreen.Build(scene, driver, Warning(scene, driver));
    }

    /// <summary>Counts down to the zombies, and then those whom they have caught.</summary>
    static Panel Warning(Scene scene, ZombieCommand driver)
    {
        var face = new Image("", "zombie1") { At = new(-120, 0), Size = new(84) };
        var text = new Label("ZombieText") { At = new(45, 0), Width = 210, Height = Look.Body };
        return new Panel("ZombieUI") { At = new Vector2(110, scene.CanvasSize.Y / 2 - 190), Size = new(350, 100), Corner = 50, TakesPointer = false, Children = { face, text } }.Follows(it =>
        {
            it.Shown = driver.Controls.View is View.Race or View.Finish;
            text.Text = driver.Hold > 0 ? $"in {MathF.Ceiling(driver.Hold)} s" : $"{driver.Infected}";
            it.Colour = driver.Hold > 3 ? Look.Field : new Colour(52, 110, 40);
            // The last three seconds beat.
            it.Scale = new(driver.Hold is > 0 and <= 3 ? 1.25f - 0.25f * (1 - driver.Hold % 1) : 1);
        });
    }
}
