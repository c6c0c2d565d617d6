using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>Who races, and how many.</summary>
static class MarblesPage
{
    /// <summary>Height of all that stands below the marbles on two open pages: the amounts at the left, the rest at the right.</summary>
    public const float Tools = 295;

    public static Group Build(MainMenu menu)
    {
        var screen = menu.LineUp;
        return new Group("MarblesUI")
        {
            Children =
            {
                Kit.Header(() => TitleOf(menu.Mode), "PlayClick", menu.PlayClick),
                screen.Build(),
                new Group
                {
                    Children =
                    {
                        Kit.Amount("Marbles", "MarblesInputField", "MARBLES", () => menu.Mode.Marbles)
                            .Follows(it => it.At = new(menu.Mode.TeamCount is not null ? 336 : 0, Amounts(it.Scene!))),
                        Kit.Amount("Teams", "TeamsInputField", "TEAMS", () => menu.Mode.TeamCount ?? LineUp.TeamCount, () => menu.Mode.Marbles.Fit())
                            .Follows(it =>
                        {
                            it.At = new(-336, Amounts(it.Scene!));
                            it.Shown = menu.Mode.TeamCount is not null;
                        }),
                        Turner("Individual", screen).Follows(it => it.Shown = menu.Mode.TeamCount is null),
                        Turner("Teams", screen).Follows(it => it.Shown = menu.Mode.TeamCount is not null),
                        Shuffles(menu),
                    },
                }.Follows(it => it.Shown = menu.Mode.LineUp is not null),
            },
        };
    }

    static float Amounts(Scene scene) => Spread.On(scene)?.Bottom + 85 ?? 900;

    /// <summary>What changes the opponents, below them.</summary>
    static Group Shuffles(MainMenu menu)
    {
        const float bottom = -1250;
        return new Group
        {
            Children =
            {
                Family("Countries", "Countries", -448, Player.randomCountries),
                Family("States", "States", 0, Player.randomStates),
                Family("Colors", "Colors", 448, Player.randomColors),
                Columns.Row(bottom + 70, Look.Gap,
                    (new Button("RandomSkinsButton", "Shuffle marbles", "icon_shuffle") { Size = new(640, 140), Pressed = { menu.RandomClick } },
                        () => HasFamily),
                    (new Button("RandomEyesButton", "Shuffle eyes", "icon_eyes") { Size = new(640, 140), Pressed = { menu.RandomEyesClick } },
                        () => Player.isEyes.IsOn)),
            },
        }.WhenOpen(open => new(Spread.Pitch, open.Bottom - bottom));
    }

    static bool HasFamily => Player.randomCountries.IsOn || Player.randomStates.IsOn || Player.randomColors.IsOn;

    public static string TitleOf(Mode mode) => mode.Entrants == Entrants.Nations ? "Your country" : "Marbles";

    static Group Turner(string name, MarblesScreen screen)
    {
        var turner = Kit.Turner(name + "PreviousPageButton", name + "NextPageButton", () => screen.Current, () => screen.Last, page => screen.Current = page);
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
                Kit.Check($"Random{name}Check", new(-140, 6), 64, Look.Text, () => option.IsOn),
                new Label($"Random{name}Text", text).Follows(it => it.At = new(option.IsOn ? 36 : 0, 6)),
            },
        }.Follows(it => it.IsSelected = option.IsOn);
}
