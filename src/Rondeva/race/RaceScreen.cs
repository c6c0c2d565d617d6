using Rondeva.Engine;
using Rondeva.Hub;

namespace Rondeva.Race;

/// <summary>What every race shows over its track.</summary>
static class RaceScreen
{
    const float Edge = 640;

    /// <summary>A mode adds what only it shows, and the buttons of its end panel.</summary>
    public static void Build(Scene scene, RaceDriver driver, Func<RaceControls, Control[]> more, params Button[] endings)
    {
        var controls = new RaceControls();
        var reward = new RewardCommand { Reward = () => TrackRace.emeraldReward };
        scene.Camera.Background = Look.Ground = Theme.Current.Ground;
        scene.Camera.Parts.Add(new CameraCommand());
        scene.World.Children.Add(new Node(driver.GetType().Name) { Parts = { controls, reward, driver } });
        scene.Canvas.Children.AddRange(
        [
            new Label("countdownText") { At = new(0, -170), Height = 620, Shown = false, OnGround = true },
            Race(controls, driver),
            .. more(controls),
            Pause(controls, driver),
            EndPanel.New(controls,
            [
                new("RewardButton", "Watch and get it again", "icon_video") { Colour = Look.Gold, Size = new(900, 150), Pressed = { reward.RewardClick } },
                .. endings,
                new("MenuButton", "Menu", "icon_home") { Size = new(900, 150), Pressed = { controls.MenuClick } },
            ]),
        ]);
    }

    public static Button NextStage(RaceDriver driver) =>
        new("NextStageButton", "Next stage", "icon_next") { Colour = Look.Emerald, Size = new(900, 176), Pressed = { driver.NextStageClick } };

    public static Button ContinueWatching(RaceDriver driver) =>
        new("ContinueWatchingButton", "Continue watching", "icon_eye") { Colour = Look.Emerald, Size = new(900, 176), Pressed = { driver.ContinueWatchingClick } };

    static Control Race(RaceControls controls, RaceDriver driver) => new Group("RaceUI")
    {
        Children =
        {
            Small("PauseClick", "icon_pause", 1200, controls.PauseClick),
            Small("SpeedButton", "new_2x", 1060, controls.SpeedClick).Follows(it =>
            {
                it.Shown = RaceControls.OnlyWatches;
                it.Icon = controls.Speed == 1 ? "new_2x" : "new_1x";
            }),
            Small("RandomButton", "icon_shuffle", 920, driver.RandomClick).Follows(it => it.Shown = RaceControls.OnlyWatches),
            ManaBar.New().Follows(it => it.Shown = !RaceControls.OnlyWatches),
        },
    }.Follows(it => it.Shown = controls.View == View.Race);

    static Button Small(string name, string icon, float height, Action pressed) =>
        new(name, icon: icon) { At = new(Edge, height), Size = new(Look.Touch), Pressed = { pressed } };

    static Control Pause(RaceControls controls, RaceDriver driver) => new Group("PauseUI")
    {
        Children =
        {
            new Shade(),
            new Panel("PauseCard")
            {
                Size = new(940, 940), Corner = 72,
                Children =
                {
                    new Label("", "Paused") { At = new(0, 330), Height = Look.Title },
                    new Button("ResumeClick", "Resume", "icon_play") { At = new(0, 110), Size = new(740, 176), Colour = Look.Emerald, Pressed = { controls.ResumeClick } },
                    new Button("RestartClick", "Back to the start", "icon_restart")
                    {
                        At = new(0, -100), Size = new(740, 150), Pressed = { driver.RestartClick, controls.ResumeClick },
                    },
                    new Button("MenuClick", "Menu", "icon_home") { At = new(0, -300), Size = new(740, 150), Pressed = { controls.MenuClick } },
                },
            },
        },
    }.Follows(it => it.Shown = controls.View == View.Pause);
}
