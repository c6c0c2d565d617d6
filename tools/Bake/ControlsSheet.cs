using System.Numerics;
using Rondeva.Engine;

namespace Rondeva.Bake;

/// <summary>Every control in every state, on the grounds of the five themes, drawn by the game itself.</summary>
static class ControlsSheet
{
    public static readonly (string Name, Colour Ground)[] Grounds =
        [("grey", new(38, 38, 38)), ("blue", new(111, 143, 255)), ("white", new(200, 200, 200)), ("coffee", new(156, 110, 60)), ("darkblue", new(30, 28, 49))];

    public static void Write(string folder)
    {
        Pictures.Folder = Art.Pictures();
        Scenes.Register("Controls", Build);
        if (Window.Open("Controls", 1600) is { } missing)
        {
            Console.Error.WriteLine("No sheet of controls. " + missing);
            return;
        }
        foreach (var (name, ground) in Grounds)
        {
            Look.Ground = ground;
            Scenes.Load("Controls");
            // Some frames, until pictures have come and states have settled.
            for (var frame = 0; frame < 60; frame++)
                Window.Frame(1 / 60f);
            Window.Shoot(Path.Combine(folder, $"controls-{name}.png"));
        }
        Window.Close();
    }

    static void Build(Scene scene)
    {
        scene.Camera.Background = Look.Ground;
        scene.Canvas.Children.AddRange(
        [
            new Label("", "Title on the ground") { At = new(0, 1190), Height = Look.Title, Colour = Look.TextOnGround },
            .. Row(1030, colour: null), .. Row(870, Look.Emerald), .. Row(710, Look.Gold), .. Row(550, Look.Danger), .. Row(390, Look.Calm),
            new Panel
            {
                At = new(0, -330), Size = new(1312, 1240),
                Children =
                {
                    new Label("", "Heading on a panel") { At = new(0, 530), Height = Look.Heading },
                    new Label("", "Body, and softly: äöü ß çèé ł ő ş Ω я 0123") { At = new(0, 420), Width = 1180, Colour = Look.SoftText },
                    new Slider { At = new(-280, 290), Size = new(600, Look.Touch), Value = 0.6f },
                    new Slider { At = new(340, 290), Size = new(560, Look.Touch), Value = 0.3f, Enabled = false },
                    new Switch { At = new(-460, 130), IsOn = true }, new Switch { At = new(-200, 130) },
                    new TextField { At = new(320, 130), Size = new(560, 128), Text = "Typed text" },
                    new TextField { At = new(-280, -40), Size = new(600, 128), Hint = "Hint of an empty field" },
                    Sign("icon_lock", 130, -40), Sign("icon_check", 290, -40), Sign("emerald", 450, -40),
                    Sign("badge_gold", -520, -230), Sign("badge_silver", -360, -230), Sign("badge_bronze", -200, -230),
                    Sign("pointer", -40, -230), Sign("crown", 120, -230), Sign("icon_back", 280, -230), Sign("icon_next", 440, -230),
                    new Panel { At = new(0, -440), Size = new(1180, 70), Corner = 35, Colour = Look.Field, HasShadow = false },
                    new Panel { At = new(-230, -440), Size = new(720, 70), Corner = 35, Colour = Look.Emerald, HasShadow = false },
                },
            },
            new Button("", "The one thing to do", "icon_play") { At = new(0, -1120), Size = new(900, 176), Colour = Look.Emerald, TextHeight = Look.Heading },
        ]);
    }

    /// <summary>At rest, under the pointer, held, chosen, switched off.</summary>
    static IEnumerable<Control> Row(float y, Colour? colour)
    {
        Button New(int index, string text) => new("", text) { At = new((index - 2) * 268, y), Size = new(248, 130), Colour = colour, TextHeight = Look.Small };
        yield return New(0, "Rest");
        yield return New(1, "Hover").Follows(it => it.IsHovered = true);
        yield return New(2, "Held").Follows(it => (it.IsHovered, it.IsHeld) = (true, true));
        yield return colour is null ? New(3, "Chosen").Follows(it => it.IsSelected = true) : new Button("", icon: "icon_gear") { At = new(268, y), Size = new(130, 130), Colour = colour };
        yield return New(4, "Off").Follows(it => it.Enabled = false);
    }

    static Image Sign(string picture, float x, float y) => new("", picture) { At = new(x, y), Size = new Vector2(120) };
}
