using Rondeva.Engine;

namespace Rondeva.Hub.Pages;

/// <summary>Who races, and how many.</summary>
static class MarblesPage
{
    public static Group Build(MainMenu menu)
    {
        var screen = menu.Marbles;
        return new("MarblesUI")
        {
            Children =
            {
                Pieces.Header("Marbles", "PlayClick", menu.PlayClick),
                new Group { Parts = { screen } },
                new Group
                {
                    Children =
                    {
                        Pieces.Amount("Marbles", "MarblesInputField", "MARBLES", () => MainMenu.Mode.Marbles)
                            .Follows(it => it.At = new(MainMenu.Mode == Mode.Teams ? 336 : 0, 900)),
                        Pieces.Amount("Teams", "TeamsInputField", "TEAMS", () => Mode.TeamCount, Mode.Teams.Marbles.Fit).Follows(it =>
                        {
                            it.At = new(-336, 900);
                            it.Shown = MainMenu.Mode == Mode.Teams;
                        }),
                        Turner("Individual", screen).Follows(it => it.Shown = MainMenu.Mode != Mode.Teams),
                        Turner("Teams", screen).Follows(it => it.Shown = MainMenu.Mode == Mode.Teams),
                        Family("Countries", "Countries", -448, MainMenu.randomCountries),
                        Family("States", "States", 0, MainMenu.randomStates),
                        Family("Colors", "Colors", 448, MainMenu.randomColors),
                        new Button("RandomSkinsButton", "Shuffle marbles", "icon_shuffle") { At = new(-336, -1180), Size = new(640, 140), Pressed = { menu.RandomClick } }
                            .Follows(it => it.Shown = new[] { MainMenu.randomCountries, MainMenu.randomStates, MainMenu.randomColors }.Any(family => family == 2)),
                        new Button("RandomEyesButton", "Shuffle eyes", "icon_eyes") { At = new(336, -1180), Size = new(640, 140), Pressed = { menu.RandomEyesClick } }
                            .Follows(it => it.Shown = MainMenu.isEyes == 2),
                    },
                }.Follows(it => it.Shown = MainMenu.Mode != Mode.WorldCup),
            },
        };
    }

    static Group Turner(string name, MarblesScreen screen)
    {
        var turner = Pieces.Turner(name + "PreviousPageButton", name + "NextPageButton", () => screen.Page, () => screen.LastPage, screen.Turn);
        turner.At = new(0, -860);
        return turner;
    }

    /// <summary>The opponents come from the families that are switched on.</summary>
    static Button Family(string name, string text, float x, Option option) =>
        new Button($"Random{name}Button")
        {
            At = new(x, -1015), Size = new(416, 120), Pressed = { option.Flip },
            Children =
            {
                Pieces.Check($"Random{name}Check", new(-140, 6), 64, Look.Text, () => option == 2),
                new Label($"Random{name}Text", text).Follows(it => it.At = new(option == 2 ? 36 : 0, 6)),
            },
        }.Follows(it => it.IsSelected = option == 2);
}
