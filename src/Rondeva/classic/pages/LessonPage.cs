using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

static class LessonPage
{
    static readonly (string Title, string Text, string Next)[] steps =
    [
        ($"{Edition.All.Length} editions, {TrackPool.Count} levels", $"Here is a gift: {Lesson.Gift} emeralds.\nChoose colours to race with!", "LET'S GO"),
        .. Edition.All.Select(edition => (edition.Lesson.Title, edition.Lesson.Text, "GO ON")),
        ("Off you go!", "Be among the first three of a level\nto win its medal.", "GOT IT"),
    ];

    public static Group Build(Lesson lesson, MainMenu hub)
    {
        var page = new Group("ClassicLesson")
        {
            Children =
            {
                Pieces.Header("Classic", "ClassicLessonBack", hub.HomeClick),
                new Panel
                {
                    At = new(0, -270), Size = new(1240, 620),
                    Children =
                    {
                        new Label { At = new(0, 170), Height = 84, Width = 1140 }.Follows(it => it.Text = steps[Lesson.Stage].Title),
                        new Label("ClassicLessonText") { At = new(0, -60), Width = 1140, Colour = Look.SoftText }.Follows(it => it.Text = steps[Lesson.Stage].Text),
                    },
                },
                new Button("ClassicLessonNext") { At = new(0, -860), Size = new(880, 260), Colour = Look.Emerald, TextHeight = 120, Corner = 80, Pressed = { lesson.Next } }
                    .Follows(it => it.Text = steps[Lesson.Stage].Next),
            },
        };
        int[] skins = [418, 23, 452, 30, 461];
        page.Children.AddRange(skins.Zip(Crowd.Places(skins.Length, 900, 200), (skin, place) => new Marble { At = place.At, Size = new(place.Cell * 0.9f) }.Follows(it => it.Wear(skin))));
        return page;
    }
}
