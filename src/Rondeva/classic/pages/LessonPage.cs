using System.Globalization;
using Rondeva.Engine;
using Rondeva.Hub;
using Rondeva.Parts;

namespace Rondeva.Classic.Pages;

static class LessonPage
{
    sealed record Step(string Title, string Text, string Next, params string[] Pictures);

    static readonly Step[] steps =
    [
        new("Two editions full of medals", "Race as a color or as a country.\nThe first three of a level win its medal.", "GO ON", "skin418", "skin23",
            "skin452", "skin30", "skin461"),
        new("And nine more games", "Battles, teams, zombies:\nyou choose the rules, and who races.", "GO ON",
            [.. Edition.All[0].Modes.Where(mode => mode.Kind != Kind.Levels).Select(mode => mode.Picture)]),
        new("A gift for you", $"The classic game has a collection of its own.\nBuy its first colors with {Lesson.Gift} emeralds!", "LET'S GO",
            [.. Enumerable.Repeat("emerald", Lesson.Gift)]),
        .. Edition.All.Select(edition => new Step(edition.Lesson.Title, edition.Lesson.Text, "GO ON",
            [.. Looks.All.Where(skin => skin.Family == edition.Families[0]).Skip(15).Take(9).Select(skin => $"skin{skin.Number}")])),
        new("Off you go!", "Be among the first three of a level\nto win its medal.", "GOT IT", "skin461", "skin452", "skin498"),
    ];

    public static Group Build(Lesson lesson, MainMenu hub)
    {
        var page = new Group("ClassicLesson")
        {
            Fold = -100,
            Children =
            {
                Kit.Header("Classic", "ClassicLessonBack", hub.HomeClick),
                new Panel
                {
                    At = new(0, -420), Size = new(1240, 500),
                    Children =
                    {
                        new Label { At = new(0, 120), Height = 108, Width = 1140 }.Follows(it => it.Text = steps[lesson.Page].Title),
                        new Label("ClassicLessonText") { At = new(0, -80), Height = 68, Width = 1140, Colour = Look.SoftText }
                            .Follows(it => it.Text = string.Format(CultureInfo.InvariantCulture, steps[lesson.Page].Text, Lesson.Left)),
                    },
                },
                new Button("ClassicLessonNext")
                {
                    EndsReading = true, At = new(0, -920), Size = new(880, 260), Colour = Look.Emerald, TextHeight = 120, Corner = 80, Pressed = { lesson.Next },
                }.Follows(it => it.Text = steps[lesson.Page].Next),
            },
        };
        page.Children.AddRange(steps.Select((step, i) => Art(step.Pictures).Follows(it => it.Shown = i == lesson.Page)));
        return page;
    }

    static Group Art(string[] pictures)
    {
        var art = new Group();
        art.Children.AddRange(pictures.Zip(Crowd.Cells(pictures.Length, Area.Between(1060, -80), largest: 420), (picture, spot) =>
            new Image { At = spot.At, Size = spot.Size * 0.9f }.Follows(it => it.Picture = Pictures.FindLarge(picture))));
        return art;
    }
}
