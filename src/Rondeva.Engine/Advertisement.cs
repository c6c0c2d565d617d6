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

    static readonly HashSet<string> loaded = [];
    static Advertisement? running;

    readonly string unit;
    readonly Action<AdvertisementReport> report;
    readonly Label seconds = new("AdvertisementSeconds") { Height = 260 };
    readonly Panel bar = new() { Corner = 16, Colour = Look.Gold, HasShadow = false };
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
    public static void Show(string unit, Action<AdvertisementReport> report)
    {
        if (running.Exists())
            report(new(unit, AdvertisementEvent.ShowFailed, "ALREADY_SHOWING - another one is still running"));
        else if (!loaded.Remove(unit))
            report(new(unit, AdvertisementEvent.ShowFailed, "NOT_READY - none has been loaded"));
        else
            new Advertisement(unit, report).Open();
    }

    void Open()
    {
        running = this;
        Scenes.Current.Canvas.Children.Add(new Panel("Advertisement")
        {
            Size = Scenes.Current.CanvasSize,
            Corner = 0,
            Parts = { this },
            Children =
            {
                new Group
                {
                    // A lying screen is lower.
                    Scale = new(Scenes.Current.Lying ? 0.6f : 1),
                    Children =
                    {
                        new Image("", "logo") { At = new(0, 860), Size = new(440) },
                        new Label("", "A short break") { At = new(0, 480), Height = Look.Title },
                        new Label("", "Stay until the end for your reward") { At = new(0, 350), Colour = Look.SoftText },
                        seconds,
                        new Panel { At = new(0, -260), Size = new(900, 32), Corner = 16, Colour = Look.Field, HasShadow = false },
                        bar,
                        new Button("AdvertisementClose", "Leave without it") { At = new(0, -520), Size = new(720, 140), Pressed = { () => End(AdvertisementEvent.Skipped) } },
                    },
                },
            },
        });
        Frame();
        report(new(unit, AdvertisementEvent.Started));
    }

    public override void Frame()
    {
        passed += Clock.RealDelta;
        seconds.Text = ((int)MathF.Ceiling(Math.Max(0, Length - passed))).ToString();
        var width = Math.Max(32, 900 * Math.Min(1, passed / Length));
        (bar.Size, bar.At) = (new(width, 32), new((width - 900) / 2, -260));
        if (passed >= Length)
            End(AdvertisementEvent.Completed);
    }

    void End(AdvertisementEvent how)
    {
        Node.Remove();
        report(new(unit, how));
    }
}
