using System.Globalization;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>Two short pages that lead a new player through the shop to the first race.</summary>
static class FirstTimePage
{
    /// <summary>What can be had, seen before it is paid for.</summary>
    static readonly int[] offered = [5, 30, 23, 1, 29];

    public static Group Build(MainMenu menu) => new("FirstTimeUI")
    {
        Fold = 0,
        Children =
        {
            new Title { At = new(0, 900) },
            Step(1, "Every race needs a hero.", Emeralds, "LET'S GO", menu.ShowTutorial1, Crowd(i => offered[i]))
                .Follows(it => it.Shown = menu.Page == Page.Welcome),
            Step(2, "Your marbles are ready!", () => "Win races to earn more emeralds.\nSwipe or press arrow keys to push your marble.", "GOT IT",
                menu.ShowTutorial3, Crowd(i => Looks.Owned.ElementAtOrDefault(i)))
                .Follows(it => it.Shown = menu.Page == Page.Ready),
        },
    };

    /// <summary>The gift, or what is left of it.</summary>
    static string Emeralds() =>
        string.Create(CultureInfo.InvariantCulture,
            $"You have {(Player.gemsCount == 0 ? MainMenu.Gift : Player.gemsCount):0.##} emeralds.\nBuy your first marbles!");

    static Group Step(int number, string title, Func<string> text, string next, Action pressed, IEnumerable<Marble> crowd)
    {
        var step = new Group
        {
            Children =
            {
                new Panel
                {
                    At = new(0, -300), Size = new(1240, 520),
                    Children =
                    {
                        new Label("", title) { At = new(0, 136), Height = Look.Title, Width = 1140 },
                        new Label($"FirstTimeText{number}") { At = new(0, -74), Height = 64, Width = 1140 }.Follows(it => it.Text = text()),
                    },
                },
                new Button($"FirstTimeButton{number}", next)
                {
                    At = new(0, -860), Size = new(880, 260), Colour = Look.Emerald, TextHeight = 120, Corner = 80, Pressed = { pressed },
                },
            },
        };
        step.Children.AddRange(crowd);
        return step;
    }

    static IEnumerable<Marble> Crowd(Func<int, int> skinAt)
    {
        (Vector2 At, float Size)[] spots = [(new(-535, 250), 290), (new(535, 250), 290), (new(-310, 380), 360), (new(310, 380), 360), (new(0, 290), 500)];
        return spots.Select((spot, index) => new Marble { At = spot.At, Size = new(spot.Size) }.Follows(it =>
        {
            var skin = skinAt(index);
            it.Shown = skin != 0;
            it.Wear(skin, 1);
        }));
    }
}
