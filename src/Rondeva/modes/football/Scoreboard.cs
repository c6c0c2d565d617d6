using Rondeva.Engine;

namespace Rondeva.Modes;

/// <summary>The home team's goals first, each team in the colour of its rings.</summary>
static class Scoreboard
{
    public static Panel New(FootballMatch match)
    {
        var score = new Label("TextScore") { Height = Look.Heading, Width = 620 };
        Image Ring(int side) => new("", "ui_circle") { At = new(side * 350, 0), Size = new(52) };
        var (home, away) = (Ring(-1), Ring(1));
        var (before, grown) = ("", 0f);
        return new Panel("ScorePanel")
        {
            At = new(0, PitchScreen.Top), Size = new(800, 100), Corner = 50, HasShadow = false, TakesPointer = false, Children = { home, score, away },
        }.Follows(it =>
        {
            it.Colour = Look.Field.Fade(0.9f);
            (home.Tint, away.Tint) = (FootballMatch.ColourOf(match.Home), FootballMatch.ColourOf(match.Away));
            score.Text = $"{match.Home.Short}    {match.GoalsOf(match.Home)} - {match.GoalsOf(match.Away)}    {match.Away.Short}";
            // Every goal makes it jump.
            grown = before != "" && before != score.Text ? 0.18f : grown * (1 - Math.Min(1, Clock.RealDelta * 4));
            before = score.Text;
            it.Scale = new(1 + grown);
        });
    }

    /// <summary>A match of any kind, with its scores.</summary>
    public static void Build(Scene scene, FootballMatch match, params Control[] more) => PitchScreen.Build(scene, match, match.Banner,
        [PitchScreen.Clock(new(-610, PitchScreen.Top), () => match.Time, match.Length, () => match.IsExtraTime), New(match)], more: more);
}
