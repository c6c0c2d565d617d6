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
        // The hub has done so, unless the game was started with this scene.
        MainMenu.GetPlayInfo();
        var controls = new RaceControls();
        var reward = new RewardCommand { Reward = () => TrackRace.emeraldReward };
        scene.Camera.Background = Look.Ground = Theme.Current.Ground;
        scene.Camera.Parts.Add(new CameraCommand());
        scene.World.Children.Add(new Node(driver.GetType().Name) { Parts = { controls, reward, driver } });
        scene.Canvas.Children.AddRange(
        [
            new Label("countdownText") { At = new(0, -170), Height = 620, Shown = false, OnGround = true },
            Race(controls, driver),
            Pause(controls, new Button("RestartClick", "Back to the start", "icon_restart") { Size = new(740, 150), Pressed = { driver.RestartClick } }),
            Endings(controls, reward, endings),
            .. more(controls),
        ]);
    }

    public static Button NextStage(RaceDriver driver) =>
        new("NextStageButton", "Next stage", "icon_next") { Colour = Look.Emerald, Size = new(900, 176), Pressed = { driver.NextStageClick } };

    public static Button ContinueWatching(RaceDriver driver) =>
        new("ContinueWatchingButton", "Continue watching", "icon_eye") { Colour = Look.Emerald, Size = new(900, 176), Pressed = { driver.ContinueWatchingClick } };

    public static Button Info(RaceDriver driver, string text, string icon, string name = "InfoButton") =>
        new(name, text, icon) { Size = new(900, 150), Pressed = { driver.InfoClick } };

    static Control Race(RaceControls controls, RaceDriver driver) => new Group("RaceUI")
    {
        Children =
        {
            Small("PauseClick", "icon_pause", 1200, controls.PauseClick, true),
            Small("SpeedButton", "new_2x", 1060, controls.SpeedClick).Follows(it =>
            {
                it.Shown = RaceControls.OnlyWatches;
                it.Icon = controls.Speed == 1 ? "new_2x" : "new_1x";
            }),
            Small("RandomButton", "icon_shuffle", 920, driver.RandomClick).Follows(it => it.Shown = RaceControls.OnlyWatches),
            ManaBar.New().Follows(it => it.Shown = !RaceControls.OnlyWatches),
            Quota(driver),
        },
    }.Follows(it => it.Shown = controls.View == View.Race);

    static Panel Quota(RaceDriver driver) => new()
    {
        At = new(-465, 1238), Size = new(270, 64), Corner = 32, Colour = Look.Field.Fade(0.85f), HasShadow = false, TakesPointer = false,
        Children =
        {
            new Image("", "icon_flag") { At = new(-96, 0), Size = new(44) },
            new Label("QuotaText") { At = new(24, 0), Width = 190, Height = Look.Small }.Follows(it => it.Text = driver.Quota),
        },
    };

    static Button Small(string name, string icon, float height, Action pressed, bool isWayOut = false) =>
        new(name, icon: icon) { IsWayOut = isWayOut, At = new(Edge, height), Size = new(Look.Touch), Pressed = { pressed } };

    /// <summary>The pause panel, with what a mode offers there besides.</summary>
    public static Control Pause(RaceControls controls, params Button[] others)
    {
        Control[] rows =
        [
            new Label("", "Paused") { Height = Look.Title, Size = new(740, 130) },
            new Button("ResumeClick", "Resume", "icon_play") { IsWayOut = true, Size = new(740, 176), Colour = Look.Emerald, Pressed = { controls.ResumeClick } },
            .. others,
            new Button("MenuClick", "Menu", "icon_home") { Size = new(740, 150), Pressed = { controls.MenuClick } },
        ];
        var card = new Panel("PauseCard") { Size = new(940, 0), Corner = 72 };
        card.Children.AddRange(rows);
        card.Stack(rows);
        return new Group("PauseUI") { Children = { new Shade(), card } }.Follows(it => it.Shown = controls.View == View.Pause);
    }

    /// <summary>The end panel with the buttons that all have, and those of the mode between them.</summary>
    public static Control Endings(RaceControls controls, RewardCommand reward, params Button[] others) => EndPanel.New(controls,
    [
        new("RewardButton", "Watch and get it again", "icon_video") { Colour = Look.Gold, Size = new(900, 150), Pressed = { reward.RewardClick } },
        .. others,
        new("MenuButton", "Menu", "icon_home") { Size = new(900, 150), Pressed = { controls.MenuClick } },
    ]);
}
