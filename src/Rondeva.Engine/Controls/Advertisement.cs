namespace Rondeva.Engine;

public enum AdvertisementEvent
{
    Loaded,
    LoadFailed,
    Started,
    Completed,
    Skipped,
    ShowFailed,
}

/// <summary>What has become of an advertisement, with an error's name and message where there is one.</summary>
public sealed record AdvertisementReport(string Unit, AdvertisementEvent What, string Error = "");

/// <summary>Stands in for a service that shows rewarded advertisements: a page that runs for some seconds and can be left early.</summary>
public sealed class Advertisement : Component
{
    const float Length = 6;
    const float Wide = 1100, Thick = 56, Height = -400;

    static readonly HashSet<string> loaded = [];
    static Advertisement? running;

    readonly string unit;
    readonly Action<AdvertisementReport> report;
    readonly Label seconds = new("AdvertisementSeconds") { At = new(0, -520), Height = Look.Heading, OnGround = true };
    readonly Panel bar = new() { Corner = Thick / 2, Colour = Look.Gold, HasShadow = false };
    float passed;

    Advertisement(string unit, Action<AdvertisementReport> report) => (this.unit, this.report) = (unit, report);

    /// <summary>Comes before everything else. The report is an error's name and message, or none when all is well.</summary>
    public static void Initialize(Action<string?> report) => Game.Post(() => report(null));

    /// <summary>Makes one ready. The report comes in a later frame.</summary>
    public static void Load(string unit, Action<AdvertisementReport> report)
    {
        loaded.Add(unit);
        Game.Post(() => report(new(unit, AdvertisementEvent.Loaded)));
    }

    /// <summary>Shows one that has been loaded; each can be shown once.</summary>
    /// <param name="unit">Which one.</param>
    /// <param name="backdrop">Lies behind it and keeps presses from what is there.</param>
    /// <param name="reward">What the player waits for. It stands in the middle.</param>
    /// <param name="report">Is told what becomes of it.</param>
    public static void Show(string unit, Control backdrop, Control reward, Action<AdvertisementReport> report)
    {
        if (running.Exists())
            report(new(unit, AdvertisementEvent.ShowFailed, "ALREADY_SHOWING - another one is still running"));
        else if (!loaded.Remove(unit))
            report(new(unit, AdvertisementEvent.ShowFailed, "NOT_READY - none has been loaded"));
        else
            new Advertisement(unit, report).Open(backdrop, reward);
    }

    void Open(Control backdrop, Control reward)
    {
        running = this;
        Scenes.Current.Canvas.Children.Add(new Group("Advertisement")
        {
            Parts = { this },
            Children =
            {
                backdrop,
                new Group
                {
                    Children =
                    {
                        new Label("", "A short break") { At = new(0, 920), Height = 150, OnGround = true },
                        new Panel { At = new(0, 770), Size = new(Wide, 104), Children = { new Label("", "Stay until the end, and this is yours") } },
                        reward,
                        new Panel { At = new(0, Height), Size = new(Wide, Thick), Corner = Thick / 2, Colour = Look.Field, HasShadow = false },
                        bar,
                        seconds,
                        new Button("AdvertisementClose", "Leave without it")
                        {
                            IsWayOut = true, At = new(0, -900), Size = new(800, 170), Pressed = { () => End(AdvertisementEvent.Skipped) },
                        },
                    },
                }.Follows(it => it.Scale = new(it.Scene!.CanvasSize.Y / 2560)),
            },
        });
        Frame();
        report(new(unit, AdvertisementEvent.Started));
    }

    public override void Frame()
    {
        passed += Clock.RealDelta;
        seconds.Text = ((int)MathF.Ceiling(Math.Max(0, Length - passed))).ToString();
        var width = Math.Max(Thick, Wide * Math.Min(1, passed / Length));
        (bar.Size, bar.At) = (new(width, Thick), new((width - Wide) / 2, Height));
        if (passed >= Length)
            End(AdvertisementEvent.Completed);
    }

    void End(AdvertisementEvent how)
    {
        Node.Remove();
        report(new(unit, how));
    }
}
