namespace Rondeva.Engine;

/// <summary>Tells the player, above whatever is seen, what no page is there for.</summary>
public static class Notice
{
    const float Seconds = 10;

    /// <summary>From any thread. It fades by itself and takes no press.</summary>
    public static void Show(string text)
    {
        Log.Write(text);
        Game.Post(() => Put(text, Scenes.Current));
    }

    static void Put(string text, Scene scene)
    {
        scene.Find("Notice")?.Remove();
        var panel = new Panel("Notice")
        {
            Size = new(1320, 160),
            Colour = Look.Danger.Darker(0.45f),
            TakesPointer = false,
            Children = { new Label("NoticeText", text) { Height = Look.Small, Width = 1220, Wraps = true } },
        }.Follows(it => it.At = new(0, scene.CanvasSize.Y / 2 - 100));
        scene.Canvas.Children.Add(panel);
        panel.Animate(Seconds, part => panel.Cover = Math.Min(1, (1 - part) * Seconds), real: true, then: panel.Remove);
    }
}
