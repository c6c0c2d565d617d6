using System.Globalization;
using System.Numerics;
using Rondeva.Engine;
using Rondeva.Race;

namespace Rondeva.Modes;

/// <summary>What lies over a game on a pitch. All of it stands on the walls above and below, where nothing rolls.</summary>
public static class PitchScreen
{
    /// <summary>Height of the middle of what stands above the pitch.</summary>
    public const float Top = 654;

    /// <param name="info">Scores and clock, which go when an end panel comes.</param>
    /// <param name="mana">From the middle to the mana bar's, below the pitch.</param>
    public static void Build(Scene scene, Contest contest, Banner banner, Control[] info, float mana = 0, params Control[] more)
    {
        scene.Lying = true;
        var shown = new Group("InfoUI");
        shown.Children.AddRange([.. info, banner]);
        banner.At = new(0, 330);
        RaceScreen.Build(scene, contest, new Vector2(mana, -Top), [shown.Follows(it => it.Shown = contest.Controls.View == View.Race), .. more]);
    }

    /// <summary>Counts the seconds up to the end. Extra time has no clock.</summary>
    public static Panel Clock(Vector2 at, Func<float> time, int length, Func<bool> isOvertime)
    {
        var seconds = new Label("TextTimer") { At = new(34, 0), Width = 130 };
        var without = new Label("TextOvertime", "EXTRA TIME") { Width = 200, Colour = Look.DarkText };
        var icon = new Image("", "icon_clock") { At = new(-58, 0), Size = new(52) };
        return new Panel { At = at, Size = new(230, 92), Corner = 46, HasShadow = false, TakesPointer = false, Children = { icon, seconds, without } }.Follows(it =>
        {
            without.Shown = isOvertime();
            seconds.Shown = icon.Shown = !without.Shown;
            seconds.Text = time().ToString("0", CultureInfo.InvariantCulture);
            // The last seconds are felt.
            seconds.Colour = time() > length - 10 ? Look.Gold : Look.Text;
            it.Colour = (without.Shown ? Look.Gold : Look.Field).Fade(0.9f);
        });
    }
}
