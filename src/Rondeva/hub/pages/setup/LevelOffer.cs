using System.Numerics;
using Rondeva.Engine;
using Rondeva.Parts;

namespace Rondeva.Hub.Pages;

/// <summary>A place for another level, with some of the tracks that it could be made of.</summary>
sealed class LevelOffer(string name, Action pressed) : Tile(name, pressed)
{
    static readonly int[] tracks = [32, 7, 25, 31, 36];

    public override void Draw(Painter painter)
    {
        const float foot = 190, lean = 6;
        base.Draw(painter);
        DrawFree(painter, Look.Corner);
        var high = Math.Min(0.78f * (Size.Y - foot), (Size.X - 40) / 1.5f);
        var wide = high * TrackButton.Slim;
        // The outer ones lean furthest.
        var pitch = Math.Min(1.3f * wide, (Size.X - 0.72f * high - 40) / (tracks.Length - 1));
        foreach (var (i, track) in tracks.Index())
        {
            var aside = i - (tracks.Length - 1) / 2f;
            var at = Position + new Vector2(aside * pitch, foot / 2 - aside * aside * 0.02f * high);
            painter.Draw(TrackButton.PictureOf(track), at, new Vector2(wide, high) * (1 + 0.03f * Glow), -lean * aside);
        }
        painter.Text("Add a level", Position + new Vector2(50, 110 - Size.Y / 2), Look.Heading, Look.Text);
        painter.Draw("track_plus", Position + new Vector2(-196, 110 - Size.Y / 2), new(96 + 8 * Glow));
    }
}
