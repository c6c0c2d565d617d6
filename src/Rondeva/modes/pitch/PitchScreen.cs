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
        var dial = new Face(() => Math.Min(1, time() / length)) { At = new(-58, 0) };
        return new Panel { At = at, Size = new(230, 92), Corner = 46, HasShadow = false, TakesPointer = false, Children = { dial, seconds, without } }
            .Follows(it =>
        {
            without.Shown = isOvertime();
            seconds.Shown = dial.Shown = !without.Shown;
            seconds.Text = time().ToString("0", CultureInfo.InvariantCulture);
            // The last seconds are felt.
            seconds.Colour = time() > length - 10 ? Look.Gold : Look.Text;
            it.Colour = (without.Shown ? Look.Gold : Look.Field).Fade(0.9f);
        });
    }

    /// <summary>A ring that is full when the time is up.</summary>
    sealed class Face(Func<float> part) : Control
    {
        const float Radius = 24, Thick = 11;

        public override void Draw(Painter painter)
        {
            painter.Ring(Position, Radius, Thick, Look.Panel.Lighter(0.25f));
            painter.Ring(Position, Radius, Thick, Look.Gold, part());
        }
    }
}
